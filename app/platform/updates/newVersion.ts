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

let state: UpdateState = "none"
const changes = new EventEmitter<{ change: [UpdateState] }>()

const setState = (next: UpdateState) => {
  if (next === state) return
  state = next
  changes.emit("change", state)
}

const workers = globalThis.navigator?.serviceWorker

const follow = async (workers: ServiceWorkerContainer) => {
  // The very first service worker contains the version that the page is already running.
  let isFirst = !(await workers.getRegistration())?.active
  workers.addEventListener("controllerchange", () => {
    if (!isFirst) setState("ready")
    isFirst = false
  })
  const registration = await workers.ready
  registration.addEventListener("updatefound", () => {
    const worker = registration.installing
    if (state === "none") setState("fetching")
    worker?.addEventListener("statechange", () => {
      if (worker.state === "redundant" && state === "fetching") setState("none")
    })
  })
}
// Private windows of some browsers refuse access to service workers.
if (workers) follow(workers).catch(() => {})
