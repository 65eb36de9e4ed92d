import { EventEmitter, type Subscription } from "@/platform/events"

declare const __VERSION__: string

// The service worker fetches a new version of the client in the background and takes over at once.
// The open page keeps running the old one until it is loaded again.

export const runningVersion = __VERSION__

export type UpdateState = "none" | "fetching" | "ready"

export const getUpdateState = (): UpdateState => state

export const onUpdateStateChange = (listener: (state: UpdateState) => void): Subscription =>
  changes.addListener("change", listener)

/** Browsers only check by themselves when a page is opened, or once a day. */
export const lookForUpdate = async (): Promise<void> => {
  await (await workers?.getRegistration())?.update()
}

/** Reloads the client, which then runs the latest version that has been downloaded. */
export const restart = (): void => location.reload()

/**
 * Call this when a file of the running version can't be loaded: such files are deleted when a newer
 * version takes over. Returns false if a restart wouldn't help, or has just been tried.
 */
export const restartForMissingFile = (): boolean => {
  const isOutOfReach = !workers?.controller && !navigator.onLine
  const last = Number(sessionStorage.getItem(LAST_RESTART))
  if (isOutOfReach || Date.now() - last < BETWEEN_RESTARTS) return false
  sessionStorage.setItem(LAST_RESTART, String(Date.now()))
  restart()
  return true
}

const LAST_RESTART = "restartedForMissingFile"
const BETWEEN_RESTARTS = 10_000

let state: UpdateState = "none"
const changes = new EventEmitter<{ change: [UpdateState] }>()

const setState = (next: UpdateState) => {
  if (next === state) return
  state = next
  changes.emit("change", state)
}

const workers = globalThis.navigator?.serviceWorker

/** The very first service worker contains the version that the page is already running. */
if (workers?.controller) {
  workers.addEventListener("controllerchange", () => setState("ready"))
  workers.ready.then((registration) =>
    registration.addEventListener("updatefound", () => {
      const worker = registration.installing
      if (state === "none") setState("fetching")
      worker?.addEventListener("statechange", () => {
        if (worker.state === "redundant" && state === "fetching") setState("none")
      })
    }),
  )
}
