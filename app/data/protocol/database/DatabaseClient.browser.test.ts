/*
 * Runs DatabaseClient against a real store in the browser and checks what later reads return after
 * saves, refusals, searches, deletions and restarts. Tests share the variable db: the setup opens
 * a database for a new random user, and the cleanup destroys whichever instance db then holds. A
 * test that reopens the database must therefore assign the result to db. The fixtures are linked
 * through their ids, so one room id leads to its topics and messages.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest"
import { deleteFile, fileExists, mediaDirectory, writeFile } from "@/platform/files"
import { isDatabaseStored } from "@/testing/isDatabaseStored"
import { DatabaseClient } from "./DatabaseClient"
import { noteOf } from "./localCopy"

const key = new Uint8Array(64).fill(7)
const time = "2024-05-01T10:00:00.000Z"
const later = "2024-05-02T10:00:00.000Z"
const entity = { created: time, modified: time, creatorId: "ann" }
const room = { ...entity, id: "room" }
const topic = { ...entity, id: "topic", roomId: "room", name: "news", type: "STANDARD" as const }
const message = { ...entity, id: "message", roomId: "room" }
const user = { id: "ann", created: time, recipient: "+1" }

let userId: string
let db: DatabaseClient

beforeEach(async () => {
  userId = crypto.randomUUID()
  db = await DatabaseClient.open({ userId, key })
})
// Also runs after tests that have closed or destroyed the database themselves, so destroy has to
// cope with a closed database and with a second call.
afterEach(() => db.destroy())

test("content is kept until other content is saved", () => {
  db.save("Message", { ...message, content: { message: "hello" } })
  // Only the id and the state are given. The content has to survive from the first save, and the
  // type "TEXT", which neither save sets, is filled in.
  db.save("Message", { id: "message", state: "EDITED" })
  const stored = db.getById("Message", "message")!
  expect(stored).toMatchObject({ state: "EDITED", type: "TEXT", content: { message: "hello" } })

  // Puts incomplete JSON into the stored form. Reading the content must then give undefined
  // instead of throwing.
  db.write(() => Object.assign(stored, { _content: "{" }))
  expect(stored.content).toBeUndefined()

  const product = { ...message, name: "p", description: "d", ownerId: "ann" }
  db.save("Product", { ...product, attachments: [{ id: "1", isMain: true }] })
  db.save("Product", { id: "message", state: "SOLD", taxFeePct: 25.5 })
  expect(db.getById("Product", "message")).toMatchObject({
    attachments: [{ id: "1", isMain: true }],
    taxFeePct: 25.5,
  })
})

// The later time wins: an activity of 1 April gives way to 1 May, whereas 2 May stays although the
// last message is older.
test.each([
  ["no activity yet", undefined, time],
  ["an earlier activity", "2024-04-01T00:00:00.000Z", time],
  ["a later activity", later, later],
])("a new last message updates the activity of its room: %s", (_, lastActivity, expected) => {
  db.save("Room", { ...room, lastActivity, lastMessage: message })
  expect(db.getById("Room", "room")?.lastActivity).toEqual(new Date(expected))
})

test("a topic without activity uses the time of its creation", () => {
  db.save("Topic", [topic, { ...topic, id: "active", lastActivity: later }])
  expect(db.getById("Topic", "topic")).toMatchObject({
    lastActivity: new Date(time),
    synced: new Date(0),
  })
  expect(db.getById("Topic", "active")?.lastActivity).toEqual(new Date(later))
})

// The order is alias, contact's name, own name, empty string. An empty alias counts as set, so it
// hides the name "ann"; a check for truthiness would break this case.
test.each([
  ["alias", { nameAlias: "Boss", name: "ann", contact: { id: "1", name: "Ann B." } }, "Boss"],
  ["empty alias", { nameAlias: "", name: "ann" }, ""],
  ["contact", { name: "ann", contact: { id: "1", name: "Ann B." } }, "Ann B."],
  ["contact without a name", { name: "ann", contact: { id: "1" } }, "ann"],
  ["nothing", {}, ""],
])("the visible name of a user: %s", (_, values, expected) => {
  db.save("User", { ...user, ...values })
  const stored = db.getById("User", "ann")!
  expect(stored.visibleAs).toBe(expected)
  // Taken before the deletion and compared after it, so the copy must not read from the stored
  // record any more.
  const copy = stored.toFullJSON()
  db.delete("User", "ann")
  expect(copy).toMatchObject({ id: "ann", type: "USER", visibleAs: expected })
})

// Unlike an empty alias, an empty picture counts as none and gives undefined.
test.each([
  ["contact's", { avatar: "own", contact: { id: "1", avatar: "contact" } }, "contact"],
  ["own", { avatar: "own", contact: { id: "1" } }, "own"],
  ["none", { avatar: "" }, undefined],
])("the visible picture of a user: %s", (_, values, expected) => {
  db.save("User", { ...user, ...values })
  expect(db.getById("User", "ann")?.visibleAvatarAs).toBe(expected)
})

test("an invalid record only leaves a trace in the log, and the others are stored", () => {
  const log = vi.spyOn(console, "error").mockReturnValue()
  // Records are stored under their own ids, not under the keys of this object: the entry d ends up
  // as "topic". Neither b nor c is stored, yet only one error is logged.
  db.saveAll("Topic", { a: { ...topic, id: "a" }, b: { id: "b", name: "part" }, c: null, d: topic })
  expect(db.getCollection("Topic").map(({ id }) => id)).toEqual(["a", "topic"])
  expect(log).toHaveBeenCalledExactlyOnceWith(
    "Failed to store a record of the table Topic:",
    expect.any(TypeError),
  )
})

test("saves wait for the open transaction and ignore a closed database", async () => {
  // The fake clock has to be in place before the saves are postponed, otherwise advancing it would
  // not run them.
  vi.useFakeTimers()
  db.write(() => {
    db.safeSave("Topic", topic)
    db.safeBulkSave(() => {
      throw new Error("reaches nobody")
    })
  })
  expect(db.getCollection("Topic")).toHaveLength(0)
  // Runs both postponed saves. The error thrown in the second must neither surface here nor undo
  // the topic of the first.
  vi.advanceTimersByTime(50)
  vi.useRealTimers()
  expect(db.getCollection("Topic")).toHaveLength(1)

  db.write(() => db.safeSave("Topic", { ...topic, id: "late" }))
  await db.close()
  db.safeSave("Topic", topic)
  expect(db.connected).toBe(false)
  expect(db.getById("Topic", "topic")).toBeUndefined()
  // Waits in real time until the save postponed before closing is due, so that an error it causes
  // on the closed database appears within this test.
  await new Promise((resolve) => setTimeout(resolve, 60))
})

test("a condition can refuse a save", () => {
  db.save("Message", { ...message, state: "REMOVED" })
  const refuse = () => {
    throw new Error("removed")
  }
  // The state is already FAILED when the callback throws. The error has to undo that write and
  // still reach the caller, so REMOVED is read afterwards.
  expect(() =>
    db.safeSaveWithConditions("Message", { id: "message", state: "FAILED" }, (save) => {
      save()
      refuse()
    }),
  ).toThrow("removed")
  expect(db.getById("Message", "message")?.state).toBe("REMOVED")
  db.safeSaveWithConditions("Message", { id: "message", state: "FAILED" }, (save) => save())
  expect(db.getById("Message", "message")?.state).toBe("FAILED")
})

// Matches ignore case, also for "Ä", and may begin inside a name, as in "Joanna". Quotes,
// wildcards and backslashes are ordinary characters: "*" finds only "2*3", not every name.
test.each([
  ["anna", ["Anna", "ANNA", "Joanna"]],
  ["ÄNN", ["Änne"]],
  ['a"b', ['a"b']],
  ['" OR name != "', []],
  ["*", ["2*3"]],
  ["?", ["who?"]],
  ["\\", ["back\\slash"]],
])("a search for %s", (searchValue, expected) => {
  const names = ["Anna", "ANNA", "Joanna", "Änne", 'a"b', "2*3", "who?", "back\\slash"]
  const users = names.map((name, index) => ({ ...user, id: String(index), name }))
  // The ids follow the order of the names, which makes the sorted result predictable. The blocked
  // Anna matches by name, so she shows whether the additional condition applies to matches in
  // every searched field.
  db.saveAll("User", [...users, { ...user, id: "blocked", name: "Anna", state: "BLOCKED" }])
  const found = db.fullTextSearch({
    collection: "User",
    fieldNames: ["name", "contact.name"],
    searchValue,
    additionalQuery: 'AND state != "BLOCKED" SORT(id ASC)',
  })
  expect(found.map(({ name }) => name)).toEqual(expected)
})

test("deleting a room deletes its records, but only files in the cache", async () => {
  const [cached, foreign] = [`${mediaDirectory}/1_a.jpg`, "/cache/2_b.jpg"]
  // Only the first path is a file inside the media directory. The last one starts with that
  // directory but climbs out of it, so comparing prefixes is not enough.
  const paths = [
    cached,
    foreign,
    mediaDirectory,
    `${mediaDirectory}/`,
    `${mediaDirectory}/../2_b.jpg`,
  ]
  for (const path of [cached, noteOf(cached), foreign]) await writeFile(path, new Blob(["x"]))
  db.save("Room", [room, { ...room, id: "other" }])
  db.save("Topic", topic)
  db.save("Message", [message, { ...message, id: "2", roomId: "other" }])
  db.save("Reaction", { id: "u|x", roomId: "room", messageUUID: "u", content: "x" })
  db.save("MessageStatistic", { uuid: "u", roomId: "room" })
  db.save("FeedPost", { id: "message", uuid: "u", roomId: "room", synced: time })
  db.saveAll(
    "Attachment",
    paths.map((path, index) => ({ url: `https://x/${index}`, roomId: "room", path })),
  )
  // No attachment refers to this file. It would vanish if the paths naming the directory itself
  // were deleted.
  await writeFile(`${mediaDirectory}/3_c.jpg`, new Blob(["x"]))

  await db.removeRoom("room")
  const left = (
    ["Room", "Topic", "Reaction", "MessageStatistic", "FeedPost", "Attachment"] as const
  ).flatMap((table) => db.getCollection(table).map((record) => record.toJSON().id))
  expect(left).toEqual(["other"])
  expect(db.getCollection("Message").map(({ id }) => id)).toEqual(["2"])
  const files = [cached, noteOf(cached), foreign, `${mediaDirectory}/3_c.jpg`]
  expect(await Promise.all(files.map(fileExists))).toEqual([false, false, true, true])
  await deleteFile(foreign)
})

test("records are still there after a restart, and deleted when the user logs out", async () => {
  db.save("Topic", topic)
  await db.close()
  db = await DatabaseClient.open({ userId, key })
  expect(db.getById("Topic", "topic")?.name).toBe("news")
  await db.destroy()
  expect(await isDatabaseStored(userId)).toBe(false)
})

test("an unreadable database is kept until the user logs out", async () => {
  db.save("Topic", topic)
  // The first instance is still open, and a database can't be opened twice at once. The loop below
  // closes db before each opening for the same reason.
  await expect(DatabaseClient.open({ userId, key })).rejects.toMatchObject({ code: "busy" })
  await db.close()
  const noKey = undefined as never as Uint8Array
  await expect(DatabaseClient.open({ userId, key: noKey })).rejects.toThrow("key is required")
  db = await DatabaseClient.open({ userId, key })
  expect(db.getCollection("Topic")).toHaveLength(1)
  await db.close()

  const otherKey = new Uint8Array(64)
  const unreadable = DatabaseClient.open({ userId, key: otherKey })
  await expect(unreadable).rejects.toMatchObject({ code: "undecryptable" })
  // Starts an empty database for the same user and keeps the unreadable one beside it.
  db = await DatabaseClient.open({ userId, key: otherKey, setAsideUnreadable: true })
  expect(db.getCollection("Topic")).toHaveLength(0)
  db.save("Topic", { ...topic, name: "recent" })
  // Each key brings back its own database, first "news" and then "recent", so setting one aside
  // has to work in both directions.
  for (const [usedKey, name] of [
    [key, "news"],
    [otherKey, "recent"],
  ] as const) {
    await db.close()
    db = await DatabaseClient.open({ userId, key: usedKey })
    expect(db.getById("Topic", "topic")?.name).toBe(name)
  }
  // The database with "recent" is open and the one with "news" is set aside. Both must go, or the
  // first key would find "news" again.
  await db.destroy()
  db = await DatabaseClient.open({ userId, key })
  expect(db.getCollection("Topic")).toHaveLength(0)
})
