import { report, reporting } from "@/platform/analytics"
/** `Events` maps the names of the events to the arguments of their listeners. */
export class EventEmitter<Events extends Record<string, unknown[]>> {
  private readonly subscriptions = new Map<keyof Events, Set<Listener<never>>>()

  addListener<Name extends keyof Events>(
    name: Name,
    listener: (...args: Events[Name]) => unknown,
  ): Subscription {
    const ofName = this.subscriptions.get(name) ?? new Set()
    this.subscriptions.set(name, ofName)
    // A new function for each subscription, so that the same listener can subscribe twice and
    // remove one.
    const subscribed: Listener<never> = (...args) => listener(...args)
    ofName.add(subscribed)
    return { remove: () => void ofName.delete(subscribed) }
  }

  removeAllListeners(name: keyof Events): void {
    this.subscriptions.get(name)?.clear()
  }

  /** An error in one listener is reported, so that it doesn't stop the others. */
  emit<Name extends keyof Events>(name: Name, ...args: Events[Name]): void {
    this.call(name, args)
  }

  /** Like `emit`, and resolves once the promises that the listeners returned are settled. */
  async emitAndWait<Name extends keyof Events>(name: Name, ...args: Events[Name]): Promise<void> {
    const wait = async (result: unknown) => result
    const work = this.call(name, args)
    await Promise.all(work.map((result) => wait(result).catch(reporting("react to an event"))))
  }

  /** Returns what the listeners return. */
  private call<Name extends keyof Events>(name: Name, args: Events[Name]): unknown[] {
    const ofName = this.subscriptions.get(name)
    const results: unknown[] = []
    for (const listener of [...(ofName ?? [])]) {
      // An earlier listener may have removed this one.
      if (!ofName?.has(listener)) continue
      try {
        results.push(listener(...(args as never)))
      } catch (error) {
        report(error, "react to an event")
      }
    }
    return results
  }
}

export type Subscription = { remove: () => void }

type Listener<Args extends unknown[]> = (...args: Args) => unknown
