import { expect, test } from "vitest"
import { meet } from "../testSession"

test("muted and blocked users, rooms and topics are synchronised between devices", async () => {
  const { hers, ben, roomId, topicId } = await meet()
  const userId = String(ben.id)
  await hers.getUser({ id: userId, force: true })[1]?.()
  const other = hers.db.getCollection("Room").filtered("id != $0", roomId).at(0)!
  hers.db.write(() => {
    other.muted = true
  })

  const mute = (type: "rooms" | "topics" | "users", id: string, flag = true) =>
    hers.http.updateNotificationsPreferencesByType({ type, id, flag })
  await Promise.all([mute("rooms", roomId), mute("topics", topicId), mute("users", userId)])
  await hers.http.unfollowTopic({ id: topicId })
  await hers.syncNotificationsPreferences()
  expect(hers.db.getById("Room", roomId)?.muted).toBe(true)
  expect(hers.db.getById("User", userId)?.muted).toBe(true)
  expect(hers.db.getById("Topic", topicId)).toMatchObject({ muted: true, unfollowed: true })

  await Promise.all([mute("users", userId, false), hers.http.followTopic({ id: topicId })])
  await hers.syncNotificationsPreferences()
  expect(hers.db.getById("User", userId)?.muted).toBe(false)
  expect(hers.db.getById("Topic", topicId)?.unfollowed).toBe(false)
  // Rooms have a `muted` field of their own.
  expect(other.muted).toBe(true)
})

test("only the users that the service lists are blocked", async () => {
  const { hers, ben } = await meet()
  const userId = String(ben.id)
  await hers.getUser({ id: userId, force: true })[1]?.()
  const [blocked] = hers.getBlockedUsers()
  const contacts = [userId]
  const { data: room } = await hers.http.createRoom({ type: "DIRECT", contacts })
  await hers.http.leaveRoom(room.id)
  await hers.syncBlockedUsers()
  expect(blocked?.map(({ id }) => id)).toEqual(contacts)

  await hers.http.createRoom({ type: "DIRECT", contacts })
  await hers.syncBlockedUsers()
  expect(blocked).toHaveLength(0)
})
