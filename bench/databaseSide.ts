/*
 * Runs the benchmark's steps against the object database, with the same generated data and result
 * names as the handwritten store. `fill` and `read` open the shared `database`, which the other
 * steps use. `listen` must come before `save`, which measures how long the listeners take to hear
 * of a new message.
 */
import { groupBy } from "@/foundation/utilities/groupBy"
import { type ObjectDatabase, openDatabase, type Results } from "@/platform/database"
import { createCommunity, createMessage } from "./data"
import { Message, Room, User } from "./records"
import { median, NEWEST, SAVES, SEARCHED, timeOf, use } from "./timing"

/** The filter of a topic's message list. */
const LISTED =
  'state != "DRAFT" AND state != "REMOVED" AND state != "MOVED" AND type != "APPOINTMENT_REMINDER" AND type != "MESSAGE_MOVED"'
/**
 * Only these three types count as unread.
 */
const UNREAD =
  '(type == "TEXT" OR type == "ATTACHMENT" OR type == "AUDIO") AND read == false AND state != "DRAFT" AND state != "REMOVED"'

let database: ObjectDatabase
/** The time at which a listener was last called. */
let lastCall = 0

const open = async () => {
  database = await openDatabase({
    name: "bench",
    key: new Uint8Array(64),
    classes: [Message, Room, User],
    version: 1,
  })
}

const listOf = (topicId: string) =>
  database.all(Message).filtered(`topicId == $0 AND ${LISTED} SORT(created DESC)`, topicId)

const newestOf = (list: Results<Message>) => use(list.snapshot().slice(0, NEWEST).length)

const unreadOf = (roomId: string) =>
  database.all(Message).filtered(`roomId == $0 AND ${UNREAD}`, roomId)

const search = (word: string) => {
  // Searches for the word as given and with a capital first letter, such as "city" and "City". The
  // word must not be empty, or `toUpperCase` would be called on undefined.
  const capital = word[0]!.toUpperCase() + word.slice(1)
  const contains = `(_content LIKE[c] "*${word}*" OR _content LIKE[c] "*${capital}*")`
  use(database.all(Message).filtered(`${contains} AND ${LISTED} SORT(created DESC)`).length)
}

export const databaseSide = {
  /** Saves the messages room by room, in the order in which the service sends the history. */
  async fill(count: number) {
    const { users, rooms, messages } = createCommunity(count)
    const histories = groupBy(messages, ({ roomId }) => roomId).values()
    await open()
    // The data is generated and the database opened before the clock starts.
    const start = performance.now()
    database.write(() => {
      for (const user of users) database.save(User, user)
      for (const room of rooms) database.save(Room, room)
    })
    for (const history of histories) {
      database.write(() => {
        for (const message of history) database.save(Message, message)
      })
    }
    // Part of the measured time, as the other side also waits for its writes.
    await database.flush()
    return { fill: performance.now() - start }
  },

  async read() {
    const start = performance.now()
    await open()
    // Needs a filled database, since it takes the first topic of the first room.
    newestOf(listOf(database.all(Room)[0]!.topics[0]!))
    const time = performance.now() - start
    // No separate step loads the rest here, so both fields have the same time.
    return { openFirst: time, openAll: time }
  },

  async ask() {
    const rooms = database.all(Room).snapshot()
    const lists = () => {
      for (const { topics } of rooms) newestOf(listOf(topics[0]!))
    }
    // The same queries run twice, to tell the first run from a repeated one. Both times are
    // averages per room.
    const newestCold = timeOf(lists) / rooms.length
    const newest = timeOf(lists) / rooms.length
    const results: Results<Message>[] = []
    const unreadCold = timeOf(() => {
      // All results are created before any length is read. The second measurement reads the same
      // objects again, without building the queries anew.
      for (const { id } of rooms) results.push(unreadOf(id))
      for (const { length } of results) use(length)
    })
    const unreadAll = timeOf(() => {
      for (const { length } of results) use(length)
    })
    const searches = SEARCHED.map((word) => timeOf(() => search(word)))
    return { newest, newestCold, unreadAll, unreadCold, search: median(searches) }
  },

  async listen() {
    // Two lists for each of 250 rooms make up to 500 listeners, the same limit as on the other
    // side.
    for (const { id, topics } of database.all(Room).snapshot().slice(0, 250)) {
      for (const results of [listOf(topics[0]!), unreadOf(id)]) {
        results.addListener((changed) => {
          newestOf(changed)
          lastCall = performance.now()
        })
      }
    }
  },

  async save() {
    const waits: number[] = []
    for (const { id, topics } of database.all(Room).snapshot().slice(0, SAVES)) {
      // An unread text in the room's first topic matches both lists that `listen` observes for
      // this room.
      const values = createMessage({ roomId: id, topicId: topics[0]! })
      const start = performance.now()
      database.write(() => database.save(Message, values))
      // `lastCall` is read right after the write, so this counts on the listeners being called
      // before `write` returns. The flush below isn't included.
      waits.push(lastCall - start)
      await database.flush()
    }
    return { save: median(waits) }
  },
}
