/*
 * Checks against a local service that mutes, follows and blocks end up the same on the service and
 * on the device. Where a test is about synchronising, it silences the event handlers with spies,
 * so that only the sync methods can change the stored values. Delayed requests show whether the
 * order of changes is kept.
 */
import { expect, test, vi } from "vitest"
import { RoomType, topicState } from "@/foundation"
import { control, signIn } from "@/testing/localService"
import { meet } from "../testSession"

test("muted rooms, topics and people are the same on all devices", async () => {
  const { hers, ben, roomId, topicId } = await meet()
  const [userId, strangerId] = [String(ben.id), String((await signIn("Stranger")).id)]
  await hers.getUser({ id: userId, force: true })[1]?.()
  // Goes straight to the service, so the local flags can only change through an event or a sync.
  const mute = (type: "rooms" | "topics" | "users", id: string, flag = true) =>
    hers.http.updateNotificationsPreferencesByType({ type, id, flag })
  const muteAll = (flag: boolean) =>
    Promise.all([
      mute("rooms", roomId, flag),
      mute("topics", topicId, flag),
      mute("users", userId, flag),
    ])
  const read = () => [
    hers.db.getById("Room", roomId)?.muted,
    hers.db.getById("Topic", topicId)?.muted,
    hers.db.getById("User", userId)?.muted,
  ]

  // The other devices are connected.
  await muteAll(true)
  await vi.waitFor(() => expect(read()).toEqual([true, true, true]))
  await hers.http.unfollowTopic({ id: topicId })
  await vi.waitFor(() => expect(hers.db.getById("Topic", topicId)?.unfollowed).toBe(true))

  // This one has missed the events.
  const missed = vi.spyOn(hers, "updateUserFromEvent").mockReturnValue()
  await Promise.all([muteAll(false), hers.http.followTopic({ id: topicId })])
  await mute("users", strangerId)
  // Three unmutes, one follow and the mute of the stranger make five events.
  await vi.waitFor(() => expect(missed).toHaveBeenCalledTimes(5))
  // The old values prove that the events were held back, so the next expectations test the sync
  // alone.
  expect(read()).toEqual([true, true, true])
  await hers.syncNotificationsPreferences()
  expect(read()).toEqual([false, false, false])
  expect(hers.db.getById("Topic", topicId)?.unfollowed).toBe(false)
  // The list of mutes holds only ids, so the name shows that the unknown person was fetched too.
  expect(hers.db.getById("User", strangerId)).toMatchObject({ name: "Stranger", muted: true })
})

test("of several changes, the last one counts, also if the first request arrives last", async () => {
  const { hers, ann, roomId, topicId: id } = await meet()
  const { data: topic } = await hers.addTopic({ roomId, name: "Openings" })
  // The two toggles ignore the argument: called twice, they go from unmuted to muted and back.
  const changes = [
    () => hers.toggleRoomNotificationsPreferences({ id: roomId }),
    () => hers.toggleTopicNotificationsPreferences({ id }),
    (isFirst: boolean) => (isFirst ? hers.unfollowTopic({ id }) : hers.followTopic({ id })),
    (isFirst: boolean) => hers[isFirst ? "deleteTopic" : "restoreTopic"]({ id: topic.id, roomId }),
  ]
  for (const change of changes) {
    // Only one request is held for 300 ms, which lets the second change overtake it unless the
    // client keeps them in order.
    await control("fault", ann, { request: "*", delay: 300, times: 1 })
    await Promise.all([change(true), change(false)])
  }
  // Asks the service, because the local values could be right even if the requests had arrived in
  // the wrong order.
  const { data: preferences } = await hers.http.getNotificationsPreferences()
  expect(preferences).toMatchObject({ mutedRooms: [], mutedTopics: [], unfollowedTopics: [] })
  expect((await hers.http.getTopicById(roomId, topic.id)).data.state).toBe(topicState.ACTIVE)
})

test("a mute that is older than the viewer's latest change doesn't come back", async () => {
  const { hers, roomId } = await meet()
  vi.spyOn(hers, "updateUserFromEvent").mockReturnValue()
  await hers.toggleRoomNotificationsPreferences({ id: roomId })
  // Not awaited, so that the unmute below happens while the reply, which may still list the room
  // as muted, is on its way.
  const synchronising = hers.syncNotificationsPreferences()
  const unmuting = hers.toggleRoomNotificationsPreferences({ id: roomId })
  await Promise.all([synchronising, unmuting])
  expect(hers.db.getById("Room", roomId)?.muted).toBe(false)
})

test("people blocked on another device can be unblocked here", async () => {
  const { hers, ben } = await meet()
  const userId = String(ben.id)
  hers.db.deleteByIds("User", [userId])
  // Taken before the sync and never read again: the same results must first show Ben and later
  // become empty.
  const [blocked] = hers.getBlockedUsers()
  const contacts = [userId]
  vi.spyOn(hers, "updateRoomFromEvent").mockResolvedValue()
  const { data: room } = await hers.http.createRoom({ type: RoomType.DIRECT, contacts })
  // Leaving a direct room blocks the other person, and creating it again further down lifts that.
  await hers.http.leaveRoom(room.id)
  await hers.syncBlockedUsers()
  expect(blocked?.map(({ name }) => name)).toEqual(["Ben"])

  await hers.http.createRoom({ type: RoomType.DIRECT, contacts })
  await hers.syncBlockedUsers()
  expect(blocked).toHaveLength(0)
})
