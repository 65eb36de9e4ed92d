/*
 * Checks live queries against a simple model while random commits change notes and people. Each
 * filter is paired with plain functions that compute the same answer from all notes. After every
 * commit, this answer must equal both the live results and a list that is kept up to date only by
 * the changes passed to a listener. Some commits throw on purpose and must leave the answers as
 * they were.
 */
import { expect, test } from "vitest"
import { Database } from "./database"
import { boolean, date, integer, link, links, text } from "./properties"
import { recordClass } from "./recordClass"
import type { CollectionChange, Results } from "./types"

/**
 * People link to people, so a note can depend on a record two links away: the filter on
 * `author.friend.name` has to notice when the friend is renamed.
 */
class Person extends recordClass("Person", "id", {
  id: text(),
  name: text({ optional: true, indexed: true }),
  friend: link<Person>("Person"),
}) {}

class Note extends recordClass("Note", "id", {
  id: text(),
  room: text({ indexed: true }),
  rank: integer({ optional: true }),
  created: date({ default: "1970-01-01T00:00:00.000Z" }),
  isRead: boolean({ default: false }),
  author: link<Person>("Person"),
  readers: links<Person>("Person"),
}) {}

const open = () => new Database([Note, Person])

/** The same queries as filters and as functions. */
const questions: {
  filter: string
  matches: (note: Note) => boolean
  sortBy?: (note: Note) => (string | number | null)[]
  limit?: number
}[] = [
  { filter: "", matches: () => true },
  { filter: 'room == "r1"', matches: ({ room }) => room === "r1" },
  {
    filter: 'room == "r1" AND isRead == false SORT(rank DESC)',
    matches: ({ room, isRead }) => room === "r1" && !isRead,
    // Ranks go from 0 to 8, so 1000 puts notes without a rank last in descending order. The
    // ascending question uses -1 to put them first.
    sortBy: ({ rank }) => [rank === null ? 1000 : -rank],
  },
  {
    filter: '(room == "r1" OR room == "r2") SORT(room ASC, rank ASC) LIMIT(3)',
    matches: ({ room }) => room === "r1" || room === "r2",
    sortBy: ({ room, rank }) => [room, rank ?? -1],
    limit: 3,
  },
  { filter: 'id == "n1" OR id == "n2"', matches: ({ id }) => id === "n1" || id === "n2" },
  { filter: "rank > 4 LIMIT(1)", matches: ({ rank }) => (rank ?? 0) > 4, limit: 1 },
  { filter: 'author.name == "ann"', matches: ({ author }) => author?.name === "ann" },
  {
    filter: 'author.friend.name != "bob" SORT(author.name ASC)',
    // A missing author or friend gives undefined, which differs from "bob", just as null does in
    // the filter.
    matches: ({ author }) => author?.friend?.name !== "bob",
    sortBy: ({ author }) => [author?.name ?? ""],
  },
  {
    filter: 'SUBQUERY(readers, $p, $p.name == "ann").@count > 0',
    matches: ({ readers }) => readers.some(({ name }) => name === "ann"),
  },
]

const answer = (
  database: Database,
  { filter, matches, sortBy, limit }: (typeof questions)[number],
) => {
  const sorted = [...database.all(Note)].filter(matches)
  // The sort below is stable, so reversing first decides the ties: in a descending order, notes of
  // equal rank appear in the reverse of their order in the database.
  if (filter.includes("DESC")) sorted.reverse()
  if (sortBy) sorted.sort((a, b) => compare(sortBy(a), sortBy(b)))
  return sorted.slice(0, limit)
}

const compare = (a: (string | number | null)[], b: (string | number | null)[]) => {
  // The first differing place decides: for ["r1", 3] and ["r1", 5] that is place 1, and 3 comes
  // first. Equal lists give -1 here and 0 as the result.
  const place = a.findIndex((value, index) => value !== b[index])
  return place < 0 ? 0 : a[place]! < b[place]! ? -1 : 1
}

test("live results equal a full evaluation after every one of many random commits", () => {
  const database = open()
  // The fixed seed repeats the same commits in every run, so a failure can be reproduced.
  const { pick, chance, below } = randomness(7)
  const observed = questions.map((question) => {
    const results = database.all(Note).filtered(question.filter)
    // The list can start empty because the listener is added before anything is saved.
    const state = { question, results, list: [] as string[], changes: 0 }
    results.addListener((changed, change) => {
      state.changes++
      state.list = replay(state.list, changed, change)
    })
    return state
  })

  const changeSomething = () => {
    // Of ten kinds, five save a note, two save a person, one sets a rank, one deletes a note and
    // one deletes a person. With only 30 note ids and 4 person ids, most steps soon meet existing
    // records.
    const kind = below(10)
    const person = { id: `p${below(4)}`, name: pick(["ann", "bob", null]) }
    const note = { id: `n${below(30)}` }
    if (kind < 5) {
      // Spreading `false` adds nothing, so some saves leave out these properties. The readers can
      // contain p1 twice, and a person saved along with the note can get a new name.
      database.save(Note, {
        ...note,
        room: pick(["r1", "r2", "r3"]),
        ...(chance(0.7) && { rank: pick([null, below(9)]), isRead: chance(0.5) }),
        ...(chance(0.5) && { author: pick([person, null]), readers: [person, { id: "p1" }] }),
      })
    } else if (kind < 7) {
      // This can be the person itself, which then links to itself.
      const friend = { id: `p${below(4)}` }
      database.save(Person, { ...person, ...(chance(0.5) && { friend }) })
    } else if (kind < 8) {
      const stored = database.get(Note, note.id)
      if (stored) stored.rank = below(9)
    } else {
      const gone = kind < 9 ? database.get(Note, note.id) : database.get(Person, person.id)
      if (gone) database.delete(gone)
    }
  }

  for (let commit = 0; commit < 1500; commit++) {
    // Taken before the write, as the records themselves change with it.
    const before = questions.map((question) => states(answer(database, question)))
    const fails = chance(0.1)
    const size = chance(0.05) ? 60 : 1 + below(4)
    const write = () =>
      database.write(() => {
        for (let step = 0; step < size; step++) changeSomething()
        // Queries include the changes of the running write.
        const { results, question } = pick(observed)
        // Reads in the middle of a write, when the results must already include its steps, even if
        // it is about to fail.
        expect(states(results)).toEqual(states(answer(database, question)))
        if (fails) throw new Error("undone")
      })
    const changesBefore = observed.map(({ changes }) => changes)
    if (fails) expect(write).toThrow("undone")
    else write()

    // The listener replaces `list` and `changes` on the state object, so they must be read after
    // the write.
    for (const [index, { question, results, list, changes }] of observed.entries()) {
      const now = states(answer(database, question))
      expect(states(results), question.filter).toEqual(now)
      expect(list, question.filter).toEqual([...results].map(({ id }) => id))
      const calls = changes - changesBefore[index]!
      expect(calls).toBeLessThanOrEqual(1)
      if (fails) expect(now).toEqual(before[index])
      // A visible difference requires exactly one call. A call without one is allowed, for example
      // when a touched note keeps its values.
      if (JSON.stringify(now) !== JSON.stringify(before[index])) expect(calls).toBe(1)
    }
  }
})

const states = (notes: Iterable<Note>) => [...notes].map((note) => note.toJSON())

/** Applies a change to a list, as the screens do. */
const replay = (list: string[], now: Results<Note>, change: CollectionChange): string[] => {
  const { deletions, insertions, oldModifications, newModifications } = change
  expect(oldModifications.length).toBe(newModifications.length)
  // Some lists ignore modifications, so these must not change the order.
  const modified = newModifications.map((position) => now[position]!.id)
  expect(modified).toEqual(oldModifications.map((position) => list[position]))
  // Deletions are positions in the old list and insertions positions in the new one, so deletions
  // go first and insertions must ascend. From [a, b, c] to [d, a, c], deleting 1 leaves [a, c],
  // and inserting at 0 gives [d, a, c].
  const next = list.filter((_, position) => !deletions.includes(position))
  for (const position of insertions) next.splice(position, 0, now[position]!.id)
  return next
}

const randomness = (seed: number) => {
  let state = seed
  const random = () => {
    // The seed must not be 0, or the state would stay 0. Products stay far below 2^53, so they are
    // exact. Seed 7 gives 337897 first, a fraction of about 0.00016.
    state = (state * 48271) % 2147483647
    return state / 2147483647
  }
  // The fraction is always below 1, so the result goes from 0 to `limit - 1`.
  const below = (limit: number) => Math.floor(random() * limit)
  return {
    below,
    chance: (probability: number) => random() < probability,
    pick: <T>(items: readonly T[]): T => items[below(items.length)]!,
  }
}
