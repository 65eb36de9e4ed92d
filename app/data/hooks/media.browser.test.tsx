/*
 * Runs the upload and decryption hooks in a real browser, with generated files in place of the
 * user's choice. The upload tests check that a result outlives its screen and that a late one
 * can't replace a newer choice. The decryption test follows temporary copies from creation to
 * removal while components share them.
 */
import { flushSync } from "react-dom"
import { createRoot } from "react-dom/client"
import { afterEach, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { sleep } from "@/foundation"
import { fileExists, writeFile } from "@/platform/files"
import { drawHook, Probe } from "@/testing/drawHook"
import { chooseFiles, makePicture } from "@/testing/media"
import { render } from "@/testing/render"
import { useFileDecrypt, useFilesDecrypt } from "./fileDecryption"
import { api, signInForAll } from "./testSession"
import { useUpload } from "./useUpload"

signInForAll()
afterEach(() => {
  vi.restoreAllMocks()
})

const soon = (check: () => unknown) => vi.waitFor(check, { interval: 5 })

test("a picked picture is cropped, and uploaded even if the screen has closed meanwhile", async () => {
  chooseFiles(new File([await makePicture(1200, 900)], "me.jpg", { type: "image/jpeg" }))
  const onUpload = vi.fn()
  const [picker] = drawHook(() => useUpload("avatar", onUpload))
  picker!.pick()
  await page.getByRole("button", { name: "Save" }).click()
  // This second hook has the same subject and must report the upload that the first one began, so
  // progress can't belong to one component.
  const again = drawHook(() => useUpload("avatar", onUpload))
  await soon(() => expect(again[0]!.loading).toBe(true))
  render(null)
  await soon(() => expect(onUpload).toHaveBeenCalledOnce())
  const picture = await createImageBitmap(await (await fetch(onUpload.mock.calls[0]![0])).blob())
  // The 1200 × 900 picture comes out square, so it was cropped; scaling alone would give 600 ×
  // 450.
  expect([picture.width, picture.height]).toEqual([600, 600])
  // Wait until the dialog has faded out, so that the next test doesn't remove it early.
  await soon(() => expect(document.querySelector("dialog")).toBeNull())
})

test("of two pictures for the same record, the one chosen last wins, however long it takes", async () => {
  // Each mocked upload stays pending until its function here is called, which lets the test choose
  // the order of completion.
  const finish = new Map<string, () => void>()
  vi.spyOn(api, "uploadFile").mockImplementation(
    ({ file: { name } }) =>
      new Promise((resolve) => finish.set(name!, () => resolve({ url: name! }))),
  )
  const uploaded: string[] = []
  const options = { cropping: false, mediaType: "any" } as const
  const pick = async (name: string, subject: string) => {
    chooseFiles(new File([name], name))
    const add = (address: string) => void uploaded.push(address)
    drawHook(() => useUpload(subject, add, options))[0]!.pick()
    // Waits until the upload has begun, so that the next pick is certainly the later one.
    await soon(() => expect(finish.has(name)).toBe(true))
  }
  await pick("first.txt", "room 1")
  await pick("second.txt", "room 1")
  await pick("third.txt", "room 2")
  // For room 1, the second file finishes before the first, whose late result must be dropped. The
  // third belongs to room 2 and doesn't compete with them.
  for (const name of ["second.txt", "first.txt", "third.txt"]) finish.get(name)!()
  await soon(() => expect(uploaded).toEqual(["second.txt", "third.txt"]))
})

test("the decrypted copy exists as long as a component shows the file", async () => {
  const copies = ["/cache/one", "/cache/two"]
  let next = 0
  vi.spyOn(api, "decryptFile").mockImplementation(async (path) => {
    // Copies are handed out by order of calls: the first decryption gets `/cache/one`, the next
    // `/cache/two`.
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
  // Newest first, so index 0 is the current state.
  const drawings: unknown[] = []
  draw("first")
  // The first file is replaced before its copy is complete.
  draw("second")
  await soon(() => expect(drawings[0]).toEqual([false, "/cache/two"]))
  await soon(async () => expect(await fileExists("/cache/one")).toBe(false))
  expect(await fileExists("/cache/two")).toBe(true)

  // The viewer opens above the message, and shows its picture at once.
  const viewer = createRoot(document.createElement("div"))
  const seen: unknown[] = []
  // Draws synchronously, so that `seen` already holds the viewer's first drawing on the next line.
  flushSync(() =>
    viewer.render(
      <Probe
        useHook={() => useFileDecrypt("second", "s")}
        onDraw={({ loading, data }) => seen.push([loading, data])}
      />,
    ),
  )
  expect(seen).toEqual([[false, "/cache/two"]])
  viewer.unmount()
  // The message still shows the file, so closing the viewer must not delete the copy.
  expect(await fileExists("/cache/two")).toBe(true)
  render(null)
  await soon(async () => expect(await fileExists("/cache/two")).toBe(false))
})
