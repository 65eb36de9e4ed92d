import { answerJob } from "./runInWorker"

/** In pixels of the upright picture. */
export type Area = { x: number; y: number; width: number; height: number }

export type ImageJob = {
  file: File
  quality: number
  maxWidth: number
  area?: Area
  onlyOpaque?: boolean
}

/** The largest canvas in pixels. Some phones draw nothing at all on a larger one. */
const LARGEST = 4096 * 4096

/**
 * The lowest quality that the encoder uses. Below, it draws blocks and wrong colours into the sky of a
 * photo.
 */
const WORST = 0.55

answerJob(async (job: ImageJob): Promise<Blob | undefined> => {
  const { file, quality, maxWidth, area, onlyOpaque } = job
  const picture = await createImageBitmap(file)
  const whole = { x: 0, y: 0, width: picture.width, height: picture.height }
  const { x, y, width, height } = area ?? whole
  const scale = Math.min(1, maxWidth / width, Math.sqrt(LARGEST / (width * height)))
  const canvas = new OffscreenCanvas(
    Math.max(1, Math.floor(width * scale)),
    Math.max(1, Math.floor(height * scale)),
  )
  const context = canvas.getContext("2d")!
  context.imageSmoothingQuality = "high"
  context.drawImage(picture, x, y, width, height, 0, 0, canvas.width, canvas.height)
  if (onlyOpaque && isTransparent(context)) return undefined
  // JPEG has no transparency: without a background, transparent parts would become black.
  context.globalCompositeOperation = "destination-over"
  context.fillStyle = "white"
  context.fillRect(0, 0, canvas.width, canvas.height)
  return canvas.convertToBlob({ type: "image/jpeg", quality: WORST + (1 - WORST) * quality })
})

/** Whether some pixels are transparent. Reads them in strips, because a phone has little memory. */
const isTransparent = (context: OffscreenCanvasRenderingContext2D): boolean => {
  const { width, height } = context.canvas
  for (let top = 0; top < height; top += STRIP) {
    const { data } = context.getImageData(0, top, width, Math.min(STRIP, height - top))
    for (let alpha = 3; alpha < data.length; alpha += 4) if (data[alpha]! < 255) return true
  }
  return false
}

/** In pixels. */
const STRIP = 256
