/*
 * Takes a stored database through one round: records are written, a sorted live result and its
 * listener follow them, and after closing and opening again with the same options the records are
 * still there.
 */
import { expect, test } from "vitest"
import { date, link, openDatabase, recordClass, text, textList } from "."

class Note extends recordClass("Note", "id", {
  id: text(),
  roomId: text({ indexed: true }),
  body: text({ optional: true }),
  created: date(),
  tags: textList(),
  author: link<Person>("Person"),
}) {
  get title() {
    return this.body ?? ""
  }
}
class Person extends recordClass("Person", "id", { id: text(), name: text({ optional: true }) }) {}

test("first", async () => {
  const options = {
    name: crypto.randomUUID(),
    key: new Uint8Array(64),
    classes: [Note, Person],
    version: 1,
  }
  const db = await openDatabase(options)
  const results = db.all(Note).filtered('roomId == "r" SORT(created DESC)')
  const heard: unknown[] = []
  results.addListener((_, change) => heard.push(change))
  db.write(() => {
    db.save(Note, { id: "1", roomId: "r", created: new Date(5), author: { id: "a", name: "Ann" } })
    db.save(Note, { id: "2", roomId: "r", created: "1970-01-01T00:00:01.000Z" })
    expect(results.length).toBe(2)
  })
  expect(results[0]?.id).toBe("2")
  expect(results[1]?.author?.name).toBe("Ann")
  expect(heard).toEqual([
    { insertions: [0, 1], deletions: [], newModifications: [], oldModifications: [] },
  ])
  db.write(() => {
    db.get(Person, "a")!.name = "Bea"
  })
  // Only Ann's name was written, but note 1 shows her through its link, so it is reported as
  // modified. It was created at 5 ms and note 2 at 1000 ms, which puts it at position 1 in
  // descending order.
  expect(heard[1]).toEqual({
    insertions: [],
    deletions: [],
    newModifications: [1],
    oldModifications: [1],
  })
  await db.close()
  const again = await openDatabase(options)
  expect(again.all(Note).map((n) => n.toJSON())).toMatchObject([
    { id: "1", author: { name: "Bea" } },
    { id: "2" },
  ])
  await again.close()
})
