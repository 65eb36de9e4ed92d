import { expect, test } from "vitest"
import type { Api } from "../Api"
import { applyFrame } from "./applyFrame"

/** Applies a frame to a facade that notes which operation is called with what, and then fails. */
const callsFor = async (contentType: string, event: string | undefined, data: object) => {
  const calls: unknown[][] = []
  const members: Record<string, unknown> = {
    currentUser: { id: "me" },
    db: {
      getById: (table: string, id: string) => `${table} ${id}`,
      safeSave: (table: string) => calls.push([`save ${table}`]),
    },
    moveMessagesFromEvent: () => undefined,
  }
  const note = (name: string) =>
    members[name] ??
    ((...args: unknown[]) => {
      calls.push([name, ...args])
      throw new Error("Nobody hears of this")
    })
  const api = new Proxy({}, { get: (_, name: string) => note(name) }) as Api
  applyFrame(api, data, { contentType, event, requestId: "5" } as never)
  await Promise.resolve()
  return calls
}

const frame = expect.objectContaining({ requestId: "5" })
const comment = { isComment: true, topicId: 3, roomId: 4 }
const now = expect.stringMatching(/Z$/)

test.each([
  ["INVITE", "INVITATION_CREATED", {}, [["updateInvitationFromEvent", {}, frame], ["save User"]]],
  ["PROFILE", "CLOSE", {}, []],
  ["TOPIC", "TOPIC_SWITCHED", {}, []],
  ["PRODUCT", "PRODUCT_STATE_CHANGED", {}, [["updateRedEnvelopeFromEvent", {}]]],
  ["RECEIPT", "STATUS", { status: "OK" }, [["save User"]]],
  [
    "RECEIPT",
    "STATUS",
    { status: "ERROR" },
    [
      ["checkMessageErrorFromEvent", { status: "ERROR" }, frame],
      ["checkReactionErrorFromEvent", { status: "ERROR" }, frame],
      ["save User"],
    ],
  ],
  [
    "MOVED_MESSAGES",
    "MESSAGES_MOVED",
    { movedFrom: [comment] },
    [["updateCommentsCount", "Topic 3", comment, "4", now]],
  ],
  [
    "APPOINTMENT_RESPONSE",
    undefined,
    { inviteId: 1, response: "YES", chainId: 2 },
    [["updateAppointmentInvite", { id: "1", response: "YES" }, 2]],
  ],
  ["APPOINTMENT", "APPOINTMENT_DELETED", { id: 1 }, [["deleteAppointmentEntry", "1", false]]],
  [
    "APPOINTMENT",
    "APPOINTMENT_DELETED",
    { id: 1, chainId: 2 },
    [["deleteAppointmentEntry", "1", true]],
  ],
])("%s %s %j", async (contentType, event, data, expected) => {
  expect(await callsFor(contentType, event, data)).toEqual(expected)
})
