/*
 * Checks what `Notificator` passes to the platform and what it remembers between calls. The
 * platform's module is mocked, and a map takes the place of `Storage`, so no notification is
 * really shown or saved. Each test starts with an empty map and fresh mocks.
 */
import { beforeEach, expect, test, vi } from "vitest"
import { ANDROID_CHANNEL_TYPES, APPSTATE_TYPE, Storage } from "@/foundation"
import * as platform from "@/platform/notifications"
import { describeNotification, Notificator } from "./Notificator"

// Vitest moves this call above the imports, so the channels that `Notificator` creates while it
// loads also go to the mock.
vi.mock("@/platform/notifications")

const stored = new Map<string, string>()
beforeEach(() => {
  stored.clear()
  // Must come before the implementations below, because it would discard them.
  vi.resetAllMocks()
  vi.spyOn(Storage, "getItem").mockImplementation(async (key) => stored.get(key))
  vi.spyOn(Storage, "setItem").mockImplementation(async (key, value) => void stored.set(key, value))
  // Showing fails by default, which lets the test of `create` prove that the error is caught and
  // the badge still counts the notification.
  vi.mocked(platform.displayNotification).mockRejectedValue(new Error("not allowed"))
  vi.mocked(platform.scheduleNotification).mockResolvedValue()
  vi.mocked(platform.addToBadge).mockResolvedValue()
})

const request = { title: "Runners", body: "ºº42$Annaºº: hi" }

test("a notification shows names instead of tokens, and has its channel and buttons", () => {
  const { reaction, message } = ANDROID_CHANNEL_TYPES
  const actions = [
    { id: "open", title: "Open" },
    { id: "mute", title: "Mute", appState: APPSTATE_TYPE.background },
  ]
  const [first, second] = [describeNotification(request), describeNotification(request)]
  expect(first).toMatchObject({ body: "@Anna: hi", channelId: "fcm_default_channel" })
  // Without an id in the request, each description gets a newly generated one.
  expect(first.notificationId).not.toBe(second.notificationId)
  expect(describeNotification({ ...request, channel: message, actions })).toMatchObject({
    channelId: "fcm_message_channel",
    actions: [
      { id: "open", isForeground: true },
      { id: "mute", isForeground: false },
    ],
  })
  const { channelId } = describeNotification({ ...request, channel: reaction })
  expect(channelId).toBe("fcm_reaction_channel")
})

test("a notification is shown now or later, and always counted in the badge", async () => {
  await Notificator.create(request)
  const fireDate = new Date(2030, 1)
  await Notificator.create({ ...request, fireDate })
  expect(platform.displayNotification).toHaveBeenCalledOnce()
  const [, time] = vi.mocked(platform.scheduleNotification).mock.calls[0]!
  expect(time).toBe(fireDate.getTime())
  expect(platform.addToBadge).toHaveBeenCalledTimes(2)
})

test("the notification that opened the client is returned once, and never if it was removed", async () => {
  const opened = { notification: { notificationId: "1", data: { event: "MESSAGE_ADDED" } } }
  vi.mocked(platform.takeInitialNotification).mockResolvedValue(opened)
  expect(await Notificator.getInitial()).toBe(opened)
  // The platform still reports the same notification here. It is held back because the first call
  // has stored its id "1".
  expect(await Notificator.getInitial()).toBeUndefined()

  await Notificator.removeNotification("2")
  expect(platform.removeNotification).toHaveBeenCalledWith("2")
  // Changes the object that the mock returns, so the platform now reports the notification "2" as
  // the opened one. `removeNotification` has already stored that id, so it counts as handled.
  opened.notification.notificationId = "2"
  expect(await Notificator.getInitial()).toBeUndefined()
})
