/*
 * These tests drive the attachment picker and its edit screen through the real router, signed in
 * to a local service. Files enter either through a replaced click on the browser's file input or
 * as route parameters, and the outcome is read from the callback, the visible screens and the
 * stored files. All tests share one session, while the router is rendered anew before each of
 * them.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { Api } from "@/data/services"
import { whenSynced } from "@/data/services/testSession"
import { FILE_SIZE_LIMIT, Localization, sleep } from "@/foundation"
import { fileExists, listFolder, makePickedPath } from "@/platform/files"
import { Navigation } from "@/platform/navigation"
import { hasUnsavedWork } from "@/platform/updates"
import { renderRouter } from "@/shell/testRouter"
import { signIn } from "@/testing/localService"
import { makePicture, makeVideo } from "@/testing/media"
import type { Selection } from "./selection"

const api = Api.getInstance()
beforeAll(async () => {
  // Buttons and alerts are found by their English texts, so the locale has to be set first.
  await Localization.setLocale("en")
  await api.initSession({ token: (await signIn()).token })
  await whenSynced(api)
})
// "General" lies below the picker, so it is the route to expect once the picker has closed.
beforeEach(async () => {
  renderRouter()
  await Navigation.navigate("General")
})
// A click replaced by `offer` but never used would otherwise answer a picker of the next test.
afterEach(() => {
  vi.restoreAllMocks()
})

/** Makes the next file picker of the browser return these files. */
const offer = (...files: File[]) => {
  // The prototype is patched because the input belongs to the app and can't be reached from here.
  // It takes a `function`, not an arrow, to receive that input as `this`.
  const click = vi.spyOn(HTMLInputElement.prototype, "click").mockImplementation(function (
    this: HTMLInputElement,
  ) {
    // An own property hides the prototype's `files` getter, so any array can be given.
    Object.defineProperty(this, "files", { value: files })
    this.dispatchEvent(new Event("change"))
    // Works for one picker only. A second picker needs another call of `offer`.
    click.mockRestore()
  })
}

const photo = async (name: string, hue = 0) =>
  new File([await makePicture(400, 300, hue)], `${name}.jpg`, { type: "image/jpeg" })

/**
 * `attachments` is an earlier selection to start with, `files` are new files to add at once. The
 * returned mock receives the final selection as its first argument.
 */
const open = async (given: { attachments?: Selection; files?: File[] } = {}) => {
  const handleAddAttachments = vi.fn<(chosen: Selection) => void>()
  await Navigation.navigate("RoomMessageAttachmentsPick", { handleAddAttachments, ...given })
  await expect.element(page.getByTestId("room_message_attachments_pick_screen")).toBeVisible()
  return handleAddAttachments
}

const press = (name: string) => page.getByRole("button", { name, exact: true }).click()

/** Closes the edit screen. The screen below it has a button of the same name. */
const closeEditScreen = () =>
  page
    .getByTestId("room_message_attachments_edit_screen")
    .getByRole("button", { name: "Go back" })
    .click()

/**
 * For example "0 two.jpg": `order` counts from 0, unlike `positionOf`.
 */
const namesOf = (chosen: Selection) => chosen.map(({ name, order }) => `${order} ${name}`)
const item = (name: string) => page.getByRole("checkbox", { name })
const openRoute = async () => (await Navigation.getCurrentRoute())?.routeName

test("photos can be selected, reordered, viewed, removed and attached", async () => {
  const handleAddAttachments = await open()
  const film = new File([await makeVideo(2)], "four.mp4", { type: "video/mp4" })
  offer(await photo("one"), await photo("two"), await photo("three"), film)
  await press("Photo or Video")
  await expect.element(page.getByRole("img", { name: "one.jpg" })).toBeVisible()
  // Adding from the library has opened the editor. Escape returns to the grid with its checkboxes.
  await userEvent.keyboard("{Escape}")
  // The first click deselects the photo, the second appends it again. The order changes from one,
  // two, three, four to two, three, four, one.
  await item("one.jpg").click()
  await item("one.jpg").click()
  await expect.element(page.getByTestId("next_button")).toBeEnabled()
  await press("Next")

  await press("one.jpg")
  await expect.element(page.getByRole("img", { name: "one.jpg" })).toBeVisible()
  await press("four.mp4")
  // Deletes the video, which is the item in view. The editor then shows one.jpg, its neighbour.
  await press("Delete")
  await expect.element(page.getByRole("img", { name: "one.jpg" })).toBeVisible()
  await press("Add")
  expect(await openRoute()).toBe("General")
  const [chosen] = handleAddAttachments.mock.lastCall!
  expect(namesOf(chosen)).toEqual(["0 two.jpg", "1 three.jpg", "2 one.jpg"])
  // The picker deletes unneeded files when it closes, but must spare those passed to `keep`.
  for (const { path } of chosen) expect(await fileExists(path!)).toBe(true)

  // The next selection replaces the attachments. Files that are no longer selected are deleted.
  const again = await open({ attachments: chosen })
  await item("three.jpg").click()
  await press("Next")
  await press("Add")
  const [left] = again.mock.lastCall!
  expect(namesOf(left)).toEqual(["0 two.jpg", "1 one.jpg"])
  // `chosen[1]` is three.jpg. Nothing awaits the deletion on closing, hence the poll.
  await expect.poll(() => fileExists(chosen[1]!.path!)).toBe(false)
  expect(await fileExists(left[0]!.path!)).toBe(true)
})

/**
 * The text is read before "OK" removes the alert. Waiting for it to disappear keeps a later call
 * from reading the same alert again.
 */
const readAlert = async () => {
  const alert = page.getByRole("alertdialog")
  await expect.element(alert).toBeVisible()
  const text = alert.element().textContent
  await press("OK")
  await expect.element(alert).not.toBeInTheDocument()
  return text
}

test("a message can have ten attachments, none of them too large", async () => {
  const large = await photo("large")
  // Pretends the size without allocating that much memory. A file of exactly the limit is already
  // refused.
  Object.defineProperty(large, "size", { value: FILE_SIZE_LIMIT })
  const small = await photo("small")
  // Nine files fit the limit of ten, so only the size alert appears and the eight small ones are
  // added.
  await open({ files: [...Array<File>(8).fill(small), large] })
  expect(await readAlert()).toContain("File must be smaller than 512.00 MB")
  await closeEditScreen()
  offer(small)
  // Unlike the library, the camera doesn't open the editor, so the grid can be checked directly: 8
  // + 1 = 9.
  await press("Camera")
  await expect.poll(() => item("small.jpg").elements()).toHaveLength(9)
  // Only 10 - 9 = 1 place is left: the first file is added, the second causes the alert.
  offer(small, small)
  await press("Photo or Video")
  expect(await readAlert()).toContain("You can't select more than 10 files")
  await closeEditScreen()
  await expect.poll(() => item("small.jpg").elements()).toHaveLength(10)
  // With a full selection the alert comes before any picker opens, so no file is offered here.
  await press("Camera")
  expect(await readAlert()).toContain("You can't select more than 10 files")
  // Copies of the same file are separate items with their own `url`, so one click leaves 10 - 1 =
  // 9 checked.
  await item("small.jpg").nth(3).click()
  await expect.poll(() => page.getByRole("checkbox", { checked: true }).elements()).toHaveLength(9)
  await Navigation.back()
})

/** Opens a long video. The returned function ends the copying. */
const openLong = async () => {
  // Only the duration of the copying matters, so a small picture will do.
  const video = await photo("long")
  const content = await video.arrayBuffer()
  let finish!: (content: ArrayBuffer) => void
  // The executor runs at once, so `finish` is set before anything can call it.
  const reading = new Promise<ArrayBuffer>((resolve) => (finish = resolve))
  // Copying reads the file in slices. Each slice now waits for `finish`, which keeps the picker in
  // its copying state.
  Object.defineProperty(video, "slice", { value: () => ({ arrayBuffer: () => reading }) })
  await open({ files: [video] })
  return () => finish(content)
}

test("the editor doesn't cover a screen that opens while a long video is being copied", async () => {
  const finish = await openLong()
  await Navigation.navigate("SettingsLanguage")
  finish()
  // That nothing opens can't be polled for, so a wrong navigation gets some time to happen.
  await sleep(300)
  expect(await openRoute()).toBe("SettingsLanguage")
  await Navigation.back()
  // The picker stayed mounted below the settings, so the copied file was still added and selected.
  await press("Next")
  await expect.poll(openRoute).toBe("RoomMessageAttachmentsEdit")
  await closeEditScreen()
  Navigation.back()
  await press("Yes")
})

test("the editor doesn't open any more if the user leaves while a long video is being copied", async () => {
  const finish = await openLong()
  // Copying alone counts as unsaved work, which is why leaving brings up a question.
  await expect.poll(hasUnsavedWork).toBe(true)
  Navigation.back()
  await press("Yes")
  await expect.poll(openRoute).toBe("General")
  finish()
  await sleep(300)
  expect(await openRoute()).toBe("General")
  // Cutting the last segment off a picked path gives the folder of all picked files. Other tests
  // may leave files there, so only the name "long" is checked.
  const kept = await listFolder(makePickedPath("").replace(/\/[^/]*$/, ""))
  expect(kept.filter((name) => name.includes("long"))).toEqual([])
})
