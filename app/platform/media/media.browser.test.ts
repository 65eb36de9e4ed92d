/*
 * Runs the media functions in a real browser, because they depend on its canvas, codecs, workers
 * and file picker. Most tests write a generated picture or video to `path`, convert it, and
 * examine the result by its size, corner colours or packets. The rest replace clicks or sharing
 * with mocks to see where a file goes. The tests share the two paths below, so the directory is
 * emptied before each of them.
 */
import {
  ALL_FORMATS,
  BlobSource,
  BufferTarget,
  CanvasSource,
  EncodedPacketSink,
  Input,
  Mp4OutputFormat,
  Output,
  Quality,
  WebMOutputFormat,
} from "mediabunny"
import { beforeEach, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import {
  copyFile,
  deleteFile,
  fileExists,
  mediaDirectory,
  readFile,
  readFileSize,
  writeFile,
} from "@/platform/files"
import { Navigation } from "@/platform/navigation"
import {
  canTranscode,
  encodeImage,
  makeVideoStill,
  openFile,
  pickMedia,
  readMediaDuration,
  transcodeVideo,
} from "."
import { kindOf } from "./openFile"

const path = `${mediaDirectory}/given`
const target = `${mediaDirectory}/made.mp4`

// Several tests expect that no file exists at `target`, which a result of an earlier test would
// spoil.
beforeEach(() => deleteFile(mediaDirectory))

/** Red on the left, blue on the right. */
const draw = (width: number, height: number) => {
  const canvas = new OffscreenCanvas(width, height)
  const context = canvas.getContext("2d")!
  context.fillStyle = "red"
  context.fillRect(0, 0, width / 2, height)
  context.fillStyle = "blue"
  context.fillRect(width / 2, 0, width / 2, height)
  return canvas
}

/**
 * The canvas stays transparent. It still needs a context, because some browsers refuse to encode a
 * canvas that never had one.
 */
const drawNothing = () => {
  const canvas = new OffscreenCanvas(50, 50)
  canvas.getContext("2d")
  return canvas
}

/** The size of a picture, and the colours of its corners: top left, top right, bottom left. */
const look = async (picture: Blob) => {
  const { width, height } = await createImageBitmap(picture)
  const context = new OffscreenCanvas(width, height).getContext("2d")!
  context.drawImage(await createImageBitmap(picture), 0, 0)
  // JPEG and video change colours slightly, so a pixel is only sorted into one of three groups,
  // five pixels away from the edge. Of the three colours, only white contains green.
  const colorAt = (x: number, y: number) => {
    const [red = 0, green = 0, blue = 0] = context.getImageData(x, y, 1, 1).data
    if (green > 200) return "white"
    return red > blue ? "red" : "blue"
  }
  const corners = [colorAt(5, 5), colorAt(width - 5, 5), colorAt(5, height - 5)]
  return [width, height, ...corners]
}

/** A JPEG that is marked as rotated by 90 degrees, as phones write them. */
const turned = async (canvas: OffscreenCanvas) => {
  const jpeg = await (await canvas.convertToBlob({ type: "image/jpeg" })).arrayBuffer()
  const note = "ffe10022457869660000 4d4d002a00000008 0001 0112000300000001 00060000 00000000"
  const bytes = note.replaceAll(" ", "").match(/../g)!
  // The note goes right behind the two bytes that start every JPEG. The stored pixels remain 1000
  // by 400, and only the note says that they have to be turned.
  return new Blob([
    jpeg.slice(0, 2),
    new Uint8Array(bytes.map((byte) => Number.parseInt(byte, 16))),
    jpeg.slice(2),
  ])
}

// The width limit applies to the upright picture: 1000 by 400 is 400 by 1000 when turned, and a
// limit of 200 halves it to 200 by 500. Its left side is then at the top, so both upper corners
// are red. A limit above the width leaves the scale at 1.
test.each([
  ["scaled", () => draw(1000, 400).convertToBlob(), 500, [500, 200, "red", "blue", "red"]],
  ["kept small", () => draw(100, 40).convertToBlob(), 500, [100, 40, "red", "blue", "red"]],
  ["turned upright", () => turned(draw(1000, 400)), 200, [200, 500, "red", "red", "blue"]],
  ["put on white", () => drawNothing().convertToBlob(), 99, [50, 50, "white", "white", "white"]],
])("a picture is %s and becomes a JPEG", async (_, make, maxWidth, expected) => {
  await writeFile(path, await make())
  const picture = await encodeImage(path, { quality: 0.5, maxWidth })
  expect(picture.type).toBe("image/jpeg")
  expect(await look(picture)).toEqual(expected)
})

test("rejects a file that isn't a picture", async () => {
  await writeFile(path, new Blob(["text"]))
  await expect(encodeImage(path, { quality: 0.5, maxWidth: 100 })).rejects.toThrow()
})

/**
 * Writes a video with 25 frames per second to `path`. The squares at random places make the frames
 * differ, so that the file has something to compress.
 */
const film = async (seconds: number, width: number, height: number, bitrate: number) => {
  const canvas = draw(width, height)
  const output = new Output({ format: new Mp4OutputFormat(), target: new BufferTarget() })
  const source = new CanvasSource(canvas, { codec: "avc", quality: new Quality({ bitrate }) })
  output.addVideoTrack(source)
  await output.start()
  const context = canvas.getContext("2d")!
  for (let frame = 0; frame < seconds * 25; frame++) {
    // The frame is added before the first square is drawn, so the video begins with the plain red
    // and blue halves that the test of the still expects.
    await source.add(frame / 25, 1 / 25)
    context.fillRect(Math.random() * width, Math.random() * height, 200, 200)
  }
  await output.finalize()
  await writeFile(path, new Blob([output.target.buffer!]))
}

/**
 * Returns encoded data, which is equal in two files only if the video was copied and not encoded
 * again.
 */
const firstPacket = async (file: string) => {
  const input = new Input({ source: new BlobSource(await readFile(file)), formats: ALL_FORMATS })
  const packets = new EncodedPacketSink((await input.getPrimaryVideoTrack())!)
  return (await packets.getFirstPacket())!.data
}

test("a video is made smaller, and keeps its length", async () => {
  await film(1, 1920, 1080, 20_000_000)
  // The duration is in milliseconds: 25 frames of 1/25 second make 1000.
  expect(await readMediaDuration(path)).toBeCloseTo(1000)
  const still = (await makeVideoStill(path))!
  expect(await look(await readFile(still))).toEqual([1280, 720, "red", "blue", "red"])

  const progress: number[] = []
  const onProgress = (fraction: number) => progress.push(fraction)
  expect(await transcodeVideo({ path, target, preset: "low", onProgress })).toBe("Finished")
  expect(progress.at(-1)).toBe(1)
  expect(await readFileSize(target)).toBeLessThan(await readFileSize(path))
  expect(await readMediaDuration(target)).toBeCloseTo(1000)
  // The browser's own player has to accept the result too. Its width and height are 0 until it has
  // loaded the metadata, hence the waiting.
  const player = Object.assign(document.createElement("video"), {
    src: URL.createObjectURL(await readFile(target)),
  })
  await vi.waitFor(() => expect([player.videoWidth, player.videoHeight]).toEqual([1280, 720]))
})

test("a small video is copied unchanged, and a file that isn't a video leaves nothing", async () => {
  await film(1, 320, 240, 300_000)
  expect(await canTranscode(path)).toBe(true)
  await transcodeVideo({ path, target, preset: "high" })
  expect(await firstPacket(target)).toEqual(await firstPacket(path))

  // The copy from the first half must go, or the last check would find it.
  await deleteFile(target)
  await writeFile(path, new Blob(["text"]))
  expect(await canTranscode(path)).toBe(false)
  expect(await transcodeVideo({ path, target, preset: "high" })).toBe("Unsupported")
  expect(await fileExists(target)).toBe(false)
})

test("a video whose pictures can't be decoded can't be converted", async () => {
  const output = new Output({ format: new WebMOutputFormat(), target: new BufferTarget() })
  const canvas = new OffscreenCanvas(320, 240)
  canvas.getContext("2d")!.fillRect(0, 0, 100, 100)
  const quality = new Quality({ bitrate: 300_000 })
  const source = new CanvasSource(canvas, { codec: "vp8", alpha: "keep", quality })
  output.addVideoTrack(source)
  await output.start()
  for (let frame = 0; frame < 25; frame++) await source.add(frame / 25, 1 / 25)
  await output.finalize()
  const bytes = new Uint8Array(output.target.buffer!)
  // The first 400 bytes stay as they were, and everything behind them is overwritten, so the
  // encoded pictures are ruined.
  await writeFile(path, new Blob([bytes.fill(7, 400)]))
  expect(await canTranscode(path)).toBe(false)
})

// The first conversion is cancelled while it runs, from its own progress callback, and the second
// before its turn. The third writes to another path, so the last line can tell that neither
// cancelled one left a file.
test("a cancelled conversion ends at once and lets the next one run", async () => {
  await film(2, 1920, 1080, 20_000_000)
  const first = transcodeVideo({ path, target, preset: "low", onProgress: () => first.cancel() })
  const waiting = transcodeVideo({ path, target, preset: "low" })
  waiting.cancel()
  const last = transcodeVideo({ path, target: `${target}2`, preset: "low" })
  await expect(first).rejects.toThrow("canceled")
  await expect(waiting).rejects.toThrow("canceled")
  expect(await last).toBe("Finished")
  expect(await fileExists(target)).toBe(false)
})

test("picked files keep their names, and cancelling returns an empty list", async () => {
  const choose = (event: string, files: File[]) => {
    // The picker can't be operated from a test, so the click itself delivers the files. This works
    // because the listeners are attached before the click. It has to be a `function`, since `this`
    // is the hidden input.
    const click = vi.spyOn(HTMLInputElement.prototype, "click").mockImplementation(function (
      this: HTMLInputElement,
    ) {
      // An input accepts only a `FileList`, and a `DataTransfer` is the way to make one.
      const chosen = new DataTransfer()
      for (const file of files) chosen.items.add(file)
      this.files = chosen.files
      expect([this.accept, this.multiple]).toEqual(["video/*", true])
      this.dispatchEvent(new Event(event))
      click.mockRestore()
    })
    return pickMedia({ mediaType: "video", multiple: true })
  }
  const [picked] = await choose("change", [
    new File(["film"], "my film.mp4", { type: "video/mp4" }),
  ])
  expect(picked).toMatchObject({ name: "my film.mp4", mime: "video/mp4", size: 4 })
  // Copying and reading shows that the returned path leads to a stored file with the picked
  // content.
  await copyFile(picked!.path, target)
  expect(await (await readFile(target)).text()).toBe("film")
  expect(await choose("cancel", [])).toEqual([])
})

const labels = { close: "Close", share: "Share" }

test("a received web page is offered to other applications, or else downloaded", async () => {
  const path = `${mediaDirectory}/page.html`
  await writeFile(path, new Blob(["<script>"]))
  const share = vi.fn()
  Object.assign(navigator, { canShare: () => true, share })
  // The mock keeps the browser from really downloading, and remembers the link that was clicked.
  const click = vi.spyOn(HTMLAnchorElement.prototype, "click").mockReturnValue()
  await openFile(path, "page.html", labels)
  expect(share.mock.calls[0]![0].files[0].name).toBe("page.html")
  expect(click).not.toHaveBeenCalled()

  // Only an `AbortError` counts as the user closing the sheet. Any other error means that sharing
  // failed, and the download takes over.
  share.mockRejectedValue(new DOMException("Not this kind", "NotAllowedError"))
  await openFile(path, "page.html", labels)
  // The link must still work without the original, because it refers to a temporary copy.
  await deleteFile(path)
  const link = click.mock.contexts[0] as HTMLAnchorElement
  expect(link.download).toBe("page.html")
  expect(await (await fetch(link.href)).text()).toBe("<script>")
})

test("a text file is shown as plain text, until the user closes it or another screen opens", async () => {
  const path = `${mediaDirectory}/notes.txt`
  // The tags have to appear as letters. If they were interpreted, the page would contain only the
  // text "Milk", and the search below would fail.
  await writeFile(path, new Blob(["<b>Milk</b>"]))
  for (const leave of [
    () => page.getByRole("button", { name: "Close" }).click(),
    () => void Navigation.navigate("General", {}),
  ]) {
    // The promise settles only when the dialog closes, so it is awaited after leaving. If a way of
    // leaving didn't close the dialog, the test would hang there.
    const closed = openFile(path, "notes.txt", labels)
    await expect.element(page.getByText("<b>Milk</b>")).toBeVisible()
    await leave()
    await closed
    await expect.element(page.getByText("<b>Milk</b>")).not.toBeInTheDocument()
  }
})

// SVG has the form of an image type but is refused, because it can contain scripts. A type without
// a kind sends the file to another application.
test.each([
  ["image/heic", "image"],
  ["audio/mpeg", "audio"],
  ["text/plain", "text"],
  ["text/html", undefined],
  ["image/svg+xml", undefined],
  ["application/pdf", undefined],
  ["", undefined],
])("whether the client itself shows %s", (type, kind) => {
  expect(kindOf(type)).toBe(kind)
})
