import type { DatabaseClient } from "@/data/protocol"
import { sleep } from "@/foundation"

/**
 * Runs a synchronisation now, or once more after the one that is running, which may have been
 * answered before the latest change. Never run two with the same name at once: each would take what
 * the other stores for changes that are newer than its own answer (see `StoredBefore`).
 *
 * The requests are repeated until there is an answer, which may take minutes on a bad network. So the
 * next one doesn't wait longer than `LONGEST_WAIT`.
 */
export const oneAtATime = <Result>(
  db: DatabaseClient,
  name: string,
  run: () => Promise<Result>,
): Promise<Result> => {
  const ofAccount = runs.get(db) ?? new Map<string, Run>()
  runs.set(db, ofAccount)
  const known = ofAccount.get(name)
  if (known?.next) return known.next as Promise<Result>

  const start = (): Promise<Result> => {
    const now: Run = { running: run() }
    ofAccount.set(name, now)
    const end = () => {
      // The next one replaces it.
      if (ofAccount.get(name) === now && !now.next) ofAccount.delete(name)
    }
    now.running.then(end, end)
    return now.running as Promise<Result>
  }
  if (!known) return start()
  const next = Promise.race([known.running, sleep(LONGEST_WAIT)]).then(start, start)
  known.next = next
  return next
}

/** In ms. */
const LONGEST_WAIT = 10_000

type Run = {
  running: Promise<unknown>
  /** The one that follows. */
  next?: Promise<unknown>
}

const runs = new WeakMap<DatabaseClient, Map<string, Run>>()
