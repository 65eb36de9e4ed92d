/*
 * Keeps messages in maps and persists them as encrypted blocks in IndexedDB. `add` updates the
 * maps at once and calls the topic's listener, while `store` writes separately, so a message that
 * is only added is gone after reopening. `load` rebuilds the maps from the blocks. The queries
 * `newest` and `search` read only memory.
 */
import type { createCommunity, MessageValues } from "./data"

type Community = ReturnType<typeof createCommunity>
/**
 * Dates are milliseconds here, so that sorting compares plain numbers.
 */
type Message = Omit<MessageValues, "created" | "modified"> & { created: number; modified: number }
type Block = { iv: Uint8Array<ArrayBuffer>; data: ArrayBuffer }

/**
 * The reference for the database: a store written by hand for exactly the queries of this
 * benchmark. It has arrays and maps, but no query language, links, migrations or rollback.
 */
export class BareStore {
  readonly messages = new Map<string, Message>()
  readonly users = new Map<string, Community["users"][number]>()
  readonly rooms = new Map<string, Community["rooms"][number]>()
  /** Oldest first. */
  readonly byTopic = new Map<string, Message[]>()
  readonly unread = new Map<string, number>()
  /**
   * One listener per topic id: setting another one replaces it.
   */
  readonly listeners = new Map<string, () => void>()

  private constructor(
    readonly storage: IDBDatabase,
    readonly key: CryptoKey,
  ) {}

  static async open(name: string): Promise<BareStore> {
    const bytes = new Uint8Array(32)
    const key = await crypto.subtle.importKey("raw", bytes, "AES-GCM", false, [
      "encrypt",
      "decrypt",
    ])
    const request = indexedDB.open(name, 1)
    // Runs when the database doesn't exist yet. The automatic keys grow with each block, and
    // `load` relies on that order.
    request.onupgradeneeded = () => {
      request.result.createObjectStore("blocks", { autoIncrement: true })
    }
    return new BareStore(await result(request), key)
  }

  add(values: MessageValues): Message {
    const { created, modified, ...rest } = values
    const message = { ...rest, created: Date.parse(created), modified: Date.parse(modified) }
    this.index(message)
    return message
  }

  /**
   * Expects each id once: a repeated id would replace the map entry, but be added to the topic and
   * the unread count again.
   */
  index(message: Message): void {
    const { id, roomId, topicId, read } = message
    this.messages.set(id, message)
    const topic = this.byTopic.get(topicId)
    if (!topic) this.byTopic.set(topicId, [message])
    else if (topic.at(-1)!.created <= message.created) topic.push(message)
    else {
      // The last message is newer, so with valid dates a place is found. Among the times 1, 3 and
      // 5, a message of 3 goes to index 2, after its equal.
      const place = topic.findIndex(({ created }) => created > message.created)
      topic.splice(place, 0, message)
    }
    if (!read) this.unread.set(roomId, (this.unread.get(roomId) ?? 0) + 1)
    // Comes last, so that the listener finds the message in all maps.
    this.listeners.get(topicId)?.()
  }

  async store(messages: Message[]): Promise<void> {
    const blocks: Block[] = []
    // Each block holds up to 500 messages: 1200 messages make blocks of 500, 500 and 200.
    for (let start = 0; start < messages.length; start += 500) {
      const text = new TextEncoder().encode(JSON.stringify(messages.slice(start, start + 500)))
      // AES-GCM needs a new `iv` for each encryption with the same key. It is stored with the
      // data, because decryption needs it again.
      const iv = crypto.getRandomValues(new Uint8Array(12))
      const data = await crypto.subtle.encrypt({ name: "AES-GCM", iv }, this.key, text)
      blocks.push({ iv, data })
    }
    // Opened after all encryption, because an IndexedDB transaction finishes by itself when it has
    // no requests, and wouldn't outlast the `await`s above.
    const transaction = this.storage.transaction("blocks", "readwrite", { durability: "strict" })
    for (const block of blocks) transaction.objectStore("blocks").add(block)
    transaction.commit()
    await new Promise((resolve) => {
      transaction.oncomplete = resolve
    })
  }

  /** Loads the newest messages first, and calls `onFirst` when they can be read. */
  async load(onFirst: () => void): Promise<void> {
    const keys = await result(this.blocks.getAllKeys())
    for (let end = keys.length; end > 0; end -= 16) {
      // Takes up to 16 blocks from the end: 40 keys are read as the indexes 24 to 39, 8 to 23 and
      // 0 to 7.
      const range = IDBKeyRange.bound(keys[Math.max(0, end - 16)], keys[end - 1])
      const blocks: Block[] = await result(this.blocks.getAll(range))
      // Starts all decryptions of the batch together. The loop below awaits them one by one, the
      // last block first.
      const texts = blocks.map(({ iv, data }) =>
        crypto.subtle.decrypt({ name: "AES-GCM", iv }, this.key, data),
      )
      for (const text of texts.reverse()) {
        const messages: Message[] = JSON.parse(new TextDecoder().decode(await text))
        for (let index = messages.length - 1; index >= 0; index--) {
          const message = messages[index]!
          this.messages.set(message.id, message)
          const topic = this.byTopic.get(message.topicId)
          if (topic) topic.push(message)
          else this.byTopic.set(message.topicId, [message])
          if (message.read) continue
          this.unread.set(message.roomId, (this.unread.get(message.roomId) ?? 0) + 1)
        }
      }
      if (end === keys.length) onFirst()
    }
    // The messages were appended in reverse order of storage. `index` and `newest` need them
    // oldest first.
    for (const topic of this.byTopic.values()) topic.sort((a, b) => a.created - b.created)
  }

  newest(topicId: string, count: number): Message[] {
    const topic = this.byTopic.get(topicId) ?? []
    const found: Message[] = []
    // Walks back from the end and stops at `count`. Drafts and removed messages are skipped
    // without using up a place, and an unknown topic gives an empty list.
    for (let index = topic.length - 1; index >= 0 && found.length < count; index--) {
      const message = topic[index]!
      if (message.state !== "DRAFT" && message.state !== "REMOVED") found.push(message)
    }
    return found
  }

  search(word: string): Message[] {
    const found: Message[] = []
    // Has no `g` flag, with which `test` would remember its position from one message to the next.
    const expression = new RegExp(word, "i")
    for (const message of this.messages.values()) {
      if (expression.test(message._content)) found.push(message)
    }
    return found.sort((a, b) => b.created - a.created)
  }

  /**
   * Starts a new read-only transaction on each access, since an earlier one may have finished
   * during an `await`.
   */
  private get blocks(): IDBObjectStore {
    return this.storage.transaction("blocks").objectStore("blocks")
  }
}

const result = <T>(request: IDBRequest<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })
