/*
 * Sends files from one session to another and checks what is left in the message, in the records
 * and on the device. Usually a test picks files with `pick`, builds a message with `write`, sends
 * it with `addRoomMessage` and waits with `received` until a session's database holds it in the
 * state NEW. Slow or failing transfers come from `control("fault", ...)`, which has to be set
 * before the request it is meant for. Several tests don't await the sending at first, but wait for
 * its records and then interrupt it.
 */
import { afterEach, expect, test, vi } from "vitest"
import type { Message, MessageAttachment } from "@/data/protocol"
import {
  AttachmentState,
  AttachmentType,
  generateId,
  MessageState,
  MessageType,
  PaymentRule,
  SharedStorage,
  STORAGE_KEY_ACCOUNTS,
} from "@/foundation"
import {
  fileExists,
  listFolder,
  makePickedPath,
  mediaDirectory,
  readFile,
  writeFile,
} from "@/platform/files"
import { control } from "@/testing/localService"
import { makePicture, makeVideo } from "@/testing/media"
import type { Api } from "../Api"
import type { OutgoingMessage } from "../sending/types"
import { meet, openSession } from "../testSession"
import { describeAttachment, withCopy } from "./describeAttachment"

// Some tests spy on the global `fetch`, which would otherwise stay replaced for the tests that
// follow.
afterEach(() => vi.restoreAllMocks())

/** Describes a picked file like the composer does. */
const pick = async (name: string, content: Blob, order = 0): Promise<MessageAttachment> => {
  // The id keeps files with equal names apart. Running uploads and progress listeners are found by
  // this path, so it must be unique.
  const path = `${mediaDirectory}/picked/${generateId()}_${name}`
  await writeFile(path, content)
  return { url: path, name, order, type: AttachmentType.MEDIA, state: AttachmentState.DRAFT }
}

/**
 * Rejects while the file exists. It can be awaited directly, or repeated in `vi.waitFor` where the
 * deletion runs in the background.
 */
const gone = async (path?: string) => expect(await fileExists(path!)).toBe(false)

const write = (
  { roomId, topicId }: { roomId: string; topicId: string },
  attachments: MessageAttachment[],
  message = "",
): OutgoingMessage & { id: string } => ({
  id: generateId(),
  roomId,
  topicId,
  type: MessageType.ATTACHMENT,
  paymentRule: PaymentRule.FREE,
  content: { message, attachments },
})

/** The files of a received message, as screens show them. */
const filesOf = ({ content }: Message) =>
  (content?.attachments ?? []).flatMap(({ url, ...sent }) =>
    url ? describeAttachment({ ...sent, url }) : [],
  )

/**
 * Uploads may finish in any order, so the rows are sorted by `order`. An upload that was cancelled
 * has no row, because its record is deleted.
 */
const rowsOf = (api: Api, { id }: { id: string }) =>
  api.db.getCollection("Attachment").filtered("messageId == $0 SORT(order ASC)", id).snapshot()

const received = (api: Api, { id }: { id: string }) =>
  vi.waitFor(() => {
    const message = api.db.getById("Message", id)
    // A message that hasn't arrived gives undefined here, so the check throws and `waitFor` tries
    // again.
    expect(message?.state).toBe(MessageState.NEW)
    return message as Message
  })

test("two photos and a video reach the other user, who can open them", async () => {
  const { hers, his, ...room } = await meet()
  const picked = [
    await pick("beach.png", await makePicture(), 0),
    await pick("my boat (1).jpg", await makePicture(), 1),
    await pick("waves.mp4", await makeVideo(), 2),
  ]
  const message = write(room, picked, "From the sea")
  await hers.addRoomMessage(message)
  const seen = await received(his, message)
  expect(seen.content?.message).toBe("From the sea")
  const attachments = filesOf(seen)
  expect(attachments.map(({ name }) => name)).toEqual(["beach.png", "my boat (1).jpg", "waves.mp4"])
  // A path has a meaning only on the device that holds the file, so it must not be sent with the
  // message.
  expect(attachments[0]).not.toHaveProperty("path")

  for (const file of attachments) {
    await new Promise<void>((resolve, reject) => {
      // The outcome is reported through callbacks. Passing `reject` ends the test at once when a
      // download fails, instead of letting it run into the timeout.
      his.downloadAttachment({ file, isCache: true, onSuccess: () => resolve(), onError: reject })
    })
    const opened = await readFile((await his.getDecryptedPath({ file }))!)
    // Photos may be compressed on the way, so their bytes can differ. That they decode to the
    // right width shows that decryption worked.
    if (file.name !== "waves.mp4") expect((await createImageBitmap(opened)).width).toBe(320)
    else expect(opened.type).toBe("video/mp4")
  }
  // The still of a video is uploaded on its own, and opens here without being decrypted.
  const still = await fetch(attachments[2]!.thumbnailUrl!)
  expect((await createImageBitmap(await still.blob())).width).toBe(320)

  // The sender keeps encrypted copies, so that nothing is downloaded. The picked files are deleted.
  await received(hers, message)
  // The spy starts only after the sender's message is complete, so requests of the upload itself
  // aren't counted.
  const request = vi.spyOn(globalThis, "fetch")
  for (const file of rowsOf(hers, message)) {
    expect(file.signature).toBeTruthy()
    expect(await hers.getDecryptedPath({ file })).toBeTruthy()
  }
  expect(request).not.toHaveBeenCalled()
  for (const { url } of picked) await vi.waitFor(() => gone(url))
}, 30_000)

test("photos are compressed or lose their metadata; the rest arrives unchanged", async () => {
  const { hers, his, ...room } = await meet()
  const clear = new OffscreenCanvas(320, 240)
  // Only a corner of 100 by 100 pixels is filled and the rest stays transparent, which sets this
  // picture apart from the one that `makePicture` returns.
  clear.getContext("2d")!.fillRect(0, 0, 100, 100)
  // With the type FILES, `uploadAttachment` uses the level RAW whatever level is set for media.
  const asFile = async (name: string, content: Blob) => ({
    ...(await pick(name, content)),
    type: AttachmentType.FILES,
  })
  // The keys are the file names, by which the received files are compared below. `GIF` and `EXIF`
  // are declared further down, but have their values by the time the test runs.
  const contents = {
    "photo.png": await makePicture(),
    "logo.png": await clear.convertToBlob(),
    "dance.gif": new Blob([GIF]),
    "trip.webp": new Blob([await clear.convertToBlob({ type: "image/webp" }), EXIF]),
    "original.png": await makePicture(),
    "film.mp4": await makeVideo(),
  }
  const picked = [
    await pick("photo.png", contents["photo.png"]),
    await pick("logo.png", contents["logo.png"]),
    await pick("dance.gif", contents["dance.gif"]),
    await pick("trip.webp", contents["trip.webp"]),
    await asFile("original.png", contents["original.png"]),
    await asFile("film.mp4", contents["film.mp4"]),
  ]
  const message = write(
    room,
    picked.map((one, order) => ({ ...one, order })),
  )
  await hers.addRoomMessage(message)
  const unchanged = await Promise.all(
    filesOf(await received(his, message)).map(async ({ url, name }) => {
      // The uploaded bytes are fetched directly, because opening a file through the session would
      // say nothing about a changed byte.
      const arrived = new Uint8Array(await (await fetch(url)).arrayBuffer())
      const sent = await contents[name as keyof typeof contents].arrayBuffer()
      // Gives the name if both files have the same bytes, otherwise false, so that a failure shows
      // which file differs.
      return String(arrived) === String(new Uint8Array(sent)) && name
    }),
  )
  // `photo.png` and `original.png` both come from `makePicture`. Only their type decides that the
  // first one changes and the second one doesn't.
  expect(unchanged).toEqual([false, "logo.png", "dance.gif", false, "original.png", "film.mp4"])
})

/** The part of a WebP picture that says where it was taken. */
const EXIF = "EXIF\x04\0\0\0here"

/** A single transparent pixel. */
const GIF = Uint8Array.from(
  atob("R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7"),
  (character) => character.charCodeAt(0),
)

test("only the failed file is uploaded again, and a cancelled one isn't", async () => {
  const { ann, hers, his, ...room } = await meet()
  const picked = await Promise.all(
    ["a.png", "b.png", "c.png"].map(async (name, order) => pick(name, await makePicture(), order)),
  )
  const message = write(room, picked)
  await control("fault", ann, { request: "PUT /files/*/b.png", drop: true })
  // Two seconds keep this upload open long enough to be cancelled below.
  await control("fault", ann, { request: "PUT /files/*/c.png", delay: 2000 })
  const percents: number[] = []
  // Listeners are looked up by the path of the picked file and removed when its upload ends, so
  // this one has to be connected before sending.
  hers.connectToUploading(picked[1]!.url!, (percent) => percents.push(percent))
  const sending = hers.addRoomMessage(message)

  const third = { url: picked[2]!.url, path: picked[2]!.url, messageId: message.id }
  // A record is stored only after the upload has got its address. Three rows therefore mean that
  // all three uploads are under way.
  await vi.waitFor(() => expect(rowsOf(hers, message)).toHaveLength(3))
  expect(hers.isAnyUploading([third.path])).toBe(true)
  expect(hers.cancelUpload(third)).toBe(true)
  // After the first call nothing is left to cancel, and the result has to say so.
  expect(hers.cancelUpload(third)).toBe(false)
  await sending

  const failed = hers.db.getById("Message", message.id)!
  // The record was fetched once and is read again at each try, so it has to show later changes of
  // the state.
  await vi.waitFor(() => expect(failed.state).toBe(MessageState.FAILED), 5000)
  expect(percents).toContain(1)
  const states = () => rowsOf(hers, message).map(({ name, state }) => [name, state])
  expect(states()).toEqual([
    ["a.png", AttachmentState.UPLOADED],
    ["b.png", AttachmentState.FAILED],
  ])

  await control("clear-faults", ann)
  // Each upload asks for a new address first, so these calls tell which files are uploaded again.
  const slots = vi.spyOn(hers.http, "getLinkToUpload")
  // The id stays the same, but the content comes from the stored message, which knows that `a.png`
  // is uploaded already.
  await hers.addRoomMessage({ ...message, content: failed.content })
  const { content } = await received(his, message)
  expect(slots.mock.calls.map(([, name]) => name)).toEqual(["b.png"])
  expect(content?.attachments?.map(({ name }) => name).sort()).toEqual(["a.png", "b.png"])
  await received(hers, message)
  expect(states().map(([, state]) => state)).toEqual(["UPLOADED", "UPLOADED"])
}, 30_000)

test("an upload that was interrupted by closing the page continues at the next start", async () => {
  const { ann, hers, his, ...room } = await meet()
  const message = write(room, [await pick("a.png", await makePicture())])
  // Only the first upload is delayed, so the one after the restart runs at full speed.
  await control("fault", ann, { request: "PUT /files/*", delay: 1000, times: 1 })
  hers.addRoomMessage(message)
  await vi.waitFor(() => expect(rowsOf(hers, message)).toHaveLength(1))
  // False keeps the data of the account, including the unsent message and its file. With true they
  // would be deleted.
  await hers.destroySession(false)

  const { api } = await openSession(ann)
  await received(his, message)
  await received(api, message)
  // The new attempt gets a new address and thus a new record. A single row shows that the record
  // of the interrupted attempt is gone.
  expect(rowsOf(api, message).map(({ state }) => state)).toEqual([AttachmentState.UPLOADED])
}, 30_000)

test("a failed download leaves no file, and a modified copy is downloaded again", async () => {
  const { ann, hers, his, ...room } = await meet()
  const message = write(room, [await pick("a.png", await makePicture())])
  await hers.addRoomMessage(message)
  const [file] = filesOf(await received(his, message)) as [MessageAttachment & { url: string }]
  // Calling this again merges in the current path, signature and state of the copy, which change
  // during the test.
  const attachment = () => withCopy(file, his.getAttachment(file)[0])
  const folder = `${mediaDirectory}/${his.currentUser!.id}`

  await control("fault", ann, { request: "GET /files/*", status: 404 })
  const [onError, download] = [vi.fn(), vi.spyOn(his, "downloadFile")]
  await his.downloadAttachment({ file: attachment(), isCache: true, onError })
  await vi.waitFor(() => expect(onError).toHaveBeenCalledOnce())
  expect(attachment().state).toBe(AttachmentState.FAILED)
  // A download is tried three times before the error is reported, and `onError` is still called
  // only once.
  expect(download).toHaveBeenCalledTimes(3)
  expect(await listFolder(folder)).toEqual([])
  expect(await his.getDecryptedPath({ file: attachment() })).toBeUndefined()

  await control("clear-faults", ann)
  const onSuccess = vi.fn()
  await his.downloadAttachment({ file: attachment(), isCache: true, onSuccess })
  await vi.waitFor(() => expect(onSuccess).toHaveBeenCalledOnce())
  const { path, signature } = attachment()
  expect(await his.getDecryptedPath({ file: attachment() })).toBeTruthy()
  // Replaces the encrypted copy with other content, so that it no longer fits the stored
  // signature.
  await writeFile(path!, await makePicture())
  expect(await his.decryptFile(path!, { signature })).toEqual({ filePath: path, isVerified: false })
  await expect(his.saveToGallery({ file: attachment() })).rejects.toThrow("path is required")
  // This has to be checked before the next line, which downloads the file again.
  expect(await fileExists(path!)).toBe(false)
  expect(await his.getDecryptedPath({ file: attachment() })).toBeTruthy()
}, 30_000)

test("deleting an unsent message also deletes its files", async () => {
  const { ann, hers, ...room } = await meet()
  const message = write(room, [await pick("a.png", await makePicture())])
  await control("fault", ann, { request: "PUT /files/*", delay: 1000 })
  const sending = hers.addRoomMessage(message)
  await vi.waitFor(() => expect(rowsOf(hers, message)).toHaveLength(1))
  await hers.deleteMessage(message)
  // Lets the cancelled upload finish its own clean-up, so that the next check would notice a
  // record that it had stored again.
  await sending
  expect(rowsOf(hers, message)).toEqual([])
  await vi.waitFor(() => gone(message.content!.attachments![0]!.url))
  const copies = `${mediaDirectory}/${hers.currentUser!.id}`
  await vi.waitFor(async () => expect(await listFolder(copies)).toEqual([]))
})

test("signing out during an upload deletes all files", async () => {
  const { ann, hers, ...room } = await meet()
  const message = write(room, [await pick("a.png", await makePicture())])
  await control("fault", ann, { request: "PUT /files/*", delay: 1000 })
  hers.addRoomMessage(message)
  await vi.waitFor(() => expect(rowsOf(hers, message)).toHaveLength(1))
  await SharedStorage.removeItem(STORAGE_KEY_ACCOUNTS)
  await hers.destroySession(true)
  // This covers the whole media directory, so the picked file has to be gone as well as the
  // encrypted copy.
  expect(await listFolder(mediaDirectory)).toEqual([])
})

test("a picked file is kept until no unsent message of its account needs it", async () => {
  const { api, account } = await openSession()
  // The space and the percent sign may be encoded differently in a message and in a folder
  // listing. The file must still be recognised as needed.
  const [needed, forgotten] = ["a b%.png", "c.png"].map(makePickedPath) as [string, string]
  for (const path of [needed, forgotten]) await writeFile(path, new Blob(["x"]))
  const attachments = [{ url: needed, path: needed, name: "a.png", state: AttachmentState.FAILED }]
  const place = { roomId: "1", topicId: "2" }
  await api.addRoomMessage({ ...write(place, attachments), state: MessageState.FAILED })
  await api.destroySession(false)

  const { api: other } = await openSession()
  await other.destroySession(true)
  // Signing out of another account must not delete this file, although no message uses it.
  expect(await fileExists(forgotten)).toBe(true)
  await api.initSession({ token: account.token })
  // Once this file is gone the clean-up has run, and only then does it mean something that the
  // needed one still exists.
  await vi.waitFor(() => gone(forgotten))
  expect(await fileExists(needed)).toBe(true)
  await api.destroySession(true)
  await gone(needed)
})
