/*
 * Checks the attachment tiles in a real browser against a local service. Most tests send files,
 * wait until the message is NEW, then remove local copies or change records and watch both the
 * page and the database. Injected faults delay or refuse requests and stay active until they are
 * cleared, so a test that sets one must clear it before it ends. The tests share one session,
 * which is why the files have different names.
 */
import { expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { useGetMessage } from "@/data/hooks"
import { findCopy } from "@/data/hooks/decryptedCopies"
import { api, signInForAll } from "@/data/hooks/testSession"
import {
  AttachmentState,
  AttachmentType,
  generateId,
  MessageState,
  MessageType,
  PaymentRule,
} from "@/foundation"
import { currentAlert } from "@/platform/dialogs/alerts"
import { deleteFile, fileExists, mediaDirectory, writeFile } from "@/platform/files"
import { Navigation } from "@/platform/navigation"
import { control } from "@/testing/localService"
import { makePicture, makeVideo } from "@/testing/media"
import { render } from "@/testing/render"
import { Attachment, VerticalListItemAttachments } from "."

const viewer = signInForAll()

/**
 * Reads the stored message through the hook, because the tests change the record and expect the
 * tiles to follow.
 */
const Message = ({ id }: { id: string }) => {
  const { data } = useGetMessage({ id })
  return (
    <VerticalListItemAttachments
      content={data?.content}
      messageId={id}
      messageState={data?.state}
    />
  )
}

/** Sends the files and shows them as in a chat. */
const send = async (files: Record<string, Blob>) => {
  const topic = api.db.getCollection("Topic").at(0)!
  const attachments = await Promise.all(
    Object.entries(files).map(async ([name, content], order) => {
      // The generated id keeps files with the same name apart.
      const url = `${mediaDirectory}/picked/${generateId()}_${name}`
      await writeFile(url, content)
      const { MEDIA: type } = AttachmentType
      return { url, name, order, type, size: content.size, state: AttachmentState.DRAFT }
    }),
  )
  // The id is chosen here, so the message can be rendered before sending has finished.
  const message = {
    id: generateId(),
    roomId: topic.roomId,
    topicId: topic.id,
    type: MessageType.ATTACHMENT,
    paymentRule: PaymentRule.FREE,
    content: { attachments },
  }
  const sent = api.addRoomMessage(message)
  render(<Message id={message.id} />)
  // The promise is wrapped in an object, because an async function that returned it directly would
  // wait for it. This way a test can look at the tiles during the upload.
  return { id: message.id, sent }
}

const stateOf = (id: string) => api.db.getById("Message", id)?.state
/**
 * The newest record comes first. The record is live: tests keep the object and see its `path` and
 * `state` change.
 */
const recordOf = (name: string) =>
  api.db.getCollection("Attachment").filtered("name == $0 SORT(created DESC)", name).at(0)!
/**
 * A tile has the role of a button only outside a transfer, so finding none can also mean that one
 * is running.
 */
const tile = (name: string) => page.getByRole("button", { name })
const cancel = page.getByRole("button", { name: "Cancel" })
const unreadable = page.getByText("Can't open this file")
/**
 * The natural width is 0 for an image that hasn't loaded or is broken, so this finds only the
 * pictures that are really displayed.
 */
const pictures = () => [...document.images].filter((image) => image.naturalWidth > 0)

test("uploads can be cancelled one by one", async () => {
  const { account } = viewer
  // Slows the uploads down, so that there is time to cancel one.
  await control("fault", account!, { request: "PUT /files/*", delay: 1500 })
  const { id, sent } = await send({ "a.jpg": await makePicture(), "b.jpg": await makePicture() })
  await expect.poll(() => page.getByText(/^Uploading/).elements().length).toBe(2)
  expect(tile("a.jpg").query()).toBeNull()
  // An upload can only be cancelled after it has started.
  await expect.poll(() => api.uploads.size).toBe(2)
  await cancel.first().click()
  await expect.poll(() => cancel.elements().length).toBe(1)
  await sent
  // Cancelling one file doesn't stop the message, which is still sent with the other.
  await expect.poll(() => stateOf(id)).toBe(MessageState.NEW)
  await expect.element(tile("b.jpg")).toBeVisible()
  await expect.poll(() => tile("a.jpg").query()).toBeNull()
  await control("clear-faults", account!)
}, 20_000)

test("a picture is downloaded automatically and a video when pressed, which opens it", async () => {
  const { account } = viewer
  const { id, sent } = await send({ "c.jpg": await makePicture(), "d.mp4": await makeVideo() })
  await sent
  await expect.poll(() => stateOf(id)).toBe(MessageState.NEW)
  await expect.poll(() => pictures().length).toBeGreaterThan(0)

  // Recipients have no local copies.
  await control("fault", account!, { request: "GET /files/*", delay: 500 })
  const [picture, video] = [recordOf("c.jpg"), recordOf("d.mp4")]
  for (const { url } of [picture, video]) await api.deleteAttachmentFromCache(url)
  await expect.element(page.getByText(/^Downloading/)).toBeVisible()
  await expect.poll(() => picture.path).toBeTruthy()
  // By the time the picture has its path, the video still has none: it waits for a press.
  expect(video.path).toBeNull()

  await control("clear-faults", account!)
  // The first press must fail with an alert, and the second one, without the fault, must download
  // and open the video.
  await control("fault", account!, { request: "GET /files/*", status: 404 })
  await tile("d.mp4").click()
  await expect.poll(() => currentAlert()?.message).toBe("Can't open this file")

  await control("clear-faults", account!)
  await tile("d.mp4").click()
  await expect.poll(() => video.path).toBeTruthy()
  // Both files are media and keep their order, so `c.jpg` has index 0 and the pressed `d.mp4` has
  // index 1.
  await expect
    .poll(() => Navigation.getCurrentRoute())
    .toMatchObject({
      routeName: "MediaViewer",
      params: { props: { pressedIndex: 1, attachments: [{ name: "c.jpg" }, { name: "d.mp4" }] } },
    })
}, 20_000)

test("a cancelled download can be started again", async () => {
  const { account } = viewer
  const { id, sent } = await send({ "e.jpg": await makePicture() })
  await sent
  await expect.poll(() => stateOf(id)).toBe(MessageState.NEW)
  // Without the delay, the download could finish before the button to cancel is pressed.
  await control("fault", account!, { request: "GET /files/*", delay: 1000 })
  const picture = recordOf("e.jpg")
  await api.deleteAttachmentFromCache(picture.url)
  await cancel.click()
  await expect.poll(() => picture.state).toBe(AttachmentState.FAILED)
  await control("clear-faults", account!)
  await page.getByRole("button", { name: "Try again" }).click()
  await expect.poll(() => picture.path).toBeTruthy()
  // Keyboard users don't have to pass a reload button after each picture.
  await expect.poll(() => page.getByRole("button", { name: /again/ }).query()).toBeNull()

  // A download that failed is repeated when the network is available again.
  const { url } = picture
  api.db.safeSave("Attachment", { url, path: null, signature: null, state: AttachmentState.FAILED })
  // Without a local path, the tile shows the picture from its own address. Waiting for that makes
  // sure that the tile has reacted to the changed record before the network event arrives.
  await expect.poll(() => pictures().some(({ src }) => src === url)).toBe(true)
  window.dispatchEvent(new Event("online"))
  await expect.poll(() => picture.path).toBeTruthy()
}, 20_000)

test("a message whose upload was interrupted can be sent again", async () => {
  const { id, sent } = await send({ "f.jpg": await makePicture() })
  await sent
  await expect.poll(() => stateOf(id)).toBe(MessageState.NEW)
  // Has to come before the message becomes SENDING, because the watchdog starts its interval then.
  // Timeouts stay real, so polling still works.
  vi.useFakeTimers({ toFake: ["setInterval"] })
  api.db.safeSave("Message", { id, uuid: null, state: MessageState.SENDING })
  await expect.element(page.getByText(/^Uploading/)).toBeVisible()
  // An id in this set counts as a running upload, so the first check after 5000 ms leaves the
  // message alone. Once the id is gone, the next check marks it as failed.
  api.sending.add(id)
  vi.advanceTimersByTime(5000)
  expect(stateOf(id)).toBe(MessageState.SENDING)
  api.sending.delete(id)
  vi.advanceTimersByTime(5000)
  expect(stateOf(id)).toBe(MessageState.FAILED)
  vi.useRealTimers()

  // Without the records, the tile has to be built from the content of the message alone.
  const uploaded = api.db.getCollection("Attachment").filtered("messageId == $0", id)
  api.db.deleteObject(uploaded)
  await expect.element(page.getByRole("button", { name: "f.jpg" })).toBeVisible()
}, 20_000)

test("a picture is downloaded again if its local copy is missing", async () => {
  const { id, sent } = await send({ "g.jpg": await makePicture() })
  await sent
  await expect.poll(() => stateOf(id)).toBe(MessageState.NEW)
  const record = recordOf("g.jpg")
  const path = record.path!
  // A decryption that is still running would show the picture without its local copy.
  await expect.poll(() => findCopy(record)?.path).toBeTruthy()
  // Unmounted first, so that the second render starts with the file already missing.
  render(null)
  await deleteFile(path)
  render(<Message id={id} />)
  // The failed load makes the tile call `transfer.repair`, and the file must appear at the same
  // path again.
  await expect.poll(() => fileExists(path)).toBe(true)
  await expect.poll(() => pictures().length).toBeGreaterThan(0)
  await expect.element(unreadable).not.toBeInTheDocument()
})

test("a picture that this browser can't read isn't just an empty tile", async () => {
  // Four characters of text are no picture in any format, so the result doesn't depend on what the
  // browser supports.
  await send({ "photo.heic": new Blob(["HEIC"]) })
  await expect.element(unreadable).toBeVisible()
})

test("another message with the same file doesn't change how this one shows it", async () => {
  const { id, sent } = await send({ "h.jpg": await makePicture() })
  await sent
  await expect.poll(() => stateOf(id)).toBe(MessageState.NEW)
  const { url } = recordOf("h.jpg")
  const { roomId, topicId } = api.db.getById("Message", id)!
  // The same address with another name and type, which must not reach the tile of the first
  // message.
  const attachments = [{ url, name: "rude.pdf", type: AttachmentType.FILES }]
  const content = { message: "", attachments }
  await api.http.createMessage({ roomId, topicId, type: MessageType.ATTACHMENT, content })
  // The other message must have arrived first, otherwise the checks below would pass without
  // testing anything.
  await expect
    .poll(() => api.getMessagesWithFiles({ roomId })[0]!.at(-1)?.content)
    .toMatchObject({
      attachments: [{ url, name: "rude.pdf" }],
    })
  await expect.element(tile("h.jpg")).toBeVisible()
  expect(tile("rude.pdf").query()).toBeNull()
})

test("the still image of a video is loaded again when the network returns", async () => {
  // The video doesn't exist, so the one picture found can only be the thumbnail.
  render(<Attachment uri="/missing.mp4" thumbnailUrl="/icon-192.png" />)
  await expect.poll(() => pictures().length).toBe(1)
  // The thumbnail did load, so its failure is simulated. It must disappear and come back only
  // after the network event.
  pictures()[0]!.dispatchEvent(new Event("error"))
  await expect.poll(() => pictures().length).toBe(0)
  window.dispatchEvent(new Event("online"))
  await expect.poll(() => pictures().length).toBe(1)
})
