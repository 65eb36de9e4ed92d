import { noop } from "@/foundation"

/**
 * Runs actions in order. Requesting the action that is already last in the queue returns its
 * promise.
 */
export class Turns {
  private last?: { name: string; done: Promise<void> }

  take(name: string, action: () => Promise<void>): Promise<void> {
    if (this.last?.name === name) return this.last.done
    const before = this.last?.done.catch(noop) ?? Promise.resolve()
    const turn = { name, done: before.then(action) }
    this.last = turn
    const forget = () => {
      if (this.last === turn) this.last = undefined
    }
    turn.done.then(forget, forget)
    return turn.done
  }
}
