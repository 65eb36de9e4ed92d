/*
 * Follows a notification through three stages: `readNotification` turns its data into an event,
 * `openNotification` turns the event into a screen, and `followNotifications` decides when that
 * may happen. The first two get invented messages of room 7 and topic 8. The last runs with a
 * session from `meet`, where a spy on `Notificator.getInitial` supplies the tapped notification.
 */
import { createElement } from "react"
import { afterEach, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { Notificator } from "@/data/services"
import { meet } from "@/data/services/testSession"
import { Navigation } from "@/platform/navigation"
import { render } from "@/testing/render"
import { followNotifications } from "./followNotifications"
import { openNotification } from "./openNotification"
import { readNotification } from "./readNotification"

afterEach(() => void vi.restoreAllMocks())

/**
 * The ids of the room and topic are numbers on purpose: `roomId: 7` has to come out as "7",
 * because `openNotification` compares it strictly with the route's parameters.
 */
const message = { id: "9", uuid: "u-9", roomId: 7, topicId: 8, type: "TEXT" }
const frame = (data: object, event = "MESSAGE_ADDED") => ({ event, data })
const json = JSON.stringify(frame(message))

test.each([
  ["an event", frame(message)],
  ["JSON", json],
  ["a push message", { message: json }],
  ["a push message that is encoded twice", { message: JSON.stringify(json) }],
])("reads %s", (_, data) => {
  expect(readNotification(data)).toMatchObject({ event: "MESSAGE_ADDED", roomId: "7", uuid: "u-9" })
})

test.each([undefined, null, "Hello", { message: "Hello" }])("reads no event from %j", (data) => {
  expect(readNotification(data)).toBeUndefined()
})

const place = { roomId: "7", topicId: "8", messageUuid: "u-9" }

// Each row gives a name, the screen and parameters to start from, the notification, and the screen
// and parameters expected afterwards.
test.each([
  ["a message", "General", {}, frame(message), "RoomChat", place],
  [
    "one of the open topic",
    "RoomChat",
    { ...place, isSearching: true },
    frame(message),
    "RoomChat",
    { ...place, isSearching: true },
  ],
  [
    "one of another topic",
    "RoomChat",
    { roomId: "7", topicId: "1", isSearching: true },
    frame(message),
    "RoomChat",
    place,
  ],
  [
    "a comment",
    "General",
    {},
    frame({ ...message, isComment: true }),
    "RoomChat",
    { ...place, commentId: "9", backToTopic: true },
  ],
  [
    "a comment in the open room",
    "RoomChat",
    { roomId: "7" },
    frame({ ...message, isComment: true }),
    "RoomChatWithMessage",
    { ...place, commentId: "9" },
  ],
  [
    "an invitation",
    "General",
    {},
    frame({ id: "1", room: { id: 7 } }, "INVITATION_CREATED"),
    "RoomChat",
    { roomId: "7" },
  ],
  [
    "a reminder",
    "General",
    {},
    frame({ type: "APPOINTMENT_REMINDER", content: { appointmentId: 5 } }),
    "AppointmentCalendar",
    { appointmentId: "5" },
  ],
  ["a code", "General", {}, frame({ ...message, type: "VERIFICATION" }), "General", {}],
] as const)("opens %s", async (_, openRoute, openParameters, data, routeName, params) => {
  await Navigation.replace(openRoute as "RoomChat", openParameters as { roomId: string })
  await openNotification(readNotification(data)!)
  const route = await Navigation.getCurrentRoute()
  expect(route?.routeName).toBe(routeName)
  expect(route?.params).toMatchObject(params)
  // `toMatchObject` accepts additional parameters, so a search left over from topic 1 would go
  // unnoticed without this check.
  if (!("isSearching" in params)) expect(route?.params).not.toHaveProperty("isSearching")
})

test("a tapped notification opens once its room is stored or synchronised, unless the user begins something", async () => {
  const { his, roomId, topicId } = await meet()
  const open = (data: object) =>
    vi.spyOn(Notificator, "getInitial").mockResolvedValueOnce({
      notification: { notificationId: "1", data: frame({ ...message, ...data }) },
    })
  const shownRoom = async () => (await Navigation.getCurrentRoute())?.params?.roomId
  await Navigation.reset("AppLoading")
  const unfollow = followNotifications(his)
  his.synced = false

  // This room and topic are stored, so the notification opens although `synced` is false.
  open({ roomId, topicId })
  his.setAppReady(true)
  await expect.poll(shownRoom).toBe(roomId)

  const openLate = async (id: string) => {
    his.synced = false
    // The spy keeps counting from one opening to the next, so one more call than before shows that
    // this `setAppReady` has asked for the notification.
    const { length } = vi.mocked(Notificator.getInitial).mock.calls
    open({ roomId: id })
    his.setAppReady(true)
    await vi.waitFor(() => expect(Notificator.getInitial).toHaveBeenCalledTimes(length + 1))
    expect(await shownRoom()).not.toBe(id)
  }
  const sync = () => {
    his.synced = true
    his.emitter.emit("onSynced", true)
  }
  await Navigation.reset("General")
  render(createElement("input"))
  await openLate("interrupted")
  // A press in a field counts as beginning something, as the home screen is open. The waiting
  // notification is dropped before the synchronisation could open it.
  await page.getByRole("textbox").click()
  sync()
  await openLate("unknown")
  // A press on an empty place doesn't count, so the notification is still waiting when the
  // synchronisation comes.
  document.body.click()
  sync()
  await expect.poll(shownRoom).toBe("unknown")
  unfollow()
})
