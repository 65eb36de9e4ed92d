/** `Events` maps the names of the events to the arguments of their listeners. */
export class EventEmitter<Events extends Record<string, unknown[]>> {
  private readonly subscriptions = new Map<keyof Events, Set<Listener<never>>>()

  addListener<Name extends keyof Events>(
    name: Name,
    listener: (...args: Events[Name]) => void,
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

  /** An error in one listener is reported later, so that it doesn't stop the others. */
  emit<Name extends keyof Events>(name: Name, ...args: Events[Name]): void {
    const ofName = this.subscriptions.get(name)
    for (const listener of [...(ofName ?? [])]) {
      if (!ofName?.has(listener)) continue
      try {
        listener(...(args as never))
      } catch (error) {
        queueMicrotask(() => {
          throw error
        })
      }
    }
  }
}

export type Subscription = { remove: () => void }

type Listener<Args extends unknown[]> = (...args: Args) => void
