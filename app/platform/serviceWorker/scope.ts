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

type Lasting = { waitUntil: (work: Promise<unknown>) => void }

type WorkerEvents = {
  activate: Lasting
  notificationclick: Lasting & { notification: Notification; action: string }
  push: Lasting & { data: { json: () => unknown } | null }
  pushsubscriptionchange: Lasting
}
