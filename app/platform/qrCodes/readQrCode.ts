import { frameLoop, QRCamera, QRCanvas } from "qr/dom.js"

/**
 * Calls `onRead` once, with the text of the first QR code that the video shows. The returned function
 * cancels this.
 */
export const readQrCode = (
  video: HTMLVideoElement,
  onRead: (text: string) => void,
): (() => void) => {
  const camera = new QRCamera(video)
  const frames = new QRCanvas()
  let isWaiting = true
  const stop = () => {
    isWaiting = false
    stopFrames()
  }
  const read = async () => {
    // "true" reads the whole frame. Otherwise it would be squeezed to the shape of the element.
    const text = await camera.readFrame(frames, true)
    if (!isWaiting || typeof text !== "string") return
    stop()
    onRead(text)
  }
  // Errors are ignored because the next frame follows at once.
  const stopFrames = frameLoop(() => void read().catch(() => {}), video)
  return stop
}
