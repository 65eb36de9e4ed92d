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

  test("a stored record changes only where the values say so", () => {
    save({ id: 1, title: "one", created: new Date(5), tags: ["a", null], price: 1.5 })
    save({ id: 1, created: "1970-01-01T00:00:00.006Z", price: null, title: undefined, room: null })
    expect(note()).toMatchObject({ title: "one", room: "lobby", price: null, tags: ["a", null] })
    expect(note().created.getTime()).toBe(6)
  })

  test("plain objects in links are saved too, also when they lead back", () => {
    const ann: Record<string, unknown> = { id: "ann", name: "Ann" }
    ann.friend = { id: "bob", friend: ann }
    save({ id: 1, title: "one", author: ann, readers: [ann, { id: "cid" }] })
    expect(note().author?.friend?.friend).toBe(database.get(Person, "ann"))
    expect(note().readers.map(({ id }) => id)).toEqual(["ann", "cid"])
    expect(JSON.parse(JSON.stringify(note())).author).toEqual({
      id: "ann",
      name: "Ann",
      friend: { id: "bob", name: null, friend: { id: "ann" } },
    })
  })

  test("an object that a link leads back to is the record itself", () => {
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
    ["a date is none", { id: 2, title: "two", created: "soon" }],
    ["a number is none", { id: 2, title: "two", price: Number.NaN }],
    ["a list holds something else", { id: 2, title: "two", tags: [2] }],
  ])("raises and stores nothing when %s", (_, values) => {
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

test("a deleted record is invalid, keeps its last state and leaves all links", () => {
  save({ id: 1, title: "one", author: { id: "ann", name: "Ann" }, readers: [{ id: "ann" }] })
  const ann = database.get(Person, "ann")!
  database.write(() => database.delete(ann))
  expect(ann.isValid()).toBe(false)
  expect(ann.name).toBe("Ann")
  database.write(() => database.save(Person, { id: "ann" }))
  expect(note()).toMatchObject({ author: null, readers: [] })
})

test("a loop over a live result runs over what it held at the beginning", () => {
  database.write(() => {
    for (let id = 1; id <= 5; id++) database.save(Note, { id, title: "t" })
    const unread = database.all(Note).filtered("isRead == false")
    for (const one of unread) one.isRead = true
    expect(unread.length).toBe(0)
    database.delete(database.all(Note))
  })
  expect(database.all(Note).length).toBe(0)
})

test("least and greatest values leave out nothing but nulls", () => {
  const notes = database.all(Note)
  expect(notes.min("created")).toBeUndefined()
  save({ id: 1, title: "one", price: 0, created: new Date(7) })
  save({ id: 2, title: "two", created: new Date(3) })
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
  save({ id: 2, title: "two", room: "other" })
  expect(notes.snapshot()).toBe(before)
  save({ id: 1, title: "changed" })
  expect(notes.snapshot()).not.toBe(before)
})

describe("listeners", () => {
  test("of a record hear what changed, also in a linked record, and of its deletion", () => {
    save({ id: 1, title: "one", author: { id: "ann" } })
    const heard: RecordChange[] = []
    note().addListener((_, change) => heard.push(change))
    save({ id: 1, title: "changed", isRead: true })
    save({ id: 1, title: "changed" })
    database.write(() => database.save(Person, { id: "ann", name: "Ann" }))
    database.write(() => database.delete(note()))
    expect(heard).toMatchObject([
      { deleted: false, changedProperties: ["title", "isRead"] },
      { deleted: false, changedProperties: ["author"] },
      { deleted: true },
    ])
  })

  test("are told the commits in order, each with the members that it left", () => {
    const heard: string[] = []
    const listen = (name: string, act?: () => void) =>
      database.all(Note).addListener((notes, { insertions }) => {
        heard.push(
          `${name} ${insertions.map((position) => notes[position]!.id)} of ${notes.length}`,
        )
        act?.()
      })
    listen("first", () => {
      if (database.all(Note).length < 3) {
        const id = database.all(Note).length + 1
        save({ id, title: "more" })
        expect(database.all(Note).length).toBe(id)
      }
    })
    listen("second")
    save({ id: 1, title: "one" })
    expect(heard).toEqual([
      "first 1 of 1",
      "second 1 of 1",
      "first 2 of 2",
      "second 2 of 2",
      "first 3 of 3",
      "second 3 of 3",
    ])
  })

  test("removed by an earlier one are not called, and one that raises stops nobody", () => {
    const reportError = vi.fn()
    vi.stubGlobal("reportError", reportError)
    const [removed, last] = [vi.fn(), vi.fn()]
    // Equal queries are one; each result still has its own listeners.
    const notes = database.all(Note).filtered("isRead == false")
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

  test("hear nothing of a write that was undone", () => {
    save({ id: 1, title: "one", author: { id: "ann" } })
    const listener = vi.fn()
    database.all(Note).addListener(listener)
    const failing = () =>
      database.write(() => {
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

test("a closed database holds nothing", async () => {
  save({ id: 1, title: "one" })
  const [stored, notes] = [note(), database.all(Note)]
  await database.close()
  expect([stored.isValid(), notes.isValid(), notes.length]).toEqual([false, false, 0])
  expect(database.get(Note, 1)).toBeUndefined()
  expect(() => save({ id: 2, title: "two" })).toThrow()
})
