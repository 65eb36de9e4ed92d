/** How long another page may take to store its last commits before it loses the database. */
const TIME_TO_RELEASE = 5000

/** Lets only one page use a stored database, and lets other pages request it. */
export class DatabaseLock {
  /**
   * Resolves when another page requests the database, or has taken it because this page didn't
   * respond.
   */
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

  /** Returns `undefined` when another page holds the database, unless `takeOver` is set. */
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
        // Either the request has failed, or the lock was acquired and then stolen. The call for the
        // other case has no effect.
        reject(error)
        steal()
      })
    })
  })

const nameOf = (name: string) => `database ${name}`
