/*
 * Checks the alerts by replacing `showAlert` with a mock, reading the last alert passed to it and
 * pressing its buttons by label. The handlers behind the buttons run for real, so a rejected
 * action goes through `failureAlert` and shows up as another call of the same mock.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest"
import { type Alert, showAlert } from "@/platform/dialogs"
import { HttpError } from "@/platform/http"
import { Navigation } from "@/platform/navigation"
import { SharedStorage, STORAGE_KEY_APPOINTMENT_AMOUNT_ALERT } from "../storage"
import { errors } from "../texts/errors"
import {
  appointmentAmountAlert,
  closeRoomAlert,
  deleteTopicAlert,
  failureAlert,
  leaveRoomAlert,
} from "."

vi.mock("@/platform/dialogs", () => ({ showAlert: vi.fn() }))
// Leaving and closing a room pass their promise to `showWaiting`. The mock ignores it, and the
// handler still returns the promise, so `press` can be awaited.
vi.mock("@/platform/inputs", () => ({ showWaiting: vi.fn() }))

/**
 * The latest alert, not the first: after a failed action this is the error and no longer the
 * question.
 */
const shown = () => vi.mocked(showAlert).mock.lastCall?.[0] as Alert
/**
 * Returns what the handler returns, so that a test can wait for the action. An unknown label or a
 * button without a handler gives `undefined` and doesn't throw.
 */
const press = (label: string) =>
  shown()
    .buttons.find((button) => button.label === label)
    ?.onPress?.()

beforeEach(() => void vi.mocked(showAlert).mockClear())
afterEach(() => vi.useRealTimers())

/**
 * Shared by all rows, and `leaveRoom` isn't cleared between them, which is why its last call is
 * compared and not the number of calls.
 */
const room = { name: "Ann", roomId: "r1", leaveRoom: vi.fn() }
const leaving = "Are you sure you want to leave Ann?"

test.each([
  ["group", {}, "Leave group", leaving, ["No", "Yes"]],
  ["channel", { isChannel: true }, "Leave channel", leaving, ["No", "Yes"]],
  [
    "direct partner",
    { isChannel: true, isDirect: true },
    "Block user",
    "Are you sure you want to block Ann?",
    ["No", "Yes"],
  ],
  [
    "paid group",
    { hasSubscription: true, description: "You pay for it." },
    "Leave group",
    "You pay for it.",
    ["Cancel", "Ok"],
  ],
])("leaving a %s", async (_, options, title, message, labels) => {
  leaveRoomAlert({ ...room, ...options })
  expect(shown()).toMatchObject({ title, message })
  expect(shown().buttons.map(({ label }) => label)).toEqual(labels)
  expect(shown().buttons[0]).toEqual({ label: labels[0], role: "cancel" })
  await press(labels[1] as string)
  expect(room.leaveRoom).toHaveBeenLastCalledWith({ id: "r1" })
})

// An empty reason is kept, because only `null` or `undefined` falls through to the error's own
// message. The 503 row has a reason too, but from status 500 on it is replaced by the general
// text.
test.each([
  ["the service's reason", reply(403, { message: "Forbidden" }), "Forbidden"],
  ["an empty reason", reply(400, { message: "" }), ""],
  ["a reply without a reason", reply(404, null, "Not found"), "Not found"],
  ["no connection", new HttpError("Network Error"), errors.somethingWentWrong()],
  ["code that can't be loaded", new TypeError("Failed to fetch"), errors.somethingWentWrong()],
  ["a text of its own", new Error("The device is full"), "The device is full"],
  ["no reply and no message", new Error(), "Unknown Error"],
  ["nothing at all", undefined, "Unknown Error"],
  ["an error of the service", reply(503, { message: "Down" }), errors.somethingWentWrong()],
])("a failure with %s", (_, failure, message) => {
  failureAlert(failure)
  expect(shown()).toMatchObject({ title: "Error", message })
})

test.each([
  ["during maintenance, because a screen explains it", reply(521, null)],
  ["if the session has ended", new HttpError("canceled")],
])("a failed action shows no alert %s", async (_, failure) => {
  closeRoomAlert({ ...room, closeRoom: () => Promise.reject(failure) })
  await press("Yes")
  // The one call is the question itself. An alert about the failure would be the second.
  expect(showAlert).toHaveBeenCalledOnce()
})

test("a chat leaves the topic that is being deleted, also when that fails", async () => {
  const navigate = vi.spyOn(Navigation, "navigate").mockResolvedValue(undefined)
  const deleteTopic = vi.fn().mockRejectedValue(new Error("Forbidden"))
  deleteTopicAlert({ id: "t1", roomId: "r1", deleteTopic })
  // Not awaited yet: the handler runs synchronously up to its first `await`, so both the
  // navigation and the request must already have happened when the next lines look.
  const done = press("Delete")
  expect(navigate).toHaveBeenCalledWith("RoomChat", { roomId: "r1", topicId: undefined })
  expect(deleteTopic).toHaveBeenCalledWith({ id: "t1", roomId: "r1" })
  await done
  expect(shown()).toMatchObject({ message: "Forbidden" })
})

test.each([
  ["is remembered", () => Promise.resolve()],
  ["continues even if it can't be remembered", () => Promise.reject(new Error("disk full"))],
])("the choice not to be reminded %s", async (_, store) => {
  const setItem = vi.spyOn(SharedStorage, "setItem").mockImplementation(store)
  const save = vi.fn()
  await appointmentAmountAlert(save)
  expect(shown().buttons[0]).toEqual({ label: "Enter Amount" })
  await press("Don’t remind me again")
  expect(setItem).toHaveBeenCalledWith(STORAGE_KEY_APPOINTMENT_AMOUNT_ALERT, true)
  expect(save).toHaveBeenCalledOnce()
})

/**
 * A plain `Error` with a response, not an `HttpError`. Its own message therefore counts as
 * readable and is shown if `data` holds no reason, as in the row with 404.
 */
function reply(status: number, data: unknown, message?: string) {
  return Object.assign(new Error(message), { response: { status, data } })
}
