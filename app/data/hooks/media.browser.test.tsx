import { afterEach, expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { AttachmentType, sleep } from "@/foundation"
import { fileExists, readFile, writeFile } from "@/platform/files"
import { chooseFiles } from "@/testing/media"
import { render } from "@/testing/render"
import { useFilesDecrypt } from "./fileDecryption"
import { api, drawHook, Probe, signInForAll } from "./testScreen"
import { useAttachment } from "./useAttachment"
import { useRecord } from "./useRecord"

signInForAll()
afterEach(() => {
  vi.restoreAllMocks()
})

const soon = (check: () => unknown) => vi.waitFor(check, { interval: 5 })

/** Simulates a microphone that records a tone. Returns a function to check whether it is in use. */
const plugInMicrophone = async () => {
  // Browsers only allow sound after the user has clicked.
  await userEvent.click(document.body)
  const audio = new AudioContext()
  const tone = audio.createOscillator()
  const { stream } = tone.connect(
    audio.createMediaStreamDestination(),
  ) as MediaStreamAudioDestinationNode
  tone.start()
  // On a busy machine, the sound starts late.
  await soon(() => expect(audio.currentTime).toBeGreaterThan(0))
  vi.spyOn(navigator.mediaDevices, "getUserMedia").mockResolvedValue(stream)
  return { isOpen: () => stream.getTracks().some(({ readyState }) => readyState === "live") }
}

test("a voice message is recorded after the delay, and its file belongs to the caller", async () => {
  const microphone = await plugInMicrophone()
  const onInterrupt = vi.fn()
  const steps = drawHook(() => useRecord({ delay: 0.05, onInterrupt }))
  const record = async () => {
    expect(await steps[0]!.prepare()).toBe(true)
    await soon(() => expect(steps[0]!.canRecord).toBe(true))
    await soon(() => expect(steps[0]!.elapsed).toBeGreaterThan(300))
  }
  await record()
  const recording = await steps[0]!.stop()
  expect(microphone.isOpen()).toBe(false)
  expect(recording!.duration).toBeGreaterThan(300)
  expect((await readFile(recording!.path)).size).toBeGreaterThan(1000)

  await plugInMicrophone()
  await record()
  render(null)
  await soon(() => expect(onInterrupt).toHaveBeenCalledOnce())
  expect(await fileExists(onInterrupt.mock.calls[0]![0].path)).toBe(true)
})

test("a cancelled recording releases the microphone", async () => {
  const microphone = await plugInMicrophone()
  const steps = drawHook(() => useRecord({ delay: 0.05 }))
  const prepared = steps[0]!.prepare()
  render(null)
  expect(await prepared).toBe(false)
  expect(microphone.isOpen()).toBe(false)
  expect(await steps[0]!.stop()).toBeUndefined()
})

const takePicture = async (name: string, width = 1200, height = 900): Promise<File> => {
  const canvas = new OffscreenCanvas(width, height)
  const context = canvas.getContext("2d")!
  context.fillStyle = "teal"
  context.fillRect(0, 0, width, height)
  context.fillStyle = "orange"
  context.fillRect(width / 2, 0, width / 2, height)
  return new File([await canvas.convertToBlob()], name, { type: "image/png" })
}

test("a picture is cropped to the chosen square and uploaded", async () => {
  chooseFiles(await takePicture("me.png"))
  const picker = drawHook(() => useAttachment())
  const done = picker[0]!.handler()
  await page.getByRole("button", { name: "Save" }).click()
  await done
  await soon(() => expect(picker[0]!.attachments).toHaveLength(1))
  const [attachment] = picker[0]!.attachments!
  expect(attachment).toMatchObject({ name: "me.jpg", mime: "image/jpeg", type: "MEDIA" })
  const picture = await createImageBitmap(await (await fetch(attachment!.url)).blob())
  expect([picture.width, picture.height]).toEqual([600, 600])
  // Wait until the dialog has faded out, so that the next test doesn't remove it early.
  await soon(() => expect(document.querySelector("dialog")).toBeNull())
})

test("files that can't be uploaded are left out, and the others keep their order", async () => {
  chooseFiles(...["a.txt", "b.txt", "c.txt"].map((name) => new File([name], name)))
  const uploadFile = vi.spyOn(api, "uploadFile").mockImplementation(async ({ file }) => {
    if (file.name === "a.txt") await sleep(20)
    if (file.name === "b.txt") throw new Error("Too busy")
    return { url: `https://files.example/${file.name}` }
  })
  const picker = drawHook(() => useAttachment({ pickerProps: { cropping: false, multiple: true } }))
  await picker[0]!.handler()
  await soon(() =>
    expect(picker[0]!.attachments?.map(({ url }) => url)).toEqual([
      "https://files.example/a.txt",
      "https://files.example/c.txt",
    ]),
  )
  uploadFile.mockClear()
  await picker[0]!.handler({ type: AttachmentType.FILES })
  await soon(() => expect(picker[0]!.attachments).toHaveLength(3))
  expect(uploadFile).not.toHaveBeenCalled()
})

test("the decrypted copy exists as long as the component shows the file", async () => {
  const copies = ["/cache/one", "/cache/two"]
  let next = 0
  vi.spyOn(api, "decryptFile").mockImplementation(async (path) => {
    const filePath = copies[next++]!
    await sleep(20)
    await writeFile(filePath, new Blob(["plain"]))
    return { filePath, isVerified: path !== "forged" }
  })
  const draw = (path: string) =>
    render(
      <Probe
        useHook={() => useFilesDecrypt([{ path, signature: "s" }])}
        onDraw={([file]) => drawings.unshift([file?.loading, file?.data])}
      />,
    )
  const drawings: unknown[] = []
  draw("first")
  // The first file is replaced before its copy is complete.
  draw("second")
  await soon(() => expect(drawings[0]).toEqual([false, "/cache/two"]))
  await soon(async () => expect(await fileExists("/cache/one")).toBe(false))
  expect(await fileExists("/cache/two")).toBe(true)
  render(null)
  await soon(async () => expect(await fileExists("/cache/two")).toBe(false))
})
