/*
 * Drives a `Composition` against a local database and checks what becomes of begun texts when
 * messages are edited, moved, deleted, refused or sent. The fixed cases create messages with small
 * helpers, then read the composer's contents or open a second composer, which can know a text only
 * from its stored draft. The last test plays seeded random steps and compares the stored drafts
 * with a simple model after each one. The tests share `api`, which is built anew before each of
 * them.
 */
import { beforeEach, expect, test } from "vitest"
import { DatabaseClient, HttpClient, type User } from "@/data/protocol"
import { databaseSchema } from "@/data/protocol/database/databaseSchema"
import { Api, type Conversation } from "@/data/services"
import { keepUnsentEdit } from "@/data/services/sending/drafts"
import { generateId, MessageState, MessageType, noop, PaymentRule } from "@/foundation"
import { Database } from "@/platform/database/database"
import { Composition } from "./composition"

let api: Api
beforeEach(() => {
  api = new Api(new HttpClient())
  api.database = new DatabaseClient(new Database(databaseSchema), "1")
  api.currentUser = { id: "1" } as User
})

const chat = { roomId: "room" }
/**
 * `enter` has to come before `follow`: without a follower it loads a waiting draft, but with one
 * it might only switch the topic. The follower then makes `change` wait for its timer instead of
 * storing at once.
 */
const open = (topicId = "art", conversation: Conversation = chat) => {
  const composition = new Composition(api, conversation)
  composition.enter(topicId)
  composition.follow(noop)
  return composition
}
/** Stores a message that the viewer has sent. */
const sent = (message: string, paymentRule: PaymentRule = PaymentRule.FREE) => {
  const [id, created] = [generateId(), new Date()]
  const place = { roomId: "room", topicId: "art", creatorId: "1" }
  const uuid = `00000000-0000-4000-${id.slice(0, 4)}-${id.slice(4)}`
  const values = { id, uuid, created, modified: created, paymentRule, ...place }
  api.db.save("Message", { ...values, state: MessageState.NEW, content: { message } })
  // Tests rely on this object being live: after a later `save`, it shows the new `state`,
  // `content` and `untold`.
  return api.db.getById("Message", id)!
}
const remove = ({ id }: { id: string }) =>
  api.db.save("Message", { id, state: MessageState.REMOVED })
const drafts = () => api.getDraftMessages(chat)[0]!.map(({ content }) => content?.message)
const file = { url: "/a.jpg" }

test("the text of a deleted message becomes a reply without changing another message", () => {
  const [question, message] = [sent("Who comes?"), sent("Helo")]
  const first = open()
  first.edit(message, "art")
  first.change({ text: "Hello" })
  remove(message)
  // `check` stores the edit and reopens it from its draft. The message is gone by then, so the
  // text comes back without `edited`.
  first.check()
  expect(first.getContents()).toMatchObject({ text: "Hello", isEditLost: true, edited: undefined })
  first.reply(sent("Who sings?"))
  first.reply(question)
  // Nothing is being edited now, so the draft is saved without an `editedId`, and the reopened
  // text no longer counts as a lost edit.
  first.store()
  const again = open().getContents()
  expect(again).toMatchObject({ text: "Hello", quoted: question, isEditLost: false })
  expect(again.edited).toBeUndefined()
})

test("the text of a deleted paid post is only offered for another paid post", () => {
  const post = sent("Recipe", PaymentRule.PAID)
  const composition = open()
  composition.edit(post, "art")
  composition.change({ text: "Better recipe" })
  remove(post)
  // The draft was saved with the payment rule of its post, not that of the free chat, so it isn't
  // offered here.
  composition.check()
  expect(composition.getContents().text).toBe("")
  const posts = open("art", { ...chat, paymentRule: PaymentRule.PAID })
  expect(posts.getContents()).toMatchObject({ text: "Better recipe", isEditLost: true })
})

test("an edit can be continued where its message is now", () => {
  const message = sent("Helo")
  const composition = open()
  composition.edit(message, "art")
  composition.change({ text: "Hello" })
  composition.store()
  const copy = sent("Helo")
  const created = new Date(0)
  api.db.save("Message", { id: copy.id, created, topicId: "music" })
  // A move leaves two records with equal text and creation time: the copy in the other topic and
  // this old one, whose id the draft still holds.
  api.db.save("Message", { id: message.id, created, state: MessageState.MOVED })
  expect(open("music").getContents()).toMatchObject({ text: "Hello", edited: copy })
})

test("files that arrive late join the text, but never an edit", () => {
  // Nobody follows this composition, as when the chat is closed, so each `change` is stored
  // immediately and needs no `store`.
  const composition = new Composition(api, chat)
  composition.change({ text: "Look" })
  composition.change({ attachments: [file] })
  expect(open().getContents()).toMatchObject({ text: "Look", attachments: [file] })
  // `take` leaves the stored draft for the sent message to replace. Nothing is sent here, so
  // "Look" still waits when `cancel` later has to pick the newer "Look again".
  expect(composition.take().text).toBe("Look")

  composition.change({ text: "Look again" })
  composition.edit(sent("Helo"), "art")
  composition.change({ attachments: [file] })
  expect(composition.getContents()).toMatchObject({ text: "Helo", attachments: [] })
  composition.cancel()
  expect(composition.getContents()).toMatchObject({ text: "Look again", attachments: [file] })
})

test("of several choices, the last files join the text, however long each takes to copy", async () => {
  const composition = open()
  composition.change({ text: "Look", recording: "/a.mp4" })
  let finish!: (files: [{ url: string }]) => void
  const first = composition.attach(new Promise((resolve) => (finish = resolve)))
  const second = composition.attach(Promise.resolve([file]))
  composition.takeRecording()
  expect(composition.isAttaching()).toBe(true)
  // The second choice finishes first and clears `#copying`. When the first one ends, its promise
  // no longer matches, so "/large.mov" is dropped.
  await second
  finish([{ url: "/large.mov" }])
  await first
  expect(composition.isAttaching()).toBe(false)
  expect(composition.getContents()).toMatchObject({ text: "Look", attachments: [file] })
})

test("a text stays when the recording beside it is sent", () => {
  const composition = open()
  composition.change({ text: "Look", recording: "/a.mp4" })
  // Storing first gives the draft an id, which the voice message then takes over. The text must
  // therefore move to a draft with a new id.
  composition.store()
  const { id, recording } = composition.takeRecording()
  const voice = { type: MessageType.VOICE, content: { url: recording } }
  api.addRoomMessage({ ...chat, ...voice, id, state: MessageState.SENDING })
  expect(api.db.getById("Message", id)?.content?.url).toBe("/a.mp4")
  expect(open().getContents()).toMatchObject({ text: "Look", recording: undefined })
})

test("a refused edit only becomes a draft if it has a text", () => {
  for (const text of ["", "Hello"]) {
    const message = sent("Helo")
    api.db.save("Message", { id: message.id, untold: "change", content: { message: text } })
    api.db.write(() => keepUnsentEdit(api.db, message))
  }
  expect(drafts()).toEqual(["Hello"])
})

test("nothing is stored in an account that was opened later", () => {
  const composition = open()
  composition.change({ text: "Ann's secret" })
  api.database = new DatabaseClient(new Database(databaseSchema), "2")
  // The composition keeps the database it was created with. `#save` sees that `api.db` is a
  // different one and writes nothing.
  composition.store()
  expect(drafts()).toEqual([])
})

test.each([1, 2, 3, 4, 5])("nothing is lost, doubled or misplaced: random steps %i", (seed) => {
  let state = seed
  const random = (count: number) => {
    // The same seed repeats the same steps. Seed 1 first gives 48271, whose remainder by 10 is 1,
    // so the run begins with `reply`. The state must never be 0, or it would stay 0.
    state = (state * 48_271) % 2_147_483_647
    return state % count
  }
  const messages = ["A", "B", "C"].map((text) => sent(text))
  /** The texts that the user has begun, with the id of the message that each one changes. */
  const begun = new Map<string, string | undefined>()
  const steps: string[] = []
  let composition = open()
  let topicId = "art"
  const existing = () => messages.filter((message) => message.state !== MessageState.REMOVED)
  const actions: Record<string, () => void> = {
    write: () => {
      const { text, edited } = composition.getContents()
      begun.delete(text)
      const next = `text ${steps.length}`
      begun.set(next, edited?.id)
      composition.change({ text: next })
    },
    reply: () => composition.reply(messages[random(3)]!),
    edit: () => {
      const message = existing()[random(3)]
      if (message) composition.edit(message, topicId)
    },
    open: () => {
      topicId = ["art", "music"][random(2)]!
      composition.enter(topicId)
    },
    cancel: () => {
      const { text, edited } = composition.getContents()
      // Cancelling a reply keeps its text, so the model only forgets the text of an edit.
      if (edited) begun.delete(text)
      composition.cancel()
    },
    send: () => {
      const { id, text, edited } = composition.take()
      const content = { message: text }
      if (edited) api.db.save("Message", { id: edited.id, content, untold: "change" })
      else if (text) api.addRoomMessage({ ...chat, id, state: MessageState.SENDING, content })
      begun.delete(text)
    },
    refuse: () => {
      const message = messages[random(3)]!
      const { id, untold, content } = message
      if (!untold || !existing().includes(message)) return
      // The text in the composer is then the refused one.
      if (composition.getContents().edited === message) return
      // A text already begun for this message wins over the refused one.
      if (![...begun.values()].includes(id)) begun.set(content!.message!, id)
      api.db.write(() => {
        // The draft is made from the message's refused text, so this must run before the old
        // content is put back.
        keepUnsentEdit(api.db, message)
        api.db.saveHandler("Message", [
          { id, untold: null, content: { message: `old ${steps.length}` } },
        ])
      })
    },
    restart: () => {
      composition.store()
      composition = open(topicId)
    },
    wait: () => {
      const { text, quoted, edited } = composition.getContents()
      if (!text && !quoted && !edited) composition.continue()
    },
    remove: () => {
      // At most three of the twenty numbers hit a message, which keeps deletions rare enough for
      // the other steps to matter.
      const message = existing()[random(20)]
      if (message) remove(message)
      composition.check()
      for (const [text, id] of begun) if (id === message?.id) begun.set(text, undefined)
    },
  }
  for (let step = 0; step < 300; step += 1) {
    const name = Object.keys(actions)[random(10)]!
    steps.push(name)
    actions[name]!()
    // Without this, the last change could still be waiting for its timer and be missing from the
    // comparison.
    composition.store()
    const stored = api.getDraftMessages(chat)[0]!.map(({ content, editedId }) => {
      // Also true for a draft without an `editedId`, so lost edits and plain texts both compare as
      // `undefined`.
      const isGone = existing().every(({ id }) => id !== editedId)
      return [content?.message, isGone ? undefined : editedId]
    })
    const { text, edited, quoted } = composition.getContents()
    expect(quoted && edited).toBeUndefined()
    expect(stored.sort(), steps.join()).toEqual([...begun].sort())
    // A begun text must be shown with its own target: "text 7" begun for B needs B's id. Any other
    // text must be the unchanged one of the edited message, and an empty composer must have no
    // edit.
    expect([edited?.id, edited?.content?.message], steps.join()).toContain(
      begun.has(text) ? begun.get(text) : text || undefined,
    )
  }
})
