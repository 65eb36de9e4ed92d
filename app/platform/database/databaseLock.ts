/** How long another tab has to store its last commits before it loses the database. */
const TIME_TO_RELEASE = 5000

/** Keeps a stored database to one tab, and lets another one ask for it. */
export class DatabaseLock {
  /** Called when another tab wants the database, or has taken it from a tab that did not answer. */
  onLost: (() => void) | undefined

  private constructor(
    readonly channel: BroadcastChannel,
    readonly end: () => void,
  ) {
    channel.onmessage = () => this.onLost?.()
  }

  /** Undefined when another tab holds the database and is not asked for it. */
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

  static hold(name: string, end: () => void): DatabaseLock {
    return new DatabaseLock(new BroadcastChannel(nameOf(name)), end)
  }

  release(): void {
    this.onLost = undefined
    this.channel.close()
    this.end()
  }
}

const request = (name: string, options: LockOptions): Promise<DatabaseLock | undefined> =>
  new Promise((resolve, reject) => {
    let held: DatabaseLock | undefined
    const hold = (lock: Lock | null) => {
      if (!lock) return resolve(undefined)
      return new Promise<void>((end) => {
        held = DatabaseLock.hold(name, end)
        resolve(held)
      })
    }
    navigator.locks.request(nameOf(name), options, hold).catch((error) => {
      held?.onLost?.()
      reject(error)
    })
  })

const nameOf = (name: string) => `database ${name}`
