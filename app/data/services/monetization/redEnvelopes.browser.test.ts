/*
 * Plays the life of one red envelope with two sessions in the same room: one creates it, both
 * fetch it, and each opens it once. The steps build on each other, because the quantity falls from
 * 2 to 0 along the way.
 */
import { expect, test, vi } from "vitest"
import { meet } from "../testSession"

test("each member can open a red envelope once, until it is empty", async () => {
  const { hers, his, ben, roomId } = await meet()
  const gift = { roomId, name: "Luck", description: "For the quick ones", price: 10, quantity: 2 }
  await hers.addRedEnvelope({ ...gift, totalUsd: 10, totalMbtc: 1 })
  await Promise.all([hers.syncProducts({ roomId }), his.syncProducts({ roomId })])
  const envelope = his.getRedEnvelopes({ roomId })[0]!.at(0)!
  expect(envelope).toMatchObject({ price: 10, quantity: 2, state: "AVAILABLE" })
  expect(his.getProducts({ roomId })[0]).toHaveLength(0)

  const redEnvelopeId = envelope.id
  await his.openRedEnvelope({ redEnvelopeId })
  // `envelope` is a live database object, so it shows the stored reply without being read again.
  expect(envelope.quantity).toBe(1)
  await expect(his.openRedEnvelope({ redEnvelopeId })).rejects.toMatchObject({
    response: { data: { message: "You have opened this one" } },
  })
  await hers.openRedEnvelope({ redEnvelopeId })
  // The other session took the last share, so this one has no reply to store and must wait for the
  // change to arrive.
  await vi.waitFor(() => expect(envelope).toMatchObject({ quantity: 0, state: "SOLD" }))

  const { data } = await hers.getRedEnvelopesStatistic({ redEnvelopeId })
  expect(data.remainingUsd).toBe(0)
  expect(data.content.map(({ id }) => id)).toContain(String(ben.id))
})
