import { answerJob } from "./runInWorker"

/** In pixels of the upright picture. */
export type Area = { x: number; y: number; width: number; height: number }

export type ImageJob = { file: File; quality: number; maxWidth: number; area?: Area }

/** The largest canvas in pixels. Some phones draw nothing at all on a larger one. */
const LARGEST = 4096 * 4096

answerJob(async ({ file, quality, maxWidth, area }: ImageJob): Promise<Blob> => {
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
  // JPEG has no transparency: without a background, transparent parts would become black.
  context.fillStyle = "white"
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(picture, x, y, width, height, 0, 0, canvas.width, canvas.height)
  return canvas.convertToBlob({ type: "image/jpeg", quality })
})
