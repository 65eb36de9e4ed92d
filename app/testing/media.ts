/*
 * Generates pictures, videos and sounds in the browser, and hands files to the page as if the user
 * had chosen them. Pictures and video frames share one drawing, a disc on a gradient. The sound is
 * assembled by hand from a header and its samples.
 */
import { BufferTarget, CanvasSource, Mp4OutputFormat, Output, Quality } from "mediabunny"
import { vi } from "vitest"

/** For browser tests: generated media. Pictures with another `hue` (in degrees) look different. */
export const makePicture = (width = 320, height = 240, hue = 0): Promise<Blob> =>
  draw(width, height, hue).convertToBlob({ type: "image/jpeg" })

/** Consists of two frames, whatever its length. */
export const makeVideo = async (seconds = 1, width = 320, height = 240): Promise<Blob> => {
  const output = new Output({ format: new Mp4OutputFormat(), target: new BufferTarget() })
  const canvas = draw(width, height, 200)
  const quality = new Quality({ bitrate: 300_000 })
  const source = new CanvasSource(canvas, { codec: "avc", quality })
  output.addVideoTrack(source)
  await output.start()
  await source.add(0, seconds / 2)
  // The fill style is still that of the disc, so the left half gets its colour and the second
  // frame differs from the first.
  canvas.getContext("2d")!.fillRect(0, 0, width / 2, height)
  await source.add(seconds / 2, seconds / 2)
  // The target has no buffer before the output is finalized.
  await output.finalize()
  return new Blob([output.target.buffer!], { type: "video/mp4" })
}

/** A quiet tone as WAV. */
export const makeSound = (seconds = 1): Blob => {
  const rate = 8000
  // Silence is 128 in 8-bit WAV, so the samples swing between 108 and 148.
  const samples = Uint8Array.from(
    { length: Math.round(seconds * rate) },
    (_, at) => 128 + 20 * Math.sin((at * 2 * Math.PI * 440) / rate),
  )
  const header = new DataView(new ArrayBuffer(44))
  const text = (at: number, letters: string) => {
    for (let i = 0; i < letters.length; i++) header.setUint8(at + i, letters.charCodeAt(i))
  }
  text(0, "RIFF")
  // Counts the bytes after this field: 36 of the header and the samples, so 8036 for one second.
  header.setUint32(4, 36 + samples.length, true)
  text(8, "WAVEfmt ")
  header.setUint32(16, 16, true)
  // Uncompressed, one channel, 8 bits per sample.
  header.setUint16(20, 1, true)
  header.setUint16(22, 1, true)
  header.setUint32(24, rate, true)
  header.setUint32(28, rate, true)
  header.setUint16(32, 1, true)
  header.setUint16(34, 8, true)
  text(36, "data")
  header.setUint32(40, samples.length, true)
  return new Blob([header, samples], { type: "audio/wav" })
}

/** Simulates the files that the user chooses in the browser's dialog. The test must restore the mocks. */
export const chooseFiles = (...files: File[]): void => {
  const click = vi.spyOn(HTMLInputElement.prototype, "click")
  click.mockImplementation(function (this: HTMLInputElement) {
    const chosen = new DataTransfer()
    for (const file of files) chosen.items.add(file)
    this.files = chosen.files
    // Setting `files` by script fires no event. This one doesn't bubble, so only listeners on the
    // input itself or capturing ones get it.
    this.dispatchEvent(new Event("change"))
  })
}

const draw = (width: number, height: number, hue: number) => {
  const canvas = new OffscreenCanvas(width, height)
  const context = canvas.getContext("2d")!
  const sky = context.createLinearGradient(0, 0, width, height)
  sky.addColorStop(0, `hsl(${hue} 70% 70%)`)
  sky.addColorStop(1, `hsl(${hue + 60} 60% 35%)`)
  context.fillStyle = sky
  context.fillRect(0, 0, width, height)
  context.fillStyle = `hsl(${hue + 180} 60% 60%)`
  // 7 radians are more than a full turn (about 6.28), so the disc is complete. At 320 by 240, its
  // radius is 60.
  context.arc(width / 2, height / 2, Math.min(width, height) / 4, 0, 7)
  context.fill()
  return canvas
}
