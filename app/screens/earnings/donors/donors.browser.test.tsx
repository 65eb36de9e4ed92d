/*
 * Checks the payment list in a real browser, signed in to the local service, while the replies of
 * `getDonors` are made up by the tests. The setup creates two people and a room that the tests
 * share. The screen is tested for paging, duplicates, failures and new payments. The last test
 * needs no screen and compares the parameters from `describeRequest` with a table.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { Api } from "@/data/services"
import { whenSynced } from "@/data/services/testSession"
import { Localization, PaymentType, RoomType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { signIn } from "@/testing/localService"
import { renderScreen } from "@/testing/renderScreen"
import { DonorListScreen } from "."
import { describeRequest } from "./describeRequest"

const api = Api.getInstance()
/**
 * Spies on the shared instance, which is why the instance is fetched before anything is rendered.
 */
const getDonors = vi.spyOn(api, "getDonors")
/**
 * Both are filled in by `beforeAll`, so they can be read inside tests but not in the table of
 * `test.each`, which is evaluated earlier.
 */
let roomId: string
let ben: string

// The order matters: the texts below are matched in English, and the room is created in Ann's
// session, which has to be started and synchronised first.
beforeAll(async () => {
  await Localization.setLocale("en")
  const [ann, payer] = await Promise.all([signIn("Ann"), signIn("Ben")])
  ben = String(payer.id)
  await api.initSession({ token: ann.token })
  await whenSynced(api)
  const { data: room } = await api.http.createRoom({ type: RoomType.GROUP, name: "Piano" })
  roomId = String(room.id)
  await api.syncRoom({ id: roomId })
})
// Drops replies left over from the previous test. `void` matters because `mockReset` returns the
// mock, and Vitest would call a function returned from `beforeEach` as a cleanup.
beforeEach(() => void getDonors.mockReset())

/**
 * The day doubles as the amount, so 14 gives €14.00 paid on 14 May. Days need two digits to form a
 * valid date. The totals are fixed and don't depend on `days`.
 */
const reply = (days: readonly number[], pageNumber = 0, totalPages = 1) =>
  Promise.resolve({
    data: {
      content: days.map((day) => ({
        id: ben,
        created: `2026-05-${day}T12:00:00Z`,
        trxAmount: day,
        currency: "EUR",
      })),
      pagination: { pageNumber, totalPages, elementsTotal: 21 },
      totalAmount: 6,
    },
  }) as never
/**
 * A locator searches anew on each use, so it can be defined before anything is rendered.
 */
const rows = page.getByRole("button", { name: /€/ })

test("lists each payment once, page by page, and leads to the payer", async () => {
  const navigate = vi.spyOn(Navigation, "navigate").mockResolvedValue(undefined)
  // Counts down from 30 to 11, which fills a page of 20.
  const days = Array.from({ length: 20 }, (_, index) => 30 - index)
  // Between the two requests, a new payment has moved the one of 11 May to the second page.
  getDonors.mockReturnValueOnce(reply(days, 0, 2)).mockReturnValueOnce(reply([11, 10], 1, 2))
  renderScreen(DonorListScreen, { type: PaymentType.Donate, roomId })
  await expect.element(page.getByRole("status")).toHaveTextContent(/disabled/)
  await expect.element(page.getByTestId("donor_list_total")).toHaveTextContent(/21 people.* 6\.00/)
  await expect.element(rows.first()).toHaveTextContent(/Ben€30\.00May 30, 2026/)
  const list = page.getByTestId("donor_list").element()
  const last = rows.filter({ hasText: "€10.00" })
  // Scrolls to the end on each attempt, since the list grows when the second page arrives.
  await expect
    .poll(() => {
      list.scrollTop = list.scrollHeight
      return last.elements().length
    })
    .toBe(1)
  // Both replies contain this payment. The locator fails if two rows match, so this also proves
  // that the duplicate was dropped.
  await expect.element(rows.filter({ hasText: "€11.00" })).toBeVisible()
  await last.click()
  expect(navigate).toHaveBeenCalledWith("MemberProfile", { id: ben })
})

test("a failure can be repeated, and a new payment appears", async () => {
  getDonors.mockRejectedValueOnce(new Error("Not now")).mockReturnValue(reply([]))
  // The client may not know the room.
  renderScreen(DonorListScreen, { type: PaymentType.Product, roomId: "0", messageUUID: "1" })
  await expect.element(page.getByRole("alert")).toHaveTextContent("Not now")
  await page.getByRole("button", { name: "Load again" }).click()
  await expect.element(page.getByRole("heading", { name: "Buyers" })).toBeVisible()
  await expect.element(page.getByTestId("donor_list_total")).toBeVisible()
  // The new reply has to be in place before the event, which makes the screen load again.
  getDonors.mockReturnValue(reply([14]))
  api.emitter.emit("onIncome")
  await expect.element(rows).toHaveTextContent("€14.00")

  // When a repeated load fails, the alert appears and the rows already loaded stay.
  getDonors.mockRejectedValueOnce(new Error("Not now"))
  api.emitter.emit("onIncome")
  await expect.element(page.getByRole("alert")).toHaveTextContent("Not now")
  await expect.element(rows).toHaveTextContent("€14.00")
})

test.each([
  [PaymentType.Donate, {}, { id: "room" }],
  [PaymentType.PaidLike, {}, { roomId: "room" }],
  [PaymentType.PaidLike, { messageUUID: "1" }, { roomId: "room", id: "1" }],
  // Authors see their tips even after they have left the room.
  [PaymentType.PaidLike, { messageUUID: "1", isOwnMessage: true }, { id: "1" }],
  [PaymentType.PayPerPost, { messageUUID: "1" }, { roomId: "room", id: "1" }],
])("asks for payments of type %s with %o", (type, chosen, expected) => {
  // Without a `messageUUID` the parameters contain `id: undefined`, which `toEqual` treats as
  // absent.
  const { params } = describeRequest({ type, roomId: "room", ...chosen })
  expect(params).toEqual({ size: 20, type, ...expected })
})
