/*
 * Drives the real composer in a browser against a local service and compares the field, the
 * message list and the stored drafts. Tests open the chat by rendering it, switch topics by
 * rendering it again and close it by rendering null. Expectations without `waitFor` are deliberate
 * where something has to happen at once. Faults set on the service for the viewer's account
 * simulate refusals and lost connections.
 */
import { createRef } from "react"
import { beforeEach, expect, test, vi } from "vitest"
import { cdp, page, userEvent } from "vitest/browser"
import { api } from "@/data/hooks/testSession"
import { sendUntold } from "@/data/services/sending/sendUntold"
import { DEFAULT_TOPIC_ID, MessageState, TopicType } from "@/foundation"
import { learnServiceTime } from "@/platform/http/serviceTime"
import { control } from "@/testing/localService"
import { render } from "@/testing/render"
import type { Composition } from "./composition"
import { Chat } from "./testComposer"
import { messagesOf, openRooms } from "./testRoom"

const room = openRooms()
/**
 * Filled anew before each test, so it may only be read inside one.
 */
let artId = ""
// One name is the beginning of the other. Typing "#art" therefore matches both topics and doesn't
// settle the choice yet.
beforeEach(async () => {
  const { roomId } = room
  artId = (await api.addTopic({ roomId, name: "art" })).data.id
  await api.addTopic({ roomId, name: "artists" })
})

const field = page.getByTestId("chat_message_input")
/**
 * Reads the value at this moment and doesn't wait. Where the field changes later, the call has to
 * be wrapped in `vi.waitFor`.
 */
const text = () => (field.element() as HTMLTextAreaElement).value
const press = (name: string) => page.getByRole("button", { name }).click()
/** Also inserts characters without a key, such as emoji. */
const insert = (text: string) => cdp().send("Input.insertText", { text })
/**
 * Sends the key event with its code and repeat flag set by hand, to imitate a held key or an input
 * method.
 */
const pressEnter = (details: { windowsVirtualKeyCode: number; autoRepeat?: boolean }) => {
  const key = { key: "Enter", code: "Enter", ...details }
  return cdp().send("Input.dispatchKeyEvent", { type: "rawKeyDown", ...key })
}
/**
 * Gives the tests direct access to the composition, to start a reply or an edit without the menu
 * of a message.
 */
const chat = createRef<Composition>()
/**
 * The options come last, so a test can open another topic of the same room.
 */
const open = (options: Partial<Parameters<typeof Chat>[0]> = {}) =>
  render(<Chat ref={chat} roomId={room.roomId} topicId={room.topicId} {...options} />)

const written = () => messagesOf(room.roomId)
const texts = () => written().map(({ content }) => content?.message)
const drafts = () => api.getDraftMessages(room)[0]!.map(({ content }) => content?.message)
/**
 * Waits until the texts match in this order and each message has the state `NEW`. The set of
 * states must contain exactly that one, so the helper needs at least one expected text: an empty
 * list would fail.
 */
const arrived = (...expected: string[]) =>
  vi.waitFor(() => {
    expect(texts()).toEqual(expected)
    expect(new Set(written().map(({ state }) => state))).toEqual(new Set([MessageState.NEW]))
    return written().snapshot()
  })
/** Opens the chat and sends a first message. */
const begin = async (text: string) => {
  // Leaves the chat open with the focus in the field, so tests can go on typing right away.
  open()
  await field.click()
  await userEvent.keyboard(`${text}{Enter}`)
  const [message] = await arrived(text)
  return message
}

/**
 * The fault is set before the connection is dropped. In the other order, the client could connect
 * again before the fault is in place.
 */
const disconnect = async () => {
  await control("fault", room.viewer.account!, { frame: "CONNECT", drop: true })
  await control("drop", room.viewer.account!)
  await vi.waitFor(() => expect(api.socket?.connected).toBe(false))
}
const reconnect = async () => {
  // Removes faulty answers to requests as well, not just the one for connecting. The test of a
  // refused edit relies on this to send its text successfully afterwards.
  await control("clear-faults", room.viewer.account!)
  api.socket?.reconnect()
  await vi.waitFor(() => expect(api.socket?.connected).toBe(true))
}
/**
 * Also waits until the alert is gone, so that it can't cover what the test presses next.
 */
const acceptRefusal = async (reason: string) => {
  const alert = page.getByRole("alertdialog")
  await expect.element(alert).toHaveTextContent(reason)
  await alert.getByRole("button").click()
  await expect.element(alert).not.toBeInTheDocument()
}

test("a sent message leaves the field and appears in the list immediately, only once", async () => {
  open()
  await field.click()
  // The leading spaces and the one before the emoji test trimming: only those at the ends may go.
  // Shift and Enter make a new line.
  await userEvent.keyboard("  Hello{Shift>}{Enter}{/Shift}Ben ")
  await insert("👩‍👩‍👧")
  // The second Enter meets an empty field and must not send anything.
  await userEvent.keyboard("{Enter}{Enter}")
  // Checked without waiting: the message has to be in the list before the service answers.
  expect(text()).toBe("")
  expect(texts()).toEqual(["Hello\nBen 👩‍👩‍👧"])
  expect(document.activeElement).toBe(field.element())

  await userEvent.keyboard("Again")
  const send = page.getByRole("button", { name: "Send" }).element() as HTMLElement
  // The two clicks follow each other without an `await`, so React has no chance to render between
  // them. The second one must be ignored without the help of a disabled or hidden button.
  send.click()
  send.click()
  await arrived("Hello\nBen 👩‍👩‍👧", "Again")
})

test("a mention is inserted and deleted as a whole, with the caret after it", async () => {
  open()
  await field.click()
  await userEvent.keyboard("Hi @")
  await expect.element(page.getByTestId("members_list")).toHaveTextContent("Ben Weber")
  // The viewer isn't offered as somebody to mention.
  expect(page.getByTestId("members_list").element().textContent).not.toContain("Ann")
  await userEvent.keyboard("web")
  await press("Ben Weber")
  // No space is typed before "and", so the one in the expected text was inserted with the mention.
  await userEvent.keyboard("and all")
  expect(text()).toBe("Hi @Ben Weber and all")
  const token = `ºº${room.ben.id}$Ben Weberºº`
  expect(chat.current?.getContents().text).toBe(`Hi ${token} and all`)

  const element = field.element() as HTMLTextAreaElement
  // Position 3 is right before the "@", where a letter leaves the mention intact. The text is then
  // "Hi x@Ben Weber and all", and position 10 lies between "W" and "e". Deleting there removes the
  // "W" and turns the rest of the mention into plain text.
  element.setSelectionRange(3, 3)
  await userEvent.keyboard("x")
  element.setSelectionRange(10, 10)
  await userEvent.keyboard("{Backspace}")
  expect(chat.current?.getContents().text).toBe("Hi x@Ben eber and all")

  chat.current?.change({ text: `${token}, look` })
  await press("Send")
  const [message] = await arrived(`${token}, look`)
  expect(message?.mentions).toEqual([String(room.ben.id)])

  // Enter completes the name here instead of sending the message.
  await userEvent.keyboard("@be{Enter}")
  expect(text()).toBe("@Ben Weber ")
})

test("in the view of all topics, a message is sent once it names its topic", async () => {
  open({ topicId: DEFAULT_TOPIC_ID })
  await field.click()
  await userEvent.keyboard("Look")
  await press("Send")
  // "Send" adds the sign for a topic, because the message can't go to the view of all topics.
  expect(text()).toBe("Look #")
  await userEvent.keyboard("art")
  await expect.element(page.getByTestId("dropdown_autocomplete")).toHaveTextContent("artists")
  expect(text()).toBe("Look #art")
  // The space ends the name of the topic. Since "Send" was pressed before, the message leaves at
  // once.
  await userEvent.keyboard(" ")
  expect(text()).toBe("")
  const [message] = await arrived("Look #art")
  expect(message?.topicId).toBe(artId)

  await userEvent.keyboard("Next")
  // Asks for a topic again, but this time the text is cleared. That has to withdraw the request to
  // send, or the space after "#art" would send the new text.
  await press("Send")
  await userEvent.clear(field)
  await userEvent.keyboard("#art is not what I ask for now")
  expect(texts()).toHaveLength(1)
  await expect.element(page.getByText("will be created")).not.toBeInTheDocument()
  await userEvent.clear(field)
  // No topic has this name, so the composer announces a new one, unlike for "#art" above.
  await userEvent.keyboard("#soup")
  await expect.element(page.getByText("Topic #soup will be created")).toBeVisible()
})

test("a draft and the message it replies to are kept until it is sent", async () => {
  const first = await begin("First")
  chat.current?.reply(first!)
  const answered = page.getByTestId("action_message_container")
  // The message has to end above the preview of the reply, so the list must have made room for it.
  await vi.waitFor(() => {
    const { bottom } = page.getByText("First (NEW)").element().getBoundingClientRect()
    expect(bottom).toBeLessThan(answered.element().getBoundingClientRect().top)
  })
  await userEvent.keyboard("Half a th")
  // The draft is stored while the chat is still open, not only on closing.
  await vi.waitFor(() => expect(drafts()).toEqual(["Half a th"]))
  await userEvent.keyboard("ought")
  // Closes the chat directly after the last letter. The rest of the text must be stored by then,
  // as the next line doesn't wait.
  render(null)
  expect(drafts()).toEqual(["Half a thought"])

  open()
  await vi.waitFor(() => expect(text()).toBe("Half a thought"))
  await expect.element(answered).toHaveTextContent("First")
  await press("Send")
  expect(drafts()).toEqual([])
  const [, second] = await arrived("First", "Half a thought")
  // The quote was stored along with the draft, so it survives closing the chat.
  expect(second?.content?.original).toMatchObject({ id: first!.id })
  open({ topicId: artId })
  expect(text()).toBe("")
})

test("a reply goes along to another topic, but not into comments", async () => {
  const question = await begin("Who comes?")
  const pinnedMessage = question!.uuid
  // The thread of comments belongs to the question through its uuid, which exists only after the
  // message has arrived.
  const thread = { roomId: room.roomId, name: "Comments", type: TopicType.Comment, pinnedMessage }
  const { data: comments } = await api.addTopic(thread)
  chat.current?.reply(question!)
  await userEvent.keyboard("Half a thought")
  open({ topicId: artId })
  const quoted = page.getByTestId("action_message_container")
  await expect.element(quoted).toHaveTextContent("Who comes?")
  expect(text()).toBe("Half a thought")
  // Comments keep a draft of their own. The reply must not show up here, and "Me" must not show up
  // elsewhere.
  open({ topicId: comments.id })
  await expect.element(field).toHaveValue("")
  await field.fill("Me")
  render(null)
  // The reply was last open in this topic. Deleting the topic must not delete the draft with it.
  await api.deleteTopic({ roomId: room.roomId, id: artId })
  open()
  await expect.element(field).toHaveValue("Half a thought")
  await expect.element(quoted).toHaveTextContent("Who comes?")
  open({ topicId: comments.id })
  await expect.element(field).toHaveValue("Me")
})

test("the draft returns after an edit, and the text of a refused edit is kept", async () => {
  const message = await begin("Helo")
  await userEvent.keyboard("A thought")
  chat.current?.edit(message!, room.topicId)
  await vi.waitFor(() => expect(text()).toBe("Helo"))
  await userEvent.clear(field)
  // The first Enter meets an edit without any text and must do nothing. The second one sends the
  // correction.
  await userEvent.keyboard("{Enter}Hello{Enter}")
  await vi.waitFor(() => expect(text()).toBe("A thought"))
  // The user still holds the key.
  await pressEnter({ windowsVirtualKeyCode: 13, autoRepeat: true })
  // A repeated Enter from the held key must not send the draft that has just returned.
  expect(text()).toBe("A thought")
  await vi.waitFor(() => expect(texts()).toEqual(["Hello"]))

  const account = room.viewer.account!
  // Without `times`, the refusal stays in force until `reconnect` clears it.
  await control("fault", account, { request: "PUT /v1/rooms/*", status: 400, message: "Too late" })
  await disconnect()
  await userEvent.clear(field)
  chat.current?.edit(message!, room.topicId)
  await vi.waitFor(() => expect(text()).toBe("Hello"))
  // Typing continues after "Hello", which also shows that the caret is at the end.
  await userEvent.keyboard(" there")
  await press("Send")
  await acceptRefusal("Too late")
  // The refused text is back in the field, not the text from before the edit.
  await vi.waitFor(() => expect(text()).toBe("Hello there"))
  await reconnect()
  await press("Send")
  await vi.waitFor(() => expect(texts()).toEqual(["Hello there"]))
})

test("a message can be corrected while it is still being sent", async () => {
  open()
  // Swallows the first attempt to send. The message stays in the state `PROCESSING`, and the
  // service doesn't know about it yet.
  vi.spyOn(api.socket!, "addMessage").mockReturnValueOnce()
  await field.fill("Helo")
  await press("Send")
  await vi.waitFor(() => expect(written()[0]?.state).toBe(MessageState.PROCESSING))
  chat.current?.edit(written()[0]!, room.topicId)
  await field.fill("Hello")
  await press("Send")
  await vi.waitFor(() => expect(texts()).toEqual(["Hello"]))
  expect(page.getByRole("alertdialog").query()).toBeNull()
  // The uuid appears once the service has stored the message. The text is compared again
  // afterwards, since a late answer could bring back "Helo".
  await vi.waitFor(() => expect(written()[0]?.uuid).toBeTruthy())
  expect(texts()).toEqual(["Hello"])
})

test("an edit that is refused after a reconnect continues if the field is empty", async () => {
  const message = await begin("Helo")
  const account = room.viewer.account!
  const request = "PUT /v1/rooms/*"
  // The first attempt meets a failure that may pass, so the edit is kept for later. The next
  // attempt meets the final refusal.
  await control("fault", account, { request, status: 503, times: 1 })
  await control("fault", account, { request, status: 400, message: "Too late" })
  await disconnect()
  chat.current?.edit(message!, room.topicId)
  await vi.waitFor(() => expect(text()).toBe("Helo"))
  await userEvent.clear(field)
  await userEvent.keyboard("Hello{Enter}")
  await vi.waitFor(() => expect([text(), ...texts()]).toEqual(["", "Hello"]))

  // Tries again what the service hasn't been told yet. The refusal restores "Helo" in the list and
  // puts "Hello" back into the empty field.
  sendUntold(api)
  await vi.waitFor(() => expect([text(), ...texts()]).toEqual(["Hello", "Helo"]))
  await reconnect()
  await press("Send")
  await vi.waitFor(() => expect(texts()).toEqual(["Hello"]))
  // The finished edit must not leave a draft behind.
  expect(drafts()).toEqual([])
})

test("an unfinished edit continues when the screen opens again, and then the draft returns", async () => {
  const message = await begin("Helo")
  await userEvent.keyboard("A thought")
  chat.current?.edit(message!, room.topicId)
  await vi.waitFor(() => expect(text()).toBe("Helo"))
  await userEvent.clear(field)
  await userEvent.keyboard("Hello")
  // The edit stays with its topic, and the draft takes its place in the other one.
  open({ topicId: artId })
  await expect.element(field).toHaveValue("A thought")
  render(null)
  open()
  // The edit comes first when its topic opens again, although a draft is waiting too.
  await expect.element(page.getByTestId("action_message_container")).toHaveTextContent("Helo")
  await vi.waitFor(() => expect(text()).toBe("Hello"))
  await userEvent.keyboard("{Enter}")
  await vi.waitFor(() => expect(texts()).toEqual(["Hello"]))
  await expect.element(field).toHaveValue("A thought")
  expect(drafts()).toEqual(["A thought"])
})

test("after a message, the next one never becomes a part of an unfinished edit", async () => {
  const message = await begin("Helo")
  chat.current?.edit(message!, room.topicId)
  await field.fill("Hello")
  // "Look" is written as a new message here and then goes along to the topic with the unfinished
  // edit.
  open({ topicId: artId })
  await expect.element(field).toHaveValue("")
  await userEvent.keyboard("Look")
  open()
  // The following pause of 700 ms is longer than the 500 ms after which an idle composer may
  // continue something unfinished.
  await userEvent.keyboard("{Enter}")
  // An unfinished text would return by now.
  await new Promise((resolve) => setTimeout(resolve, 700))
  await userEvent.keyboard("Who comes?{Enter}")
  await arrived("Helo", "Look", "Who comes?")
  render(null)
  open()
  // The edit was only put aside. It returns when the chat opens again.
  await expect.element(field).toHaveValue("Hello")
})

test("a reply in another topic also sends a copy of the quoted message", async () => {
  const question = await begin("Who #comes?")
  // The clock of the service seems to be slow, because it was busy when it answered.
  learnServiceTime(new Date(Date.now() - 5000).toUTCString(), Date.now())
  open({ topicId: artId })
  chat.current?.reply(question!)
  await userEvent.keyboard("I do")
  await press("Send")
  // The question, its copy and the answer are in the right order at once. With a service clock
  // that seems to be 5 seconds behind, the copy must still not move before the question.
  expect(texts()).toEqual(["Who #comes?", "Who #comes?", "I do"])
  // The question and its copy have the same text, so only the position and the topic tell them
  // apart.
  const [, copy, answer] = await arrived("Who #comes?", "Who #comes?", "I do")
  expect([copy?.topicId, answer?.topicId]).toEqual([artId, artId])
  // The copy refers to the question, and the answer follows the copy without a quote of its own.
  expect(copy?.content?.original?.id).toBe(question?.id)
  expect(answer?.content?.original).toBeUndefined()
})

test("files are sent with the message, only once, even if the chat was closed meanwhile", async () => {
  // The real call would open the file dialog of the system, which a test can't operate. Only one
  // click is replaced.
  const click = vi.spyOn(HTMLInputElement.prototype, "click")
  click.mockImplementationOnce(function (this: HTMLInputElement) {
    const chosen = new DataTransfer()
    // Each file contains its own name, so the contents can be checked at the end without knowing
    // which file comes first.
    for (const name of ["a.txt", "b.txt"]) chosen.items.add(new File([name], name))
    this.files = chosen.files
    this.dispatchEvent(new Event("change"))
    // Closes the chat as soon as the files are chosen. They must end up in the draft all the same.
    render(null)
  })
  open()
  await press("Attach")
  await press("Files")
  await vi.waitFor(() => expect(drafts()).toHaveLength(1))
  open()
  await expect.element(page.getByText("2 files")).toBeVisible()
  const send = page.getByRole("button", { name: "Send" }).element() as HTMLElement
  send.click()
  send.click()
  await expect.element(page.getByText("2 files")).not.toBeInTheDocument()
  const [message] = await arrived("")
  const files = message!.content!.attachments!
  // The list may come in another sequence, so `order` decides.
  const inOrder = files.toSorted((one, other) => one.order! - other.order!)
  expect(inOrder.map(({ name }) => name)).toEqual(["a.txt", "b.txt"])
  expect(await (await fetch(files[0]!.url!)).text()).toBe(files[0]!.name)
})

test.each([
  ["has been copied", 1],
  ["couldn't be copied", 0],
])("a text isn't sent until its large file %s", async (_, count) => {
  const file = new File(["a"], "a.txt")
  // Assigned while the promise is created, which TypeScript can't see, hence the `!`.
  let finish!: (content: ArrayBuffer | Promise<never>) => void
  const reading = new Promise<ArrayBuffer>((resolve) => (finish = resolve))
  // Keeps the copying of the file waiting until the test calls `finish`.
  Object.defineProperty(file, "slice", { value: () => ({ arrayBuffer: () => reading }) })
  const click = vi.spyOn(HTMLInputElement.prototype, "click")
  click.mockImplementationOnce(function (this: HTMLInputElement) {
    // Hands over this very object, because its `slice` has been replaced.
    Object.defineProperty(this, "files", { value: [file] })
    this.dispatchEvent(new Event("change"))
  })
  open()
  await press("Attach")
  await press("Files")
  await expect.element(page.getByRole("progressbar")).toBeVisible()
  await field.fill("Look")
  await userEvent.keyboard("{Enter}")
  // Enter must leave the text in the field while the file is being copied.
  expect([text(), ...texts()]).toEqual(["Look"])
  // Resolving with a rejected promise rejects `reading`, so the same function serves both cases.
  finish(
    count ? new ArrayBuffer(1) : Promise.reject(new DOMException("Full", "QuotaExceededError")),
  )
  await expect.element(page.getByRole("progressbar")).not.toBeInTheDocument()
  if (!count) await acceptRefusal("no space left")
  // After a failed copy, the text can still be sent, just without the file.
  await press("Send")
  const [message] = await arrived("Look")
  expect(message!.content?.attachments ?? []).toHaveLength(count)
})

test("Enter that ends a composition of an input method doesn't send the message", async () => {
  open()
  await field.click()
  const compose = (text: string) =>
    cdp().send("Input.imeSetComposition", {
      text,
      selectionStart: text.length,
      selectionEnd: text.length,
    })
  await compose("n")
  await compose("ni")
  await compose("你")
  // 229 is the key code that browsers report while an input method handles the key. This Enter
  // confirms the characters and belongs to the composition.
  await pressEnter({ windowsVirtualKeyCode: 229 })
  // Commits the final text, which replaces the composed one instead of being added to it.
  await insert("你好")
  expect(text()).toBe("你好")
  expect(texts()).toEqual([])
  // The same key sends the message now that the composition is over.
  await userEvent.keyboard("{Enter}")
  await arrived("你好")
})
