/** How long another page has to store its last commits before it loses the database. */
const TIME_TO_RELEASE = 5000

/** Keeps a stored database to one page, and lets another one ask for it. */
export class DatabaseLock {
  /** Resolves when another page wants the database, or took it from this one for its silence. */
  readonly whenWanted: Promise<void>
  readonly #channel: BroadcastChannel
  readonly #end: () => void

  constructor(name: string, end: () => void, whenStolen: Promise<void>) {
    this.#end = end
    this.#channel = new BroadcastChannel(nameOf(name))
    const whenAsked = new Promise<void>((resolve) => {
      this.#channel.onmessage = () => resolve()
    })
    this.whenWanted = Promise.race([whenAsked, whenStolen])
  }

  /** Undefined when another page holds the database and is not asked for it. */
  static async acquire(name: string, takeOver = false): Promise<DatabaseLock | undefined> {
    const lock = await request(name, { ifAvailable: true })
    if (lock || !takeOver) return lock
    const channel = new BroadcastChannel(nameOf(name))
    channel.postMessage("release")
    try {
      return await request(name, { signal: AbortSignal.timeout(TIME_TO_RELEASE) })
    } catch {
      return await request(name, { steal: true })
    } finally {
      channel.close()
    }
  }

  release(): void {
    this.#channel.close()
    this.#end()
  }
}

const request = (name: string, options: LockOptions): Promise<DatabaseLock | undefined> =>
  new Promise((resolve, reject) => {
    const whenStolen = new Promise<void>((steal) => {
      const hold = (lock: Lock | null) => {
        if (!lock) return resolve(undefined)
        return new Promise<void>((end) => resolve(new DatabaseLock(name, end, whenStolen)))
      }
      navigator.locks.request(nameOf(name), options, hold).catch((error) => {
        // Of the two, the one that was waited for has an effect.
        reject(error)
        steal()
      })
    })
  })

const nameOf = (name: string) => `database ${name}`
