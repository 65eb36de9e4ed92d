import { noop } from "@/foundation"

/**
 * Runs actions in order. Requesting the action that is already last in the queue returns its
 * promise.
 */
export class ActionQueue {
  private last?: { name: string; done: Promise<void> }

  run(name: string, action: () => Promise<void>): Promise<void> {
    if (this.last?.name === name) return this.last.done
    // The caller of the previous action handles its failure.
    const previous = this.last?.done.catch(noop) ?? Promise.resolve()
    const entry = { name, done: previous.then(action) }
    this.last = entry
    const forget = () => {
      if (this.last === entry) this.last = undefined
    }
    entry.done.then(forget, forget)
    return entry.done
  }
}
