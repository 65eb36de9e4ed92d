/*
 * Drives the chat composer in a browser with simulated fingers, and checks both the messages that
 * end up in the room and whether any microphone track is still live. Before each test, a spy
 * passes `getUserMedia` through and collects the streams, and then the composer is rendered. Tests
 * close the composer with `render(null)` and reopen it with `show()`, which tells apart what
 * belongs to the mounted view and what outlives it.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { api } from "@/data/hooks/testSession"
import { MessageState, sleep } from "@/foundation"
import { putFinger } from "@/testing/fingers"
import { control } from "@/testing/localService"
import { render } from "@/testing/render"
import { Chat } from "../testComposer"
import { messagesOf, openRooms } from "../testRoom"

const room = openRooms()

/** All microphone streams that the client has opened. */
let streams: MediaStream[]
beforeEach(() => {
  streams = []
  // Taken before the spy is installed, or the mock would call itself. It is bound because the
  // browser's method needs `navigator.mediaDevices` as `this`.
  const open = navigator.mediaDevices.getUserMedia.bind(navigator.mediaDevices)
  vi.spyOn(navigator.mediaDevices, "getUserMedia").mockImplementation(async (wanted) => {
    const stream = await open(wanted)
    streams.push(stream)
    return stream
  })
  show()
})
afterEach(() => {
  vi.restoreAllMocks()
})

const show = () => render(<Chat roomId={room.roomId} topicId={room.topicId} />)
/**
 * Also false if no stream was ever opened, so a test that expects silence has to make sure that
 * there was one.
 */
const isListening = () =>
  streams.some((stream) => stream.getTracks().some(({ readyState }) => readyState === "live"))
const microphone = () => page.getByTestId("microphone_button")
/**
 * Returns with the finger still down and the recording hint visible; the caller has to lift it.
 */
const hold = async () => {
  const finger = await putFinger(microphone().element())
  await expect.element(page.getByText("Slide to cancel")).toBeVisible()
  return finger
}
/** The length of the recording in the preview. */
const recording = page.getByText(/^0:0\d$/)
const sent = () => messagesOf(room.roomId).snapshot()

test("a message is recorded for as long as the microphone is held", async () => {
  const finger = await hold()
  expect(isListening()).toBe(true)
  await sleep(700)
  await finger.lift()
  const [message] = await vi.waitFor(() => {
    expect(sent().map(({ type, state }) => [type, state])).toEqual([["VOICE", MessageState.NEW]])
    return sent()
  })
  const sound = await (await fetch(message!.content!.url!)).blob()
  expect(sound.size).toBeGreaterThan(1000)
  expect(isListening()).toBe(false)
  await expect.element(microphone()).toBeVisible()
  await expect.element(page.getByText("Loading")).not.toBeInTheDocument()
})

test("a short tap, a slide to the left and a closed screen send no recording", async () => {
  const slip = await putFinger(microphone().element())
  await slip.lift()
  // Even a short tap opens a stream. Without waiting for it, the next check would pass before the
  // microphone had started.
  await vi.waitFor(() => expect(streams).toHaveLength(1))
  await vi.waitFor(() => expect(isListening()).toBe(false))

  const finger = await hold()
  // The recording goes on at 150 to the left and is cancelled at 205, so the limit lies between
  // the two.
  await finger.moveTo({ dx: -150 })
  await sleep(600)
  expect(isListening()).toBe(true)
  await finger.moveTo({ dx: -205 })
  await vi.waitFor(() => expect(isListening()).toBe(false))
  await finger.lift()
  await expect.element(page.getByText("Slide to cancel")).not.toBeInTheDocument()
  await sleep(1500)

  const last = await hold()
  // The next line checks without waiting, so the tracks have to stop during the unmount itself.
  render(null)
  expect(isListening()).toBe(false)
  await last.lift()

  show()
  // Unlike `hold`, this doesn't wait for the hint, so the stream may open only after the composer
  // is gone. The pause gives it time to do so, and it must not stay live.
  const early = await putFinger(microphone().element())
  render(null)
  await sleep(500)
  expect(isListening()).toBe(false)
  await early.lift()
  expect(sent()).toEqual([])
})

/**
 * Sliding up by 65 locks the recording: it is still running 700 ms after the finger was lifted.
 */
const lock = async () => {
  const finger = await hold()
  await finger.moveTo({ dy: -65 })
  await finger.lift()
  await sleep(700)
  expect(isListening()).toBe(true)
}

test("a stopped recording is kept until it is sent, and then the microphone works again", async () => {
  await lock()
  await page.getByRole("button", { name: "Stop recording" }).click()
  await expect.element(recording).toBeVisible()
  expect(isListening()).toBe(false)
  render(null)
  show()
  await expect.element(recording).toBeVisible()
  const send = page.getByRole("button", { name: "Send" }).element() as HTMLElement
  // Two clicks in a row without a pause, so the composer can't rely on a later render to block the
  // second one. Only one message may result.
  send.click()
  send.click()
  await expect.element(recording).not.toBeInTheDocument()
  await vi.waitFor(() => expect(sent().map(({ state }) => state)).toEqual([MessageState.NEW]))

  const finger = await hold()
  await sleep(700)
  await finger.lift()
  await vi.waitFor(() => expect(sent()).toHaveLength(2))
})

test("a recording that is interrupted or can't be uploaded isn't lost", async () => {
  await lock()
  render(null)
  expect(isListening()).toBe(false)
  show()
  await expect.element(recording).toBeVisible()
  const account = room.viewer.account!
  await control("fault", account, { request: "GET /v1/upload/*", status: 400 })
  await page.getByRole("button", { name: "Send" }).click()
  await vi.waitFor(() => expect(sent()[0]?.state).toBe(MessageState.FAILED))
  expect(sent()[0]).toMatchObject({ failure: "FILE_NOT_UPLOADED", topicId: room.topicId })
  await control("clear-faults", account)
  // Adds the failed message again with its state cleared. The list must then hold one message, not
  // a failed one and a new one.
  await api.addRoomMessage({ ...sent()[0]!.toJSON(), state: undefined } as never)
  await vi.waitFor(() => expect(sent().map(({ state }) => state)).toEqual([MessageState.NEW]))
})

test("a recording that ends while the composer closes doesn't replace the text in it", async () => {
  const finger = await hold()
  await sleep(700)
  const field = page.getByTestId("chat_message_input")
  await field.fill("Listen to this")
  await finger.lift()
  render(null)
  await vi.waitFor(() => expect(sent()).toHaveLength(1))
  show()
  await expect.element(field).toHaveValue("Listen to this")
})

test("going back stops a locked recording, which can still be sent", async () => {
  await lock()
  history.back()
  await expect.element(recording).toBeVisible()
  expect(isListening()).toBe(false)
  await page.getByRole("button", { name: "Send" }).click()
  await vi.waitFor(() => expect(sent()).toHaveLength(1))
})
