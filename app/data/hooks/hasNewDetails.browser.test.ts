/*
 * Collects the changes that his database reports for a room, its topic and the author while a
 * message arrives, is read and is synchronised. The filter must reject them all, then accept a
 * change of the room's name.
 */
import { expect, test, vi } from "vitest"
import { meet } from "@/data/services/testSession"
import { generateId, MessageState } from "@/foundation"
import type { RecordChange } from "@/platform/database"
import { hasNewDetails } from "./hasNewDetails"

test("what only shows a room, its topic or a member isn't drawn again for each message", async () => {
  const { hers, his, roomId, topicId } = await meet()
  const changes: RecordChange[] = []
  const [room, topic] = [his.db.getById("Room", roomId)!, his.db.getById("Topic", topicId)!]
  const author = his.db.getById("User", hers.currentUser!.id)
  for (const record of [room, topic, author])
    record?.addListener((_, change) => void changes.push(change))

  const place = { roomId, topicId }
  const id = generateId()
  await hers.addRoomMessage({ id, ...place, type: "TEXT", content: { message: "Soup" } })
  await vi.waitFor(() => expect(his.db.getById("Message", id)?.state).toBe(MessageState.NEW))
  his.readAllTopicMessages(place)
  await his.syncMessages(place)
  await his.syncRooms()
  // Without any change, the next check would pass on an empty list and prove nothing.
  expect(changes.length).toBeGreaterThan(0)
  expect(changes.filter(hasNewDetails)).toEqual([])

  // `name` isn't among the frequent fields, so this change must get through.
  await hers.updateRoom({ id: roomId, name: "Lunch" })
  await vi.waitFor(() => expect(changes.some(hasNewDetails)).toBe(true))
  await Promise.all([hers, his].map((api) => api.destroySession(false)))
})
