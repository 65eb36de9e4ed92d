/*
 * Tests notifications in a browser, with a registered service worker that shows them and a second,
 * simulated one that handles the events. `startWorker` attaches `serveNotifications` to a plain
 * event target, and `page` builds the windows it finds, whose messages arrive at this page's own
 * listener. Both sides share the stored badge ids, opened notification and schedule, so the hooks
 * empty the first two before each test and close what is shown afterwards. The tests run in order
 * on one registration, and some spies stay in place for later ones.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest"
import { cdp } from "vitest/browser"
import { serveNotifications } from "../serviceWorker/notifications"
import type { OpenWindow, WorkerScope } from "../serviceWorker/scope"
import {
  addToBadge,
  clearBadge,
  createChannel,
  displayNotification,
  endPushMessages,
  forgetNotifications,
  hasNotificationPermission,
  type LocalNotification,
  onNotificationOpened,
  onNotificationReceived,
  removeDeliveredNotifications,
  removeNotification,
  requestPushToken,
  scheduleNotification,
  takeInitialNotification,
} from "."

/**
 * No test creates the channel "message", so its importance is unknown and the notification isn't
 * silent.
 */
const hello: LocalNotification = {
  notificationId: "1",
  title: "Runners",
  subtitle: "General",
  body: "Anna: hi",
  data: { event: "MESSAGE_ADDED" },
  channelId: "message",
}
let registration: ServiceWorkerRegistration
const setAppBadge = vi.fn()
const shown = () => registration.getNotifications()

beforeAll(async () => {
  // `change` in the badge code calls this method only if it exists. The mock makes it exist and
  // records each number.
  Object.assign(navigator, { setAppBadge })
  const browser = cdp() as unknown as {
    send: (name: string, options?: object) => Promise<{ targetInfo: { browserContextId: string } }>
  }
  const { browserContextId } = (await browser.send("Target.getTargetInfo")).targetInfo
  // Don't use `Browser.grantPermissions`: it revokes all other permissions, such as the microphone,
  // for all pages of this browser.
  await browser.send("Browser.setPermission", {
    permission: { name: "notifications" },
    setting: "granted",
    browserContextId,
  })
  registration = await navigator.serviceWorker.register(
    "/app/platform/notifications/testWorker.ts",
    {
      type: "module",
    },
  )
  // `register` can resolve while the worker is still installing, but `showNotification` needs an
  // active one.
  await vi.waitFor(() => expect(registration.active?.state).toBe("activated"))
  // By default a worker's scope is the folder of its script. For a page outside it,
  // `getRegistration` would find nothing and `ready` would never resolve.
  vi.spyOn(navigator.serviceWorker, "getRegistration").mockResolvedValue(registration)
  vi.spyOn(navigator.serviceWorker, "ready", "get").mockResolvedValue(registration)
})
beforeEach(async () => {
  // The counted ids and the opened notification are stored, so they would otherwise carry over
  // from the test before.
  await clearBadge()
  await takeInitialNotification()
})
afterEach(() => removeDeliveredNotifications())

test("a notification is shown, replaced and removed", async () => {
  expect(await hasNotificationPermission()).toBe(true)
  await createChannel({ id: "quiet", name: "Reaction", importance: "low" })
  await displayNotification(hello)
  await displayNotification({ ...hello, notificationId: "2", channelId: "quiet" })
  // It has the same id, and thus the same tag, as the first one and replaces it: three calls leave
  // two notifications.
  await displayNotification({ ...hello, title: "Walkers" })
  const delivered = await shown()
  // Low importance turns the sound of "2" into an empty string, which makes `silent` true.
  const known = delivered.map(({ tag, title, body, silent }) => [tag, title, body, silent])
  expect(known.sort()).toEqual([
    ["1", "Walkers", "General\nAnna: hi", false],
    ["2", "Runners", "General\nAnna: hi", true],
  ])
  await removeNotification("1")
  expect((await shown()).map(({ tag }) => tag)).toEqual(["2"])
})

test("a scheduled notification is shown once, unless it is removed before", async () => {
  // The browser loses a notification if `getNotifications` is called while it is being shown.
  const show = vi.spyOn(registration, "showNotification")
  // Waits for the given call and then for the promise it returned, so that the list is only read
  // once the notification is there.
  const untilShown = async (count: number) => {
    await vi.waitFor(() => expect(show).toHaveBeenCalledTimes(count))
    await show.mock.results[count - 1]!.value
  }
  await scheduleNotification(hello, Date.now() + 50)
  await scheduleNotification({ ...hello, notificationId: "2" }, Date.now() + 50)
  // 1e11 ms is about three years, more than `LONGEST_TIMER` (about 25 days), so `wait` has to set
  // its timer in stages.
  await scheduleNotification({ ...hello, notificationId: "3" }, Date.now() + 1e11)
  // The timer of "2" still runs out, but `showDue` then finds no entry in the store and shows
  // nothing.
  await removeNotification("2")
  await untilShown(1)

  // A page that is opened again resumes the schedule.
  await scheduleNotification({ ...hello, notificationId: "4" }, Date.now() + 100)
  // The next import gets a fresh copy of the modules, like a new page. Both copies can then have a
  // timer for "4", but only the one that takes it from the store shows it.
  vi.resetModules()
  await import(".")
  await untilShown(2)
  expect((await shown()).map(({ tag }) => tag).sort()).toEqual(["1", "4"])
  show.mockRestore()
})

test("the badge counts each notification once, and is known to later pages", async () => {
  // The ids 0 to 9 are each added twice at the same time. Without taking turns, updates would
  // overwrite each other and the count would stay below 10.
  await Promise.all(Array.from({ length: 20 }, (_, index) => addToBadge(`${index % 10}`)))
  expect(Math.max(...setAppBadge.mock.calls.flat())).toBe(10)
  await removeNotification("3")
  vi.resetModules()
  // Nine ids are left after the removal. The fresh copy reaches 10 only because it reads them from
  // the store.
  await (await import(".")).addToBadge("10")
  expect(setAppBadge).toHaveBeenLastCalledWith(10)
  await clearBadge()
  expect(setAppBadge).toHaveBeenLastCalledWith(0)
})

test("a push subscription for another key of the sender is replaced", async () => {
  let subscribedKey = "old"
  vi.spyOn(registration.pushManager, "subscribe").mockImplementation(async (options) => {
    // The error isn't named "AbortError", so `requestPushToken` ends the old subscription and
    // tries again. By then `subscribedKey` is empty, and the second attempt succeeds.
    if (subscribedKey && subscribedKey !== options?.applicationServerKey)
      throw new Error("Other key")
    subscribedKey = String(options?.applicationServerKey)
    return { endpoint: subscribedKey } as PushSubscription
  })
  const unsubscribe = async () => {
    subscribedKey = ""
    return true
  }
  vi.spyOn(registration.pushManager, "getSubscription").mockImplementation(async () =>
    subscribedKey ? ({ unsubscribe } as PushSubscription) : null,
  )
  expect(await requestPushToken("new")).toBe('{"endpoint":"new"}')
})

/** Starts a service worker with these open windows. `tell` sends it an event of the browser. */
const startWorker = (...windows: Partial<OpenWindow>[]) => {
  const openWindow = vi.fn()
  const target = new EventTarget()
  serveNotifications({
    registration,
    clients: { matchAll: async () => windows, openWindow },
    addEventListener: target.addEventListener.bind(target),
  } as unknown as WorkerScope)
  // Listeners run during the dispatch, so the promises they pass to `waitUntil` straight away are
  // collected before `Promise.all` reads the list. A failure in the worker's code thus fails the
  // test.
  const tell = async (name: string, details: object) => {
    const work: Promise<unknown>[] = []
    const waitUntil = (promise: Promise<unknown>) => work.push(promise)
    target.dispatchEvent(Object.assign(new Event(name), { waitUntil, ...details }))
    await Promise.all(work)
  }
  return { openWindow, tell }
}
const page = (visibilityState: DocumentVisibilityState, path = "/"): Partial<OpenWindow> => ({
  url: location.origin + path,
  visibilityState,
  focus: vi.fn(),
  // Delivers the message to the listener in `opened.ts`, as if the service worker had sent it.
  postMessage: (data) =>
    navigator.serviceWorker.dispatchEvent(new MessageEvent("message", { data })),
})

const openedHello = { notification: { notificationId: "1", data: hello.data } }

test("a tapped notification opens the client, which receives it once", async () => {
  await displayNotification(hello)
  const [notification] = await shown()
  // The only window is visible but shows a page under `/pages/`, which doesn't count as the
  // client, so a new window is expected.
  const { openWindow, tell } = startWorker(page("visible", "/pages/terms"))
  await tell("notificationclick", { notification, action: "" })
  expect(openWindow).toHaveBeenCalledWith("/")
  expect(await shown()).toEqual([])
  expect(await takeInitialNotification()).toEqual(openedHello)
  // The first call has emptied the store, so a page that is reloaded doesn't handle the same tap
  // again.
  expect(await takeInitialNotification()).toBeUndefined()
})

test("`forgetNotifications` removes shown, scheduled and opened notifications", async () => {
  await displayNotification(hello)
  await displayNotification({ ...hello, notificationId: "2" })
  await scheduleNotification({ ...hello, notificationId: "3" }, Date.now() + 100)
  const [notification] = await shown()
  await startWorker().tell("notificationclick", { notification, action: "" })
  await forgetNotifications()
  expect(await takeInitialNotification()).toBeUndefined()
  // The timer set for 100 ms isn't cancelled. Waiting past it shows that it finds nothing left to
  // show.
  await new Promise((resolve) => setTimeout(resolve, 200))
  expect(await shown()).toEqual([])
})

test("a session can end while the service worker is still being installed", async () => {
  const ready = vi.spyOn(navigator.serviceWorker, "ready", "get")
  // This promise never settles, so the test would hang if either function waited for `ready`
  // instead of using `findWorker`.
  ready.mockReturnValue(new Promise(() => {}))
  await forgetNotifications()
  await endPushMessages()
  // The spy is shared with the setup in `beforeAll`, so later tests need the resolved value back.
  ready.mockResolvedValue(registration)
})

test("an open client comes to the front, except for background actions", async () => {
  const actions = [{ id: "mute", title: "Mute", isForeground: false }]
  await displayNotification({ ...hello, actions })
  const [notification] = await shown()
  const window = page("hidden")
  const { openWindow, tell } = startWorker(window)
  const opened = vi.fn()
  const subscription = onNotificationOpened(opened)
  await tell("notificationclick", { notification, action: "mute" })
  // The page takes the opened notification from the store after the message has arrived, which
  // `tell` doesn't wait for.
  await vi.waitFor(() => expect(opened).toHaveBeenCalledWith({ ...openedHello, action: "mute" }))
  expect(window.focus).not.toHaveBeenCalled()

  await tell("notificationclick", { notification, action: "" })
  await vi.waitFor(() => expect(opened).toHaveBeenLastCalledWith(openedHello))
  expect(window.focus).toHaveBeenCalled()
  expect(openWindow).not.toHaveBeenCalled()

  // Without a listener, the opened notification is kept.
  subscription.remove()
  // With no listener left, the page ignores the message and leaves the notification in the store
  // for `takeInitialNotification`.
  await tell("notificationclick", { notification, action: "" })
  expect(await takeInitialNotification()).toEqual(openedHello)
})

test("a push message is shown, or passed to a visible client", async () => {
  const received = vi.fn()
  const subscription = onNotificationReceived(received)
  const data = { json: () => ({ title: "Runners", body: "hi" }) }
  // One window is hidden and the other isn't the client, so nobody would see the message unless it
  // is shown.
  await startWorker(page("hidden"), page("visible", "/pages/terms")).tell("push", { data })
  expect(await shown()).toMatchObject([{ title: "Runners", body: "hi" }])
  expect(setAppBadge).toHaveBeenLastCalledWith(1)
  await startWorker(page("visible")).tell("push", { data })
  // Still one: the second push went to `received` instead, which was called for that push alone.
  expect(await shown()).toHaveLength(1)
  expect(received.mock.calls).toMatchObject([[{ title: "Runners", body: "hi" }]])
  subscription.remove()

  const show = vi.spyOn(registration, "showNotification")
  vi.spyOn(navigator, "userAgent", "get").mockReturnValue("Version/17.4 Safari/605.1.15")
  await startWorker(page("visible")).tell("push", { data })
  expect(show, "Safari insists on it").toHaveBeenCalledOnce()
  // One more was shown, yet the list hasn't grown, so it has replaced the earlier one or was
  // closed again.
  expect(await shown()).toHaveLength(1)
})

test("an unreadable push message is shown, too", async () => {
  // Throws a `SyntaxError` when the worker reads the message, as a push with broken JSON does.
  // `requestPushToken` subscribes with `userVisibleOnly`, which promises a visible result for
  // every push.
  const json = () => JSON.parse("{")
  await startWorker(page("hidden")).tell("push", { data: { json } })
  expect(await shown()).toHaveLength(1)
})
