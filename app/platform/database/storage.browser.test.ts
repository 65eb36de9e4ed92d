/*
 * Checks in a browser what remains of a database after it was closed, killed, damaged, taken over,
 * migrated, copied or compacted. Most tests take the same path: they open a database under a
 * random name, commit, disturb something, and compare what another opening finds. The random names
 * keep the tests from seeing each other's data. A database that a page still holds is busy, so
 * tests close it before they open it again, unless they are about taking it over.
 */
import { describe, expect, test, vi } from "vitest"
import { connectionTo, resultOf } from "@/platform/storage"
import { dropConnectionAt } from "@/testing/dropConnection"
import { isDatabaseStored } from "@/testing/isDatabaseStored"
import { BlockStore } from "./blockStore"
import { deleteDatabase } from "./deleteDatabase"
import { boolean, date, integer, link, text } from "./properties"
import { recordClass } from "./recordClass"
import { Note, openNotes, openOtherPage, wait } from "./testNotes"
import type { DatabaseOptions, MigrationView, ObjectDatabase, StorageFailure } from "./types"

const newName = () => crypto.randomUUID()

const save = (database: ObjectDatabase, ...ids: string[]) =>
  database.write(() => {
    for (const id of ids) database.save(Note, { id, body: `body of ${id}` })
  })

const idsIn = (database: ObjectDatabase) => database.all(Note).map(({ id }) => id)

/** Flips a bit of a stored value. */
const damage = (store: "blocks" | "headers", key: IDBValidKey) =>
  connectionTo("databases", ["headers", "blocks"])("readwrite", async (stores) => {
    const value = await resultOf(stores[store].get(key))
    // A header has its encrypted bytes in `check`, a block has them directly. The XOR changes the
    // lowest bit of the fourth byte.
    new Uint8Array((value.check ?? value).data)[3]! ^= 1
    stores[store].put(value, key)
  })

test("texts and their order stay the same after reopening", async () => {
  const name = newName()
  // The last texts are ones that plain UTF-8 conversion would alter: `TextDecoder` drops a leading
  // byte order mark by default, and `TextEncoder` replaces half of a surrogate pair.
  const texts = [
    "",
    "short 👋",
    "long ".repeat(50),
    "\ufeffдлинный ".repeat(50),
    "длинный ".repeat(50),
    `${"x".repeat(99)}\ud83d`,
  ]
  const database = await openNotes(name)
  database.write(() => {
    for (const [index, body] of texts.entries()) database.save(Note, { id: `${index}`, body })
  })
  await database.flush()
  // These commits follow a finished write, so reopening has to combine both: "x" is gone, record 0
  // keeps its place with a null body, and "y" comes last.
  save(database, "x", "y")
  database.write(() => database.delete(database.get(Note, "x")!))
  database.write(() => database.save(Note, { id: "0", body: null }))
  await database.close()

  const again = await openNotes(name)
  expect(again.all(Note).map(({ body }) => body)).toEqual([null, ...texts.slice(1), "body of y"])
  await again.close()
})

test("a killed page leaves only whole commits, and loses at most the latest ones", async () => {
  // The milliseconds for which the page goes on committing, so that it is killed at different
  // stages of its writes.
  for (const lifetime of [1, 8, 40]) {
    const name = newName()
    const page = await openOtherPage()
    const database = await page.openNotes(name)
    const commit = (index: number) => {
      database.write(() => {
        // Some commits are large enough for several blocks.
        const count = index % 20 === 3 ? 2500 : 2
        for (let part = 0; part < count; part++) {
          // The body holds the size of the whole commit, so that a commit stored in part can be
          // recognized later.
          database.save(page.Note, { id: `${index}-${part}`, body: `${count}` })
        }
      })
    }
    const store = new BlockStore(name)
    // Opening has already stored a block, so the test waits for the number of blocks to change,
    // not for the first one.
    const { length } = await store.numbers()
    commit(0)
    // It is stored soon, without `flush`.
    await vi.waitFor(async () => expect(await store.numbers()).not.toHaveLength(length))
    const start = performance.now()
    for (let index = 1; performance.now() - start < lifetime; index++) {
      commit(index)
      // Gives the writes a chance to run between the commits.
      await wait(0)
    }
    page.kill()

    // The killed page never closed its database, so this opening asks to take it over.
    const again = await openNotes(name, { takeOver: true })
    const found = new Map<number, Note[]>()
    for (const note of again.all(Note)) {
      const index = Number(note.id.split("-")[0])
      found.set(index, [...(found.get(index) ?? []), note])
    }
    for (const [index, notes] of found) {
      // Commit 3, for example, must be found with all of its 2500 notes or not at all.
      expect(notes.length).toBe(Number(notes[0]!.body))
      // Only the latest commits may be missing. If commit 5 is there, commit 4 must be there too.
      if (index) expect(found.has(index - 1)).toBe(true)
    }
    expect(found.has(0)).toBe(true)
    await again.close()
  }
})

describe("opening", () => {
  test("with a wrong key fails and leaves everything for the right one", async () => {
    const name = newName()
    const database = await openNotes(name)
    save(database, "a")
    await database.close()
    const wrong = openNotes(name, { key: new Uint8Array(64).fill(2) })
    await expect(wrong).rejects.toMatchObject({ code: "undecryptable" })
    const again = await openNotes(name)
    expect(idsIn(again)).toEqual(["a"])
    await again.close()
  })

  test("a damaged block loses only its own records", async () => {
    const name = newName()
    const database = await openNotes(name)
    for (const id of ["a", "b", "c"]) {
      save(database, id)
      // Flushing after each commit gives each record its own block. After the claim in block 1,
      // "a", "b" and "c" are in blocks 2, 3 and 4, so damaging block 3 hits "b".
      await database.flush()
    }
    await database.close()
    // The first block is the claim made when the database was opened.
    await damage("blocks", [name, 3])
    // With the right key, a damaged header must not prevent opening either.
    await damage("headers", name)
    const again = await openNotes(name)
    expect(idsIn(again)).toEqual(["a", "c"])
    await again.close()
  })

  test("refuses a database of a later version", async () => {
    const name = newName()
    await (await openNotes(name, { version: 3 })).close()
    await expect(openNotes(name, { version: 2 })).rejects.toMatchObject({ code: "newer" })
  })
})

describe("a second page", () => {
  test("finds the database busy, can take it over, and misses nothing", async () => {
    const name = newName()
    const failures: (StorageFailure | undefined)[] = []
    const first = await openNotes(name, { onStorageFailure: (failure) => failures.push(failure) })
    const page = await openOtherPage()
    await expect(page.openNotes(name)).rejects.toMatchObject({ code: "busy" })
    // This commit isn't flushed, so the takeover has to wait until the first page has stored it.
    save(first, "a")
    const taken = await page.openNotes(name, { takeOver: true })
    expect(taken.get(page.Note, "a")?.body).toBe("body of a")
    expect(first.isClosed).toBe(true)
    expect(failures).toMatchObject([{ code: "lost" }])
    page.kill()
  })

  test("takes over a database that is just being opened", async () => {
    const name = newName()
    // Replaces only the first claim. While it is pending, a release request arrives as if from
    // another page, and the opening has to give way. Later claims run normally, so the last
    // opening succeeds.
    const claim = vi.spyOn(BlockStore.prototype, "claim").mockImplementationOnce(async () => {
      // A channel doesn't receive its own messages, so the request needs a separate object.
      const other = new BroadcastChannel(`database ${name}`)
      other.postMessage("release")
      await wait(50)
      other.close()
      return []
    })
    await expect(openNotes(name)).rejects.toMatchObject({ code: "busy" })
    expect(claim).toHaveBeenCalledOnce()
    await (await openNotes(name)).close()
  })

  test("takes over the database of a page that doesn't respond", async () => {
    const name = newName()
    // The lock is held until the promise settles, which never happens here. The request rejects if
    // the lock is stolen, hence the `catch`.
    navigator.locks.request(`database ${name}`, () => new Promise(() => {})).catch(() => {})
    // The signal has already been aborted, so the test needn't sit through the real waiting time.
    vi.spyOn(AbortSignal, "timeout").mockReturnValueOnce(AbortSignal.abort())
    await (await openNotes(name, { takeOver: true })).close()
  })

  test("prevents a page that was suspended meanwhile from writing", async () => {
    const name = newName()
    const header = { version: 1, check: { iv: new Uint8Array(12), data: new ArrayBuffer(0) } }
    // The claims take blocks 1 and 2. The first store still expects 2 to be free, so its write
    // collides with the existing number and fails as a whole. The second store goes on with 3.
    const [asleep, awake] = [new BlockStore(name), new BlockStore(name)]
    await asleep.claim(header)
    await awake.claim(header)
    const changes = { blocks: [header.check], obsolete: [] }
    await expect(asleep.write(changes)).rejects.toMatchObject({ name: "ConstraintError" })
    await awake.write(changes)
    expect(await awake.numbers()).toEqual([1, 2, 3])
  })
})

test("a full disk is reported, doesn't prevent reading, and loses nothing once there is space", async () => {
  const name = newName()
  const failures: (string | undefined)[] = []
  const database = await openNotes(name, {
    onStorageFailure: (failure) => failures.push(failure?.code),
  })
  save(database, "a")
  await database.flush()

  // The browser's real limit can't be set for a single test, because it is checked only twice a
  // minute.
  const full = vi.spyOn(IDBObjectStore.prototype, "add").mockImplementation(() => {
    throw new DOMException("No room", "QuotaExceededError")
  })
  save(database, "b")
  await expect(database.flush()).rejects.toThrow()
  save(database, "c")
  await expect(database.flush()).rejects.toThrow()
  expect(idsIn(database)).toEqual(["a", "b", "c"])
  full.mockRestore()
  // The failed commits are still pending, so the next write stores "b" and "c" together with "d".
  save(database, "d")
  await database.close()
  // Two writes failed, but a failure with the same code is reported only once. The undefined tells
  // that writing works again.
  expect(failures).toEqual(["full", undefined])

  full.mockImplementation(() => {
    throw new DOMException("No room", "QuotaExceededError")
  })
  const again = await openNotes(name)
  expect(idsIn(again)).toEqual(["a", "b", "c", "d"])
  full.mockRestore()
  save(again, "e")
  await again.close()
  expect(failures).toEqual(["full", undefined])
})

describe("when the browser drops the connection", () => {
  test.each(["a write", "the claim", "the loading"])(
    "nothing is lost during %s",
    async (moment) => {
      const name = newName()
      const database = await openNotes(name)
      save(database, "a")
      await database.flush()
      // Both a commit and a claim add a block, so the moment depends on where this is called: here
      // just before a commit, below just before an opening.
      if (moment === "a write") dropConnectionAt("add")
      save(database, "b")
      await database.flush()
      save(database, "c")
      await database.close()

      if (moment === "the claim") dropConnectionAt("add")
      if (moment === "the loading") dropConnectionAt("getAll")
      const again = await openNotes(name)
      expect(idsIn(again)).toEqual(["a", "b", "c"])
      // Saving "a" again updates the existing record, so only "d" is new in the final order. It
      // also shows that writing works after the lost connection.
      save(again, "a", "d")
      await again.close()
      const last = await openNotes(name)
      expect(idsIn(last)).toEqual(["a", "b", "c", "d"])
      await last.close()
    },
  )
})

describe("an older version", () => {
  class Person extends recordClass("Person", "id", {
    id: text(),
    age: integer(),
    city: text({ default: "Rome" }),
    isKnown: boolean({ optional: true }),
    friend: link<Person>("Person"),
  }) {}
  // Shares its stored name with `Person`, but has another order of columns, another type of
  // `city`, and `years` in place of `age`. Values that were matched by position alone would end up
  // in the wrong columns.
  class OldPerson extends recordClass("Person", "id", {
    city: date(),
    id: text(),
    friend: link<OldPerson>("Person"),
    years: text(),
  }) {}

  const openOld = (name: string) => openNotes(name, { classes: [Note, OldPerson], version: 4 })
  const openNew = (name: string, migrate?: DatabaseOptions["migrate"]) =>
    openNotes(name, { classes: [Person], version: 6, ...(migrate && { migrate }) })

  const createOld = async () => {
    const name = newName()
    const old = await openOld(name)
    old.write(() => {
      // Bob is saved only as the friend of Ann. He is created before her, which is why he comes
      // first after the migration.
      const friend = { id: "bob", years: "40", city: new Date(0) }
      old.save(OldPerson, { id: "ann", years: "30", city: new Date(5), friend })
      old.save(Note, { id: "n" })
    })
    await old.close()
    return name
  }

  test("is migrated once", async () => {
    const name = await createOld()
    const migrate = vi.fn((old: MigrationView, current: ObjectDatabase) => {
      expect(old.version).toBe(4)
      // `Note` isn't among the new classes, but the migration can still read its old records.
      expect(old.all("Note")).toEqual([{ id: "n", body: null }])
      const people = current.all(Person).snapshot()
      for (const [index, { id, years, city, friend }] of old.all("Person").entries()) {
        // New or changed columns are empty: defaults only apply to new records.
        expect(people[index]).toMatchObject({ id, age: 0, city: "", isKnown: null })
        expect(city).toBeInstanceOf(Date)
        people[index]!.age = Number(years)
        // In the old view a link is the key of its target, while the new record returns the target
        // itself.
        if (friend) expect(people[index]!.friend!.id).toBe(friend)
      }
    })
    const database = await openNew(name, migrate)
    expect(database.all(Person).map(({ id, age }) => [id, age])).toEqual([
      ["bob", 40],
      ["ann", 30],
    ])
    await database.close()
    const again = await openNew(name, migrate)
    expect(again.get(Person, "ann")).toMatchObject({ age: 30, city: "" })
    // Both openings share this mock, so a second migration would be counted.
    expect(migrate).toHaveBeenCalledOnce()
    await again.close()
  })

  test("stays unchanged when the migration fails", async () => {
    const name = await createOld()
    const failing = openNew(name, (_, current) => {
      // Deletes everything before it fails, so that any change that got stored would show below.
      current.deleteAll()
      throw new Error("mistake")
    })
    await expect(failing).rejects.toMatchObject({ code: "unavailable" })
    // Opening with version 4 also proves that version 6 wasn't stored, because a later version
    // would be refused.
    const old = await openOld(name)
    expect(old.get(OldPerson, "ann")).toMatchObject({ years: "30", city: new Date(5) })
    await old.close()
  })
})

test("deleting takes the database from another page, and leaves nothing", async () => {
  const name = newName()
  const page = await openOtherPage()
  const database = await page.openNotes(name)
  database.write(() => database.save(page.Note, { id: "a" }))
  // The other page hasn't closed its database, so it has to let go before the deletion.
  await deleteDatabase(name)
  expect(database.isClosed).toBe(true)
  expect(await isDatabaseStored(name)).toBe(false)
  page.kill()
})

test("a copy opens with the same key", async () => {
  const [name, copy] = [newName(), newName()]
  const database = await openNotes(name)
  save(database, "a")
  // Copying flushes first, so "a" is included without a separate flush. "b" is committed
  // afterwards and must be missing in the copy.
  await database.copyTo(copy)
  save(database, "b")
  await database.close()
  const copied = await openNotes(copy)
  expect(idsIn(copied)).toEqual(["a"])
  await copied.close()
})

test("the small blocks of single commits are joined from time to time", async () => {
  const name = newName()
  const store = new BlockStore(name)
  const database = await openNotes(name)
  // Each round flushes, so without joining there would be at least 350 blocks for only 30 records.
  for (let index = 0; index < 350; index++) {
    database.write(() => database.save(Note, { id: `${index % 30}`, body: `${index}` }))
    await database.flush()
  }
  expect((await store.numbers()).length).toBeLessThan(200)
  // Older blocks may still contain earlier states of this record, which must not bring it back.
  database.write(() => database.delete(database.get(Note, "7")!))
  const expected = database.all(Note).map((note) => note.toJSON())
  await database.close()

  // Most of the records are outdated now, so the next session writes all of them again.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] })
  // Compaction waits for a timer that is set while opening, so the timers have to be faked before
  // that. Running them starts the compaction at once, and the flush below waits for its write.
  const again = await openNotes(name)
  vi.runAllTimers()
  vi.useRealTimers()
  await again.flush()
  await again.close()
  expect((await store.numbers()).length).toBeLessThan(5)
  const last = await openNotes(name)
  expect(last.all(Note).map((note) => note.toJSON())).toEqual(expected)
  await last.close()
})
