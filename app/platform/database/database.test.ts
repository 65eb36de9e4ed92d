/*
 * Checks how records are saved, linked, queried, deleted and reported to listeners, on a
 * `Database` that has no commit log and so keeps its commits in memory. A new database is made
 * before each test, so no records carry over. `save` opens a write of its own and `note` reads the
 * stored record back; tests that need several changes in one commit, or an error inside a write,
 * call `database.write` themselves. Notes link to persons and persons to each other, which makes
 * chains and cycles possible.
 */
import { beforeEach, describe, expect, test, vi } from "vitest"
import { Database } from "./database"
import { boolean, date, double, integer, link, links, text, textList } from "./properties"
import { recordClass } from "./recordClass"
import type { RecordChange } from "./types"

class Person extends recordClass("Person", "id", {
  id: text(),
  name: text({ optional: true }),
  friend: link<Person>("Person"),
}) {}

class Note extends recordClass("Note", "id", {
  id: integer(),
  title: text(),
  room: text({ default: "lobby", indexed: true }),
  created: date({ default: "2020-01-01T00:00:00.000Z" }),
  price: double({ optional: true }),
  isRead: boolean({ default: false }),
  tags: textList({ nullElements: true }),
  author: link<Person>("Person"),
  readers: links<Person>("Person"),
}) {
  get label() {
    return `${this.id}: ${this.title}`
  }
}

let database: Database
beforeEach(() => {
  database = new Database([Note, Person])
})

const save = (values: object) => database.write(() => database.save(Note, values))
const note = (id = 1) => database.get(Note, id)!

describe("saving", () => {
  test("a new record takes its defaults, and undeclared keys are left out", () => {
    save({ id: 1, title: "one", nonsense: true })
    expect(note().toJSON()).toEqual({
      id: 1,
      title: "one",
      room: "lobby",
      created: new Date("2020-01-01"),
      price: null,
      isRead: false,
      tags: [],
      author: null,
      readers: [],
    })
    expect(note().label).toBe("1: one")
  })

  test("saving a stored record changes only the given properties", () => {
    save({ id: 1, title: "one", created: new Date(5), tags: ["a", null], price: 1.5 })
    // `title` and `room` are required, so empty values for them leave the stored ones in place.
    // `price` is optional, and null replaces its 1.5.
    save({ id: 1, created: "1970-01-01T00:00:00.006Z", price: null, title: undefined, room: null })
    expect(note()).toMatchObject({ title: "one", room: "lobby", price: null, tags: ["a", null] })
    expect(note().created.getTime()).toBe(6)
  })

  test("plain objects in links are saved too, even with cyclic links", () => {
    const ann: Record<string, unknown> = { id: "ann", name: "Ann" }
    // Ann links to Bob and Bob back to the same object, so saving has to end although the links
    // don't.
    ann.friend = { id: "bob", friend: ann }
    save({ id: 1, title: "one", author: ann, readers: [ann, { id: "cid" }] })
    expect(note().author?.friend?.friend).toBe(database.get(Person, "ann"))
    expect(note().readers.map(({ id }) => id)).toEqual(["ann", "cid"])
    // `JSON.stringify` would throw on a cycle, so Ann's second appearance, below Bob, is reduced
    // to her key.
    expect(JSON.parse(JSON.stringify(note())).author).toEqual({
      id: "ann",
      name: "Ann",
      friend: { id: "bob", name: null, friend: { id: "ann" } },
    })
  })

  test("a linked object with the key of the saved record is that record", () => {
    const friend = { id: "bob", friend: { id: "ann", name: "Ann" } }
    database.write(() => database.save(Person, { id: "ann", friend }))
    expect(database.all(Person).map(({ id, name }) => [id, name])).toEqual([
      ["ann", "Ann"],
      ["bob", null],
    ])
    expect(database.get(Person, "bob")?.friend).toBe(database.get(Person, "ann"))
  })

  test.each([
    ["a required property is missing", { id: 2 }],
    ["the key is missing", { title: "two" }],
    ["a value is of another kind", { id: 2, title: 2 }],
    ["a date is invalid", { id: 2, title: "two", created: "soon" }],
    ["a number is NaN", { id: 2, title: "two", price: Number.NaN }],
    ["a list contains a value of another kind", { id: 2, title: "two", tags: [2] }],
  ])("throws and stores nothing when %s", (_, values) => {
    // The error is caught inside the action, so the write isn't undone but goes on and commits
    // note 3. A failed `save` therefore has to leave nothing behind by itself.
    database.write(() => {
      expect(() => database.save(Note, values)).toThrow(TypeError)
      database.save(Note, { id: 3, title: "three" })
    })
    expect(database.all(Note).map(({ id }) => id)).toEqual([3])
  })
})

test("records change within a write only, and keep their keys", () => {
  save({ id: 1, title: "one" })
  expect(() => database.save(Note, { id: 2, title: "two" })).toThrow()
  expect(() => {
    note().title = "changed"
  }).toThrow()
  database.write(() => {
    expect(() => {
      note().id = 2
    }).toThrow()
    expect(() => database.write(() => {})).toThrow()
    note().title = "changed"
  })
  expect(note()).toMatchObject({ id: 1, title: "changed" })
})

test("a deleted record is invalid, keeps its last values and is removed from all links", () => {
  save({ id: 1, title: "one", author: { id: "ann", name: "Ann" }, readers: [{ id: "ann" }] })
  const ann = database.get(Person, "ann")!
  database.write(() => database.delete(ann))
  expect(ann.isValid()).toBe(false)
  expect(ann.name).toBe("Ann")
  // A new record takes over the key `ann`. If the deletion had left that key in the note's links,
  // they would now show the new person.
  database.write(() => database.save(Person, { id: "ann" }))
  expect(note()).toMatchObject({ author: null, readers: [] })
})

test("a loop over a live result isn't affected by writes in its body", () => {
  database.write(() => {
    for (let id = 1; id <= 5; id++) database.save(Note, { id, title: "t" })
    const unread = database.all(Note).filtered("isRead == false")
    // Each assignment takes the note out of `unread`, as `isRead` is no longer false. A loop over
    // the changing list would skip members, and some of the five would stay unread.
    for (const one of unread) one.isRead = true
    expect(unread.length).toBe(0)
    database.delete(database.all(Note))
  })
  expect(database.all(Note).length).toBe(0)
})

test("`min` and `max` ignore only nulls", () => {
  const notes = database.all(Note)
  expect(notes.min("created")).toBeUndefined()
  save({ id: 1, title: "one", price: 0, created: new Date(7) })
  save({ id: 2, title: "two", created: new Date(3) })
  // Note 2 has no price, so its null is skipped, while the 0 of note 1 counts as a value: both
  // results are 0, not `undefined`.
  expect([notes.min("price"), notes.max("price")]).toEqual([0, 0])
  expect([notes.min("created"), notes.max("created")]).toEqual([new Date(3), new Date(7)])
  database.write(() => notes.update("price", 4))
  expect(notes.map(({ price }) => price)).toEqual([4, 4])
})

test("a snapshot is frozen, and the same until the result changes", () => {
  save({ id: 1, title: "one" })
  const notes = database.all(Note).filtered('room == "lobby"')
  const before = notes.snapshot()
  expect(Object.isFrozen(before)).toBe(true)
  // Note 2 is in another room and doesn't match, so the same array is returned. Below, note 1
  // still matches, but its new title has to give a new array.
  save({ id: 2, title: "two", room: "other" })
  expect(notes.snapshot()).toBe(before)
  save({ id: 1, title: "changed" })
  expect(notes.snapshot()).not.toBe(before)
})

describe("listeners", () => {
  test("of a record are called when it or a linked record changes, and when it is deleted", () => {
    save({ id: 1, title: "one", author: { id: "ann" } })
    const calls: RecordChange[] = []
    note().addListener((_, change) => calls.push(change))
    save({ id: 1, title: "changed", isRead: true })
    // This changes nothing, so the four writes make only three calls. The next one changes Ann
    // alone and is reported as a change of the note's `author`.
    save({ id: 1, title: "changed" })
    database.write(() => database.save(Person, { id: "ann", name: "Ann" }))
    database.write(() => database.delete(note()))
    expect(calls).toMatchObject([
      { deleted: false, changedProperties: ["title", "isRead"] },
      { deleted: false, changedProperties: ["author"] },
      { deleted: true },
    ])
  })

  test("are called for each commit in order, with the members after that commit", () => {
    const calls: string[] = []
    const listen = (name: string, act?: () => void) =>
      database.all(Note).addListener((notes, { insertions }) => {
        calls.push(
          `${name} ${insertions.map((position) => notes[position]!.id)} of ${notes.length}`,
        )
        act?.()
      })
    listen("first", () => {
      // The first listener saves notes 2 and 3 while it is being called. Each commit takes effect
      // at once, but its calls wait behind those already queued: after note 1, `second` still gets
      // 1 of 1 although note 2 is stored. The chain ends once there are three notes.
      if (database.all(Note).length < 3) {
        const id = database.all(Note).length + 1
        save({ id, title: "more" })
        expect(database.all(Note).length).toBe(id)
      }
    })
    listen("second")
    save({ id: 1, title: "one" })
    expect(calls).toEqual([
      "first 1 of 1",
      "second 1 of 1",
      "first 2 of 2",
      "second 2 of 2",
      "first 3 of 3",
      "second 3 of 3",
    ])
  })

  test("removed by an earlier one are not called, and one that throws doesn't stop the others", () => {
    const reportError = vi.fn()
    vi.stubGlobal("reportError", reportError)
    const [removed, last] = [vi.fn(), vi.fn()]
    // Equal queries share one `LiveQuery`, but each result has its own listeners.
    const notes = database.all(Note).filtered("isRead == false")
    // The calls for a commit are queued for the listeners present at that time, so `removed`
    // already has one waiting when this listener removes it. It is skipped because the database
    // looks up the listener again just before the call.
    notes.addListener(() => {
      notes.removeListener(removed)
      throw new Error("mistake")
    })
    notes.addListener(removed)
    database.all(Note).filtered("isRead == false").addListener(last)
    save({ id: 1, title: "one" })
    expect(removed).not.toHaveBeenCalled()
    expect(last).toHaveBeenCalledOnce()
    expect(reportError).toHaveBeenCalledOnce()
    vi.unstubAllGlobals()
  })

  test("of many results with long filters are all called", () => {
    const listener = vi.fn()
    const ids = Array.from({ length: 2000 }, (_, id) => `id == ${id}`).join(" OR ")
    for (let price = 1; price <= 20; price++) {
      database.all(Note).filtered(`(${ids}) AND price < ${price}`).addListener(listener)
    }
    save({ id: 1, title: "one", price: 0 })
    expect(listener).toHaveBeenCalledTimes(20)
  })

  test("are not called for a write that was undone", () => {
    save({ id: 1, title: "one", author: { id: "ann" } })
    const listener = vi.fn()
    database.all(Note).addListener(listener)
    const failing = () =>
      database.write(() => {
        // Deleting Ann also clears the note's link, and the note is then replaced by another with
        // the same key. Undoing has to restore both records and the link between them, not just
        // remove the new note.
        database.delete(database.get(Person, "ann")!)
        database.delete(note())
        database.save(Note, { id: 1, title: "another" })
        expect(database.all(Note)[0]?.title).toBe("another")
        throw new Error("undone")
      })
    expect(failing).toThrow("undone")
    expect(listener).not.toHaveBeenCalled()
    expect(database.all(Note).map(({ title, author }) => [title, author?.id])).toEqual([
      ["one", "ann"],
    ])
  })
})

test("a closed database is empty", async () => {
  save({ id: 1, title: "one" })
  // Both are fetched before closing, because `get` returns `undefined` afterwards.
  const [stored, notes] = [note(), database.all(Note)]
  await database.close()
  expect([stored.isValid(), notes.isValid(), notes.length]).toEqual([false, false, 0])
  expect(database.get(Note, 1)).toBeUndefined()
  expect(() => save({ id: 2, title: "two" })).toThrow()
})
