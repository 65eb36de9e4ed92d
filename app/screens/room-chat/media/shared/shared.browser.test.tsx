/*
 * These tests render the shared media screen and the viewer against a local service and the
 * client's own database. One group room with a single message of seven attachments is prepared for
 * all of them, so tests that change stored data restore what others rely on. Requests can be made
 * to fail on purpose through the service's control calls.
 */
import { beforeAll, expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { modalSlice } from "@/data/hooks"
import type { Attachment } from "@/data/protocol"
import { Api } from "@/data/services"
import { whenSynced } from "@/data/services/testSession"
import {
  AttachmentState,
  AttachmentType,
  generateId,
  Localization,
  MessageType,
  PaymentRule,
  RoomType,
  UserType,
} from "@/foundation"
import { mediaDirectory, writeFile } from "@/platform/files"
import { control, type SignedIn, signIn } from "@/testing/localService"
import { makePicture } from "@/testing/media"
import { render } from "@/testing/render"
import { renderScreen } from "@/testing/renderScreen"
import { MediaViewerScreen, RoomSharedMediaScreen } from ".."

const api = Api.getInstance()
let user: SignedIn
let roomId = ""

beforeAll(async () => {
  await Localization.setLocale("en")
  user = await signIn()
  await api.initSession({ token: user.token })
  await whenSynced(api)
  const { data: room } = await api.http.createRoom({ type: RoomType.GROUP, name: "Album" })
  roomId = room.id
  // Brings the new room and its topic into the local database, where the next line looks for the
  // topic.
  await api.syncRooms()
  const topicId = api.db.getCollection("Topic").filtered("roomId == $0", roomId)[0]!.id
  // Writes the content to the device and describes it as a draft, whose `url` is still the local
  // path.
  const give = async (name: string, content: Blob, type: AttachmentType) => {
    const path = `${mediaDirectory}/picked/${generateId()}_${name}`
    await writeFile(path, content)
    return { url: path, path, name, type, size: content.size, state: AttachmentState.DRAFT }
  }
  const { MEDIA, FILES } = AttachmentType
  // The PDF is deliberately sent as `MEDIA`: the download test expects it under "Files" all the
  // same.
  const attachments = [
    ...(await Promise.all(
      [0, 60, 120, 180, 240].map(async (hue) =>
        give(`${hue}.jpg`, await makePicture(400, 300, hue), MEDIA),
      ),
    )),
    await give("notes.txt", new Blob(["Buy milk"], { type: "text/plain" }), FILES),
    await give(
      "A very long name of a plan for the whole year.pdf",
      new Blob(["x".repeat(12345)]),
      MEDIA,
    ),
  ]
  const message = { roomId, topicId, type: MessageType.ATTACHMENT, paymentRule: PaymentRule.FREE }
  // `order` is the position in the array, from 0 for the first photo to 6 for the PDF.
  await api.addRoomMessage({
    ...message,
    content: { message: "", attachments: attachments.map((one, order) => ({ ...one, order })) },
  })
})

/**
 * Tiles of the grid are found as buttons, the picture in the viewer as an image. Without `exact`,
 * "0.jpg" would also match "120.jpg".
 */
const picture = (name: string) => page.getByRole("img", { name, exact: true })
/** Presses the last button of this name: the viewer's, if the screen below has one, too. */
const press = (name: string) => page.getByRole("button", { name, exact: true }).last().click()

test("photos open in a viewer that pages through all of them, and new ones are added", async () => {
  renderScreen(RoomSharedMediaScreen, { roomId })
  await press("120.jpg")
  await expect.element(picture("120.jpg")).toBeInViewport()
  // Photos were sent in the order of their hue, so 180 follows 120.
  await userEvent.keyboard("{ArrowRight}")
  await expect.element(picture("180.jpg")).toBeInViewport()
  await press("Go back")
  await expect.element(picture("180.jpg")).not.toBeInTheDocument()

  // The newer message can't rename a photo of the older one.
  const older = api.getMessagesWithFiles({ roomId })[0]!.at(0)!
  // The first entry has the `url` of 0.jpg under another name, the second is new to the room.
  const attachments = [
    { url: older.content!.attachments![0]!.url, name: "renamed.jpg" },
    { url: "https://files.example/new.jpg", name: "new.jpg" },
  ]
  api.db.save("Message", { ...older.toJSON(), id: "new", uuid: "new", content: { attachments } })
  // Waiting for the new photo proves that the list was updated. Only then does the absence of
  // "renamed.jpg" mean anything.
  await expect.element(page.getByRole("button", { name: "new.jpg" })).toBeVisible()
  expect(page.getByRole("button", { name: "renamed.jpg" }).query()).toBeNull()
  // Leaves the room with its one original message for the tests below.
  api.db.delete("Message", "new")
})

test("a room whose messages couldn't be fetched doesn't claim to have no photos", async () => {
  // A room that was never opened isn't marked as synced, so the screen has to fetch its messages.
  const { data: room } = await api.http.createRoom({ type: RoomType.GROUP, name: "New" })
  await api.syncRooms()
  // Set after the room was created and synced, as it makes GET requests below this path fail.
  await control("fault", user, { request: "GET /v2/rooms/*", status: 503 })
  renderScreen(RoomSharedMediaScreen, { roomId: room.id })
  const reload = page.getByRole("button", { name: "Load again" })
  await expect.element(reload).toBeVisible()
  // Has to come before the click, or the second attempt would fail as well.
  await control("clear-faults", user)
  await reload.click()
  await expect.element(page.getByText("No photos or videos yet")).toBeVisible()
})

test("a file is only downloaded by the first press", async () => {
  const download = vi.spyOn(api, "downloadAttachment")
  const [notes] = api.db.getCollection("Attachment").filtered('name == "notes.txt"')
  // The sender already has a copy on the device. Without removing it, even the first press would
  // open the file with no download.
  await api.deleteAttachmentFromCache(notes!.url)
  renderScreen(RoomSharedMediaScreen, { roomId })
  await page.getByRole("tab", { name: "Files" }).click()
  // This is the size of the PDF: 12345 / 1024 = 12.06.
  await expect.element(page.getByText("12.06 KB")).toBeVisible()
  // The first press downloads the file and opens it on success. The second finds the stored path
  // and opens it directly.
  for (const _ of ["first", "second"]) {
    await page.getByRole("button", { name: "notes.txt" }).click()
    await expect.element(page.getByText("Buy milk")).toBeVisible()
    await press("Go back")
    await expect.element(page.getByText("Buy milk")).not.toBeInTheDocument()
  }
  expect(download).toHaveBeenCalledOnce()
})

test("guests can't save a picture, and aren't asked to register while they look at it", async () => {
  const [{ url, path, signature }] = api.db
    .getCollection("Attachment")
    .filtered('name == "60.jpg"') as unknown as [Attachment]
  const props = { attachments: [{ url, path, signature, name: "60.jpg" }] }
  renderScreen(MediaViewerScreen, { props })
  await expect.element(picture("60.jpg")).toBeVisible()
  // Shows that a registered user gets the button, so its absence below is due to the guest
  // account.
  await expect.element(page.getByRole("button", { name: "Save" })).toBeVisible()

  // Remembered to give the shared user the original type back at the end.
  const { id, type } = api.currentUser!
  api.db.save("User", { id, type: UserType.GUEST })
  // The registration modal is already visible when the viewer opens, so the viewer has to hide it.
  modalSlice.show()
  renderScreen(MediaViewerScreen, { props: { ...props, pressedIndex: 0 } })
  await expect.element(picture("60.jpg")).toBeVisible()
  expect(page.getByRole("button", { name: "Save" }).query()).toBeNull()
  // `toEqual` ignores undefined properties, so this also proves that no timer is running.
  expect(modalSlice.getState()).toEqual({ modalVisible: false })
  // Unmounting the viewer starts the timer of the modal again. It is stopped below so that it
  // can't fire after the test.
  render(null)
  expect(modalSlice.getState().timerId).toBeDefined()
  modalSlice.stopTimer()
  api.db.save("User", { id, type })
})
