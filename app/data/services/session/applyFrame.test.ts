/*
 * Checks which operations of the `Api` a frame leads to, and with which arguments. `callsFor`
 * passes a frame to `applyFrame` together with a fake `Api` and returns the recorded calls, which
 * the table compares in order. The last test reads the console instead, to see how failures are
 * reported.
 */
import { expect, test, vi } from "vitest"
import type { Api } from "../Api"
import { applyFrame } from "./applyFrame"

/** Applies a frame to an `Api` whose operations record their arguments and then fail. */
const callsFor = async (contentType: string, event: string | undefined, data: unknown) => {
  const calls: unknown[][] = []
  // Members listed here are used as they are, and any other name becomes a recording function. A
  // case that reports income would also need an `emitter`, because `applyFrame` uses it outside
  // `attempt`.
  const members: Record<string, unknown> = {
    currentUser: { id: "me" },
    db: {
      // Records the table alone, since the saved time differs in each run.
      safeSave: (table: string) => calls.push([`save ${table}`]),
    },
  }
  const note = (name: string) =>
    members[name] ??
    ((...args: unknown[]) => {
      calls.push([name, ...args])
      throw new Error("The following operations still run")
    })
  const api = new Proxy({}, { get: (_, name: string) => note(name) }) as Api
  applyFrame(api, data, { contentType, event, requestId: "5" } as never)
  await Promise.resolve()
  return calls
}

const log = vi.spyOn(console, "error").mockReturnValue()

const frame = expect.objectContaining({ requestId: "5" })
const withId = expect.objectContaining({ id: "1" })

// Ids arrive as numbers and reach the operations as strings. The invitation with the data 5 can't
// be cast, yet the viewer is still saved, because that is a separate attempt. "no message" is
// dropped from its list without losing the valid entry beside it.
test.each([
  [
    "INVITE",
    "INVITATION_CREATED",
    { inviteId: 1 },
    [["updateInvitationFromEvent", withId, frame], ["save User"]],
  ],
  ["INVITE", "INVITATION_CREATED", 5, [["save User"]]],
  ["MESSAGE", "MESSAGE_ADDED", { id: 1 }, [["updateMessageFromEvent", withId, frame]]],
  ["MESSAGE", "MESSAGE_ADDED", { id: [] }, []],
  ["PROFILE", "CLOSE", {}, []],
  ["TOPIC", "TOPIC_SWITCHED", {}, []],
  ["PRODUCT", "PRODUCT_STATE_CHANGED", { id: 1 }, [["updateRedEnvelopeFromEvent", { id: "1" }]]],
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
    { movedFrom: [{ id: 1 }, "no message"] },
    [["moveMessagesFromEvent", { movedFrom: [withId], movedTo: [] }]],
  ],
  [
    "APPOINTMENT_RESPONSE",
    undefined,
    { inviteId: 1, response: "YES", chainId: 2 },
    [["updateAppointmentInvite", { id: "1", response: "YES" }, "2"]],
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

test("A frame that can't be applied appears in the log, without its content", async () => {
  // The failing operations in the table above have logged errors too.
  log.mockClear()
  await callsFor("PROFILE", "PROFILE_CHANGED", 1234)
  // The expected line names the field `id`, but not the value it had.
  await callsFor("TOPIC", "TOPIC_CREATED", { id: ["a secret"] })
  await callsFor("ROOM", "ROOM_UPDATED", { id: 1 })
  expect(log.mock.calls.map((parts) => parts.join(" "))).toEqual([
    "Failed to apply a frame of the type PROFILE: TypeError: The value is of the wrong kind",
    "Failed to apply a frame of the type TOPIC: TypeError: id has a value of the wrong kind",
    "Failed to apply a frame of the type ROOM: Error: The following operations still run",
  ])
})
