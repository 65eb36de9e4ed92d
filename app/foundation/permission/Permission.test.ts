/*
 * Checks the result of `Permission.check` together with what the user sees on the way. The
 * device's status and the user's answer are mocked, and each row states whether a request or an
 * alert must follow.
 */
import { beforeEach, expect, test, vi } from "vitest"
import { showAlert } from "@/platform/dialogs"
import { checkPermission, type PermissionStatus, requestPermission } from "@/platform/permissions"
import { Permission, type PermissionType } from "."

vi.mock("@/platform/dialogs", () => ({ showAlert: vi.fn() }))
vi.mock("@/platform/permissions", () => ({ checkPermission: vi.fn(), requestPermission: vi.fn() }))

// Call counts would otherwise add up from row to row.
beforeEach(() => void vi.clearAllMocks())

type Case = {
  status: PermissionStatus
  type?: PermissionType
  silent?: boolean
  answer?: PermissionStatus
  /**
   * Leaving out `asked` or `alert` demands that no such call is made.
   */
  expected: { granted: boolean; asked?: boolean; alert?: boolean }
}

// A blocked microphone leads to an alert, but `silent` or contacts just give false. NOTIFICATIONS
// maps to no device permission, so even "granted" gives false, before the status is read.
test.each<Case>([
  { status: "granted", expected: { granted: true } },
  { status: "denied", answer: "granted", expected: { granted: true, asked: true } },
  { status: "denied", answer: "blocked", expected: { granted: false, asked: true } },
  { status: "blocked", expected: { granted: false, alert: true } },
  { status: "blocked", silent: true, expected: { granted: false } },
  { status: "blocked", type: "CONTACTS", expected: { granted: false } },
  { status: "unavailable", expected: { granted: false } },
  { status: "granted", type: "NOTIFICATIONS", expected: { granted: false } },
])("$type $status, silent: $silent, answered $answer", async (given) => {
  const { status, type = "MICROPHONE", silent, answer, expected } = given
  vi.mocked(checkPermission).mockResolvedValue(status)
  vi.mocked(requestPermission).mockResolvedValue(answer ?? "denied")
  expect(await Permission.check(type, silent)).toBe(expected.granted)
  expect(requestPermission).toHaveBeenCalledTimes(expected.asked ? 1 : 0)
  expect(showAlert).toHaveBeenCalledTimes(expected.alert ? 1 : 0)
})
