/*
 * Tests the migration with real databases: `upgrade` stores records with the older classes below
 * under a chosen version, then opens the same database with `DatabaseClient`, which converts it.
 * The version decides what a test covers, because all steps with a higher number run, not only the
 * one of interest. The client is kept in `db`, so `upgrade` has to finish before a test reads from
 * it, and the hook destroys the database after each test.
 */
import { afterEach, expect, test } from "vitest"
import {
  boolean,
  date,
  integer,
  link,
  openDatabase,
  type RecordClass,
  recordClass,
  text,
} from "@/platform/database"
import { DatabaseClient } from "./DatabaseClient"

/** The record classes of older clients, with the fields that the migration reads. */
class Message extends recordClass("Message", "id", {
  id: text(),
  uuid: text({ optional: true }),
  created: date(),
  modified: date({ optional: true }),
  state: text({ optional: true }),
  isCorrected: boolean({ default: false }),
  creatorId: text({ optional: true }),
  originalId: text({ optional: true }),
  paymentRule: text({ default: "FREE" }),
  type: text(),
  roomId: text(),
  topicId: text({ optional: true }),
  _content: text({ optional: true }),
  isDonated: boolean({ default: false }),
  views: integer({ optional: true }),
  paymentCount: integer({ optional: true }),
}) {}
class Room extends recordClass("Room", "id", {
  id: text(),
  created: date(),
  type: text({ default: "GROUP" }),
  name: text({ optional: true }),
  synced: date({ optional: true }),
  lastMessage: link<Message>("Message"),
}) {}
class Topic extends recordClass("Topic", "id", {
  id: text(),
  lastUpdated: date({ optional: true }),
  pinnedMessage: text({ optional: true }),
  type: text({ optional: true }),
}) {}
class User extends recordClass("User", "id", {
  id: text(),
  publicMembersCount: integer({ optional: true }),
}) {}
class Attachment extends recordClass("Attachment", "url", {
  url: text(),
  type: text({ optional: true }),
  state: text({ optional: true }),
  path: text({ optional: true }),
  messageId: text({ optional: true }),
}) {}
/**
 * Has no `roomId`, which the migration has to take from the message with this UUID.
 */
class Reaction extends recordClass("Reaction", "id", { id: text(), messageUUID: text() }) {}

const classes = [Message, Room, Topic, User, Attachment, Reaction]
const key = new Uint8Array(64).fill(1)
const created = new Date("2019-03-01T00:00:00.000Z")
/**
 * The tests spread this message and override single fields. Its UUID links it to reactions and
 * statistics.
 */
const message = { id: "m", uuid: "u", created, type: "TEXT", roomId: "room", topicId: "topic" }

let db: DatabaseClient
afterEach(() => db.destroy())

/** Stores records like the given version, and opens them with the current version. */
const upgrade = async (version: number, records: [RecordClass, ...object[]][]) => {
  // A new id gives each upgrade its own database. The plain id is also the name of the old
  // database, so `getDatabaseName` has to return the same name, or the client would open a
  // different database and find nothing to convert.
  const userId = crypto.randomUUID()
  const old = await openDatabase({ name: userId, key, classes, version })
  old.write(() => {
    // Each entry starts with a class, followed by any number of records of it.
    for (const [type, ...list] of records) for (const values of list) old.save(type, values)
  })
  await old.close()
  db = await DatabaseClient.open({ userId, key })
}

test("version 0: messages are deleted, but their times and counters are kept", async () => {
  const activity = new Date("2019-04-01T00:00:00.000Z")
  await upgrade(0, [
    [Message, { ...message, created: activity, views: 3 }],
    [Room, { id: "room", created, synced: created, lastMessage: message }],
    [Room, { id: "empty", created }],
    [Topic, { id: "topic", lastUpdated: activity }],
    [User, { id: "ann", publicMembersCount: 5 }],
  ])
  expect(db.getCollection("Message")).toHaveLength(0)
  expect(db.getById("Room", "room")).toMatchObject({ synced: null, lastActivity: created })
  // Without a last message, the room takes its own creation time.
  expect(db.getById("Room", "empty")?.lastActivity).toEqual(created)
  expect(db.getById("Topic", "topic")).toMatchObject({
    synced: new Date(0),
    lastActivity: activity,
    type: "STANDARD",
  })
  // Step 2 has already deleted the message from the current records, but step 25 reads the
  // counters from the old data. The absent payment count becomes 0.
  expect(db.getById("MessageStatistic", "u")).toMatchObject({ views: 3, paymentCount: 0 })
  expect(db.getById("User", "ann")).toMatchObject({
    followersCount: 5,
    oneOnOneAvailability: true,
    state: "ACTIVE",
  })
})

test("version 8: attachments get their own records, and the other content stays unchanged", async () => {
  // One case each: a path to be removed, a room that differs from the message, a size of the wrong
  // type, a missing URL and an empty entry.
  const attachments = [
    { url: "https://x/a.jpg", path: "/etc/a", name: "a" },
    { url: "https://x/b.pdf", roomId: "elsewhere" },
    { url: "https://x/refused", size: "big" },
    { name: "no address" },
    null,
  ]
  const _content = JSON.stringify({ message: "look", attachments })
  // Message 3 has content that isn't valid JSON, which must not stop the upgrade.
  await upgrade(8, [
    [Message, { ...message, type: "ATTACHMENT", _content }, { ...message, id: "2", uuid: null }],
    [Message, { ...message, id: "3", type: "ATTACHMENT", _content: "{" }],
    [Room, { id: "room", created, type: "CHANNEL" }],
    [Topic, { id: "topic", pinnedMessage: "u" }],
  ])
  const { content } = db.getById("Message", "m")!
  expect(content?.message).toBe("look")
  // `toEqual` compares the whole object, so the test fails if the path is still there.
  expect(content?.attachments?.[0]).toEqual({
    url: "https://x/a.jpg",
    name: "a",
    messageId: "m",
    state: "UPLOADED",
    type: "MEDIA",
  })
  const stored = db.getCollection("Attachment").map(({ url, type, roomId, topicId, path }) => {
    return [url, type, roomId, topicId, path]
  })
  // The entry with the wrong size is refused and the one without a URL skipped, yet the others are
  // stored. The second keeps its own room and takes only the topic from the message.
  expect(stored).toEqual([
    ["https://x/a.jpg", "MEDIA", "room", "topic", null],
    ["https://x/b.pdf", "FILES", "elsewhere", "topic", null],
  ])
  expect(db.getById("Room", "room")).toMatchObject({ paidLikesOn: true, donationsOn: true })
  expect(db.getById("Topic", "topic")?.pinnedMessage).toBeNull()
})

test("version 16: attachments are repaired and assigned to their rooms", async () => {
  await upgrade(16, [
    [Message, message],
    [Attachment, { url: "a.pdf", type: "NEW", state: "MEDIA", path: "p", messageId: "m" }],
    [Attachment, { url: "b.pdf", type: "MEDIA", state: "DRAFT", messageId: "gone" }],
    [Room, ...["1", "2"].map((id) => ({ id, created, type: "NOTIFICATION_CHANNEL", name: id }))],
  ])
  const place = { roomId: "room", topicId: "topic" }
  // The path survives because step 13, which clears paths, doesn't run for version 16.
  expect(db.getById("Attachment", "a.pdf")).toMatchObject({
    ...place,
    type: "FILES",
    state: "UPLOADED",
    path: "p",
  })
  // These values are not the misplaced ones, so they stay. The message "gone" doesn't exist, so no
  // place is assigned.
  expect(db.getById("Attachment", "b.pdf")).toMatchObject({ type: "MEDIA", state: "DRAFT" })
  // Only one notification channel is renamed, even if there are two.
  expect(db.getCollection("Room").map(({ name }) => name)).toEqual(["Notification channel", "2"])
})

// For version 24, `separateStatistics` returns before it creates statistics or assigns rooms. The
// donation then finds no statistic either, and the new field `roomId` keeps its empty text.
test.each([
  [23, { isDonated: true, paymentCount: 2 }, "room"],
  [24, undefined, ""],
])(
  "version %i: statistics are created, and reactions assigned to their rooms",
  async (version, statistic, roomId) => {
    await upgrade(version, [
      [Message, { ...message, isDonated: true, paymentCount: 2 }],
      [Message, { ...message, id: "2", uuid: "joined", type: "USER_JOINED" }],
      [Reaction, { id: "u|x", messageUUID: "u" }],
    ])
    const [first, ...others] = db.getCollection("MessageStatistic").map((record) => record.toJSON())
    if (statistic) expect(first).toMatchObject({ uuid: "u", ...statistic })
    else expect(first).toBeUndefined()
    // The message of the type "USER_JOINED" gets no statistic.
    expect(others).toEqual([])
    expect(db.getById("Reaction", "u|x")?.roomId).toBe(roomId)
    expect(db.getById("Message", "m")?.commentsEnabled).toBe(true)
  },
)

// Steps up to 30 are skipped, so `commentsEnabled` keeps the false of a new field. The later steps
// find nothing to change in this message.
test("version 31: nothing changes", async () => {
  await upgrade(31, [[Message, { ...message, isDonated: true }]])
  expect(db.getById("Message", "m")).toMatchObject({ isDonated: true, commentsEnabled: false })
  expect(db.getCollection("MessageStatistic")).toHaveLength(0)
})

test("version 39: changes and deletions that the service doesn't know yet", async () => {
  // `sent` has a UUID and `written` has none. This decides how `isCorrected` and the state are
  // read.
  const sent = { ...message, modified: created }
  const written = { ...sent, uuid: null, isCorrected: true }
  await upgrade(39, [
    [Message, { ...written, id: "corrected", state: "FAILED" }],
    [Message, { ...written, id: "discarded", state: "REMOVED" }],
    [Message, { ...sent, id: "edited", state: "PROCESSING" }],
    [Message, { ...sent, id: "to delete", state: "REMOVED", isCorrected: true }],
    [
      Message,
      { ...sent, id: "missing", state: "REMOVED", isCorrected: true, modified: new Date(0) },
    ],
    [Message, { ...sent, id: "sent", state: "NEW", isCorrected: true }],
  ])
  const untold = db.getCollection("Message").map((record) => [record.id, record.untold])
  // "missing" differs from "to delete" only in its modification time of 0, which means that no
  // deletion by the user is waiting. "sent" was corrected before it got its UUID, so nothing is
  // left to tell.
  expect(Object.fromEntries(untold)).toEqual({
    corrected: "change",
    discarded: "deletion",
    edited: "change",
    "to delete": "deletion",
    missing: null,
    sent: null,
  })
})

test("version 40: drafts of edits name their message, and drafts of comments their thread", async () => {
  // Without `originalId`, `original` is undefined and `JSON.stringify` omits it, so the draft
  // quotes nothing.
  const draft = (id: string, text: string, originalId?: string, topicId = "topic") => {
    const original = originalId && { id: originalId }
    const _content = JSON.stringify({ message: text, original })
    return {
      ...message,
      modified: created,
      state: "DRAFT",
      uuid: null,
      id,
      _content,
      originalId,
      topicId,
    }
  }
  // "edit-post" quotes the message that its id names, so it is an edit. "edit-gone" quotes "other"
  // instead of "gone" and has to become a reply.
  await upgrade(40, [
    [Message, { ...message, modified: created, id: "post", paymentRule: "PAID" }],
    [
      Message,
      draft("edit-post", "Better post", "post"),
      draft("edit-gone", "A reply now", "other"),
    ],
    [Message, draft("1", "A reply", "other"), draft("2", "A comment", undefined, "thread")],
    [Topic, { id: "topic", type: "STANDARD" }, { id: "thread", type: "COMMENT" }],
  ])
  const drafts = db.getCollection("Message").filtered('state == "DRAFT"').snapshot()
  expect(drafts.filter(({ id }) => id.startsWith("edit-"))).toEqual([])
  // Converted drafts get new ids, so the results are identified by their text.
  const fields = drafts.map(({ content, originalId, editedId, paymentRule, isComment }) => [
    content?.message,
    [content?.original?.id, originalId, editedId, paymentRule, isComment],
  ])
  // The edit loses its quotation and takes "PAID" from the message "post". The last draft counts
  // as a comment because the type of its topic is "COMMENT".
  expect(Object.fromEntries(fields)).toEqual({
    "Better post": [undefined, null, "post", "PAID", false],
    "A reply now": ["other", "other", null, "FREE", false],
    "A reply": ["other", "other", null, "FREE", false],
    "A comment": [undefined, null, null, "FREE", true],
  })
})
