/*
 * Checks that casting in slices gives the same result as `cast` while leaving the page time to
 * respond. One test uses a long list with invalid entries, the other lists within a list.
 */
import { expect, test } from "vitest"
import { countPauses } from "@/testing/countPauses"
import { cast, castInSlices, MessagesDatabaseJSONSchema, SyncRoomsDatabaseJSONSchema } from "."

const options = { dropUndeclared: true }
const synced = "2020-01-01T00:00:00.000Z"

test("the page can respond while many messages are cast", async () => {
  const content = Array.from({ length: 1000 }, (_, id) => ({
    id,
    synced,
    type: "ATTACHMENT",
    paymentRule: "FREE",
    roomId: 1,
    content: { message: "text", attachments: [{ url: `https://files.example/${id}` }] },
    // Every tenth message is invalid.
    created: id % 10 ? synced : "soon",
  }))

  const castAll = () => castInSlices(MessagesDatabaseJSONSchema, { content }, options)
  expect(await countPauses(castAll)).toBeGreaterThan(100)
  const result = await castAll()
  // The ids 0, 10, 20 and so on up to 990 have an invalid date, so 100 of the 1000 messages are
  // left out.
  expect(result.content).toHaveLength(900)
  expect(result).toEqual(cast(MessagesDatabaseJSONSchema, { content }, options))
})

test("nested lists are complete, too", async () => {
  const topics = [{ id: 1, type: "STANDARD" }, null, { id: 2, type: "COMMENT" }]
  const rooms = [{ id: 1, metaSynced: synced, type: "GROUP", topics }, { id: 2 }]
  const result = await castInSlices(SyncRoomsDatabaseJSONSchema, rooms, options)
  expect(result).toEqual(cast(SyncRoomsDatabaseJSONSchema, rooms, options))
  // Equality alone would also hold if both ways lost the same topics. This fixes the expected
  // entries: the null is gone, the order is kept and ids are texts.
  expect(result).toMatchObject([{ topics: [{ id: "1" }, { id: "2" }] }, { id: "2" }])
})
