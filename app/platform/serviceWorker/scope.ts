/**
 * The part of a service worker's global scope that the client uses. The DOM types only cover pages.
 */
export type WorkerScope = {
  registration: ServiceWorkerRegistration
  clients: {
    matchAll: (filter: { type: "window"; includeUncontrolled: boolean }) => Promise<OpenWindow[]>
    openWindow: (address: string) => Promise<unknown>
    claim: () => Promise<void>
  }
  skipWaiting: () => Promise<void>
  addEventListener: <Name extends keyof WorkerEvents>(
    name: Name,
    listener: (event: WorkerEvents[Name]) => void,
  ) => void
}

export type OpenWindow = {
  focused: boolean
  visibilityState: DocumentVisibilityState
  focus: () => Promise<unknown>
  postMessage: (message: unknown) => void
}

/** An event that keeps the worker running until the work is done. */
export type Lasting = { waitUntil: (work: Promise<unknown>) => void }

type WorkerEvents = {
  install: Lasting
  activate: Lasting
  fetch: Lasting & { request: Request }
  notificationclick: Lasting & { notification: Notification; action: string }
  push: Lasting & { data: { json: () => unknown } | null }
  pushsubscriptionchange: Lasting
}
