/*
 * Runs `distribute` against replaced platform functions and checks what is shared, copied, saved
 * and logged. Texts, alerts and the choice between sharing and copying run for real. The mocks
 * belong to the whole file, so their recorded calls are cleared before each test.
 */
import { beforeEach, expect, test, vi } from "vitest"
import { Analytics } from "@/platform/analytics"
import { showAlert } from "@/platform/dialogs"
import * as platform from "@/platform/links"
import { DistributeType, distribute } from "./distribute"

// The rest of the module stays original. `canShare` returns true unless a test overrides it.
vi.mock("@/platform/links", async (original) => ({
  ...(await original<typeof platform>()),
  canShare: vi.fn(() => true),
  copyText: vi.fn(async () => {}),
  openAddress: vi.fn(() => true),
  savePicture: vi.fn(),
  share: vi.fn(async () => {}),
}))
// With `spy`, the original functions still run, but their calls are recorded.
vi.mock("@/platform/dialogs", { spy: true })
const { canShare, copyText, openAddress, savePicture, share } = vi.mocked(platform)
const logEvent = vi.spyOn(Analytics, "logEvent").mockImplementation(() => {})

const link = "https://link.example/ann"

beforeEach(() => vi.clearAllMocks())

test("an invitation is found by its name and filled with its values", async () => {
  await distribute(DistributeType.SHARE, {
    message: "profileShareMessage",
    params: { userName: "Ann", link },
  })
  expect(share.mock.lastCall?.[0]).toMatchObject({ title: "Share" })
  expect(share.mock.lastCall?.[0].text).toMatch(/Ann.*https:\/\/link\.example\/ann/)
  expect(logEvent.mock.calls).toEqual([["share", { content_type: "SHARE", item_id: link }]])
})

test("failed attempts are logged too, but not those without a text", async () => {
  // `distribute` catches this rejection and goes on to log. "Ann" is no phone number, so the SMS
  // fails before an address is opened. An empty message returns before both sending and logging.
  share.mockRejectedValueOnce(new Error("refused"))
  await distribute(DistributeType.SHARE, { message: "hello" })
  await distribute(DistributeType.SMS, { message: "hello" }, { recipients: ["Ann"] })
  await distribute(DistributeType.SHARE, { message: "" })
  expect(openAddress).not.toHaveBeenCalled()
  expect(logEvent.mock.calls).toEqual([
    ["share", { content_type: "SHARE", item_id: "not_a_link" }],
    ["share", { content_type: "SMS", item_id: "not_a_link" }],
  ])
})

const picture = "data:image/png;base64,AQI="

// A link is appended on a new line only if the text doesn't contain it yet. For a picture, its
// link replaces the text.
test.each([
  ["a link", { url: link }, `hello\n${link}`],
  ["a link that the text holds", { message: `see ${link}`, url: link }, `see ${link}`],
  ["the link that a picture shows", { url: picture, link }, link],
])("without a share sheet, %s is copied", async (_, request, copied) => {
  // Applies to one call only, so later tests can share again.
  canShare.mockReturnValueOnce(false)
  await distribute(DistributeType.SHARE, { message: "hello", ...request })
  expect(copyText.mock.lastCall).toEqual([copied])
  expect(savePicture.mock.calls).toEqual(request.url === picture ? [[picture]] : [])
  expect(showAlert).toHaveBeenCalledOnce()
})
