/*
 * Checks the earnings tab in a browser against the local service, with some totals replaced by the
 * tests. One session for Ann is shared by all tests, and so is the spy on the request for totals.
 * Payments arrive as a pushed frame or as an `onIncome` event, and failures are ordered from the
 * service through `control`.
 */
import { beforeAll, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { Api } from "@/data/services"
import { whenSynced } from "@/data/services/testSession"
import { Localization, UserType } from "@/foundation"
import { putFinger } from "@/testing/fingers"
import { control, type SignedIn, signIn } from "@/testing/localService"
import { renderScreen } from "@/testing/renderScreen"
import { Earnings } from "."

const api = Api.getInstance()
let ann: SignedIn

beforeAll(async () => {
  await Localization.setLocale("en")
  ann = await signIn("Ann")
  await api.initSession({ token: ann.token })
  // The earnings are loaded again after a synchronisation.
  await whenSynced(api)
})

/**
 * Reads `currentUser` when called, because it is known only after `beforeAll` has started the
 * session. `type` then replaces the user's own type.
 */
const show = (type: UserType = UserType.USER) =>
  renderScreen(() => <Earnings viewer={{ ...api.currentUser!, type } as never} focused />)
const balance = page.getByTestId("balance")
const amount = (name: string) => page.getByRole("link", { name })
/**
 * Tips and donations are shown as one sum under "Tips": 0.1 and 0.2 give 0.30.
 */
const earned = {
  totalEarned: 4.05,
  currentAccountBalance: 0,
  tipsAmount: 0.1,
  donationsAmount: 0.2,
}
/**
 * Passes calls on to the service, except where a test queues a value for the next one.
 */
const fetchTotals = vi.spyOn(api, "getTotalPaymentsTransactionsHistory")

test("shows what was earned, with a link to the payments or a tutorial, and follows new payments", async () => {
  // Keeps the link from opening a real window and records the address.
  const openWindow = vi.spyOn(window, "open").mockReturnValue(null)
  show()
  await expect.element(amount("Tips 0.00")).toBeDisabled()
  await page.getByRole("button", { name: "Get tips" }).click()
  await expect.element(page.getByText("Tipping is easy")).toBeInTheDocument()
  await page.getByRole("button", { name: "Cancel" }).click()

  // Queued before the push, because the push is what triggers the next load.
  fetchTotals.mockResolvedValueOnce(earned as never)
  const data = { type: "TIP_INCOME" }
  await control("push", ann, { frame: { event: "MESSAGE_ADDED", contentType: "MESSAGE", data } })
  await expect.element(page.getByTestId("lifetime_earnings")).toHaveTextContent("4.05")
  await expect.element(balance).toHaveTextContent("0.00")
  await amount("Tips 0.30").click()
  expect(String(openWindow.mock.lastCall)).toContain("/pages/earnings/creator/payments/paid-likes")
  await page.getByRole("link", { name: "Show tutorial" }).click()
  await expect.element(page.getByText("Tipping is easy")).toBeInTheDocument()
})

test("a failure never looks like lost money", async () => {
  // The fault applies to one request, so the one after it can succeed.
  const fault = { request: "GET /v1/payments/statistic/total", status: 400, message: "Not now" }
  await control("fault", ann, { ...fault, times: 1 })
  show()
  await expect.element(page.getByRole("alert")).toHaveTextContent("Not now")
  await expect.element(balance).not.toBeInTheDocument()
  // A zero here would look like an empty account, so no amount may appear until a load succeeds.
  expect(page.getByText("0.00").query()).toBeNull()
  await expect.element(page.getByText("Profile Link")).toBeVisible()
  await expect.element(page.getByRole("button", { name: "Get tips" })).toBeVisible()
  fetchTotals.mockResolvedValueOnce({ ...earned, currentAccountBalance: 3 } as never)
  await page.getByRole("button", { name: "Load again" }).click()
  await expect.element(balance).toHaveTextContent("3.00")

  // This time a balance is already on screen. The failure comes as an alert to confirm, and 3.00
  // stays.
  await control("fault", ann, { ...fault, times: 1 })
  api.emitter.emit("onIncome")
  await page.getByRole("button", { name: "Ok" }).click()
  await expect.element(balance).toHaveTextContent("3.00")
})

test("guests see zeros, and load their earnings only by pulling the list down", async () => {
  // Forgets the calls of the earlier tests, as the counts below start from zero.
  fetchTotals.mockClear()
  show(UserType.GUEST)
  await expect.element(balance).toHaveTextContent("0.00")
  expect(fetchTotals).not.toHaveBeenCalled()
  // A pull of 40 is too short to load anything, while 150 causes the first call. The counts add up
  // over both passes.
  for (const [dy, calls] of [
    [40, 0],
    [150, 1],
  ] as const) {
    const finger = await putFinger(balance.element())
    await finger.moveTo({ dy })
    await finger.lift()
    expect(fetchTotals).toHaveBeenCalledTimes(calls)
  }
})
