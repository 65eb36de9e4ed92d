/*
 * Runs the benchmark's steps against the handwritten store and returns their times under names
 * that the database side uses too. The steps share `store`: `fill` writes to it, `read` replaces
 * it with one loaded from disk, and `ask` queries what is in memory. `save` needs the listeners
 * from `listen`, which must therefore run after the last `read` or `fill`.
 */
import { groupBy } from "@/foundation/utilities/groupBy"
import { BareStore } from "./bareStore"
import { createCommunity, createMessage } from "./data"
import { median, NEWEST, SAVES, SEARCHED, timeOf, use } from "./timing"

let store: BareStore
/** The time at which a listener was last called. */
let lastCall = 0

const newestOf = (topicId: string) => use(store.newest(topicId, NEWEST).length)

export const bareSide = {
  async fill(count: number) {
    const { users, rooms, messages } = createCommunity(count)
    const histories = [...groupBy(messages, ({ roomId }) => roomId).values()]
    store = await BareStore.open("bare")
    const start = performance.now()
    for (const user of users) store.users.set(user.id, { ...user })
    for (const room of rooms) store.rooms.set(room.id, { ...room })
    // `add` indexes each message in memory, then a single `store` call writes them all. Users and
    // rooms stay in memory only.
    await store.store(histories.flatMap((history) => history.map((message) => store.add(message))))
    return { fill: performance.now() - start }
  },

  async read() {
    const start = performance.now()
    let openFirst = 0
    store = await BareStore.open("bare")
    await store.load(() => {
      // `load` fills the map from the end of the storage, so its first entry is the message that
      // was stored last.
      const [newest] = store.messages.values()
      newestOf(newest!.topicId)
      openFirst = performance.now() - start
    })
    return { openFirst, openAll: performance.now() - start }
  },

  async ask() {
    const newest = timeOf(() => {
      for (const topicId of store.byTopic.keys()) newestOf(topicId)
    })
    const unreadAll = timeOf(() => {
      for (const count of store.unread.values()) use(count)
    })
    const searches = SEARCHED.map((word) => timeOf(() => use(store.search(word).length)))
    // `newest` is the average per topic, `unreadAll` the total for all rooms and `search` the
    // median per word.
    return { newest: newest / store.byTopic.size, unreadAll, search: median(searches) }
  },

  async listen() {
    for (const topicId of [...store.byTopic.keys()].slice(0, 500)) {
      store.listeners.set(topicId, () => {
        newestOf(topicId)
        lastCall = performance.now()
      })
    }
  },

  async save() {
    const waits: number[] = []
    for (const topicId of [...store.listeners.keys()].slice(0, SAVES)) {
      const values = createMessage({ roomId: "room", topicId })
      const start = performance.now()
      const message = store.add(values)
      // `add` calls the listener before it returns, so the wait covers indexing and the listener's
      // query, but not the encryption and writing below.
      waits.push(lastCall - start)
      await store.store([message])
    }
    return { save: median(waits) }
  },
}
