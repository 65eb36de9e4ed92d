import { answerJob } from "./runInWorker"

export type ImageJob = { file: File; quality: number; maxWidth: number }

/** In pixels: some phones draw nothing at all on a larger canvas. */
const LARGEST = 4096 * 4096

answerJob(async ({ file, quality, maxWidth }: ImageJob): Promise<Blob> => {
  const picture = await createImageBitmap(file)
  const { width, height } = picture
  const scale = Math.min(1, maxWidth / width, Math.sqrt(LARGEST / (width * height)))
  const canvas = new OffscreenCanvas(
    Math.max(1, Math.floor(width * scale)),
    Math.max(1, Math.floor(height * scale)),
  )
  const context = canvas.getContext("2d")!
  context.imageSmoothingQuality = "high"
  // JPEG knows no transparency: without a ground it would be black.
  context.fillStyle = "white"
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(picture, 0, 0, canvas.width, canvas.height)
  return canvas.convertToBlob({ type: "image/jpeg", quality })
})
