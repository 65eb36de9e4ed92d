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
  url: string
  focused: boolean
  visibilityState: DocumentVisibilityState
  focus: () => Promise<unknown>
  postMessage: (message: unknown) => void
}

/** Pages of the service, such as its terms. They have the same host, but don't run the client. */
export const SERVICE_PAGES = [/^\/(api|card-provider|control|files|pages)\//, /^\/licences\.txt$/]

/** The windows and tabs in which the client runs. */
export const findClientWindows = async ({ clients }: WorkerScope): Promise<OpenWindow[]> => {
  const windows = await clients.matchAll({ type: "window", includeUncontrolled: true })
  return windows.filter(
    ({ url }) => !SERVICE_PAGES.some((page) => page.test(new URL(url).pathname)),
  )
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
