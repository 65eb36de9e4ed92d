/*
 * Drives the monetization screen in a browser against a local service. Each test gets a new group,
 * no leftover faults and an empty list of navigation calls. Tests press switches and rows, then
 * check either the room as the service returns it or the recorded calls to `Navigation.navigate`.
 * Faults set through `control` replace or delay single replies, and have to be set before the
 * request they are meant for.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { api, signInForAll } from "@/data/hooks/testSession"
import { createGroup } from "@/data/services/testSession"
import { DEFAULT_DONATION_MESSAGE, Localization, PaymentRule } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { EditScreen } from "@/screens/edit"
import { control } from "@/testing/localService"
import { renderScreen } from "@/testing/renderScreen"
import { MonetizationRoomScreen } from "."

const viewer = signInForAll()
// The tests find switches and rows by their English names.
beforeAll(() => Localization.setLocale("en"))

/**
 * Navigation is only recorded, so the tested screen stays mounted and the parameters can be
 * inspected.
 */
const navigate = vi.spyOn(Navigation, "navigate").mockResolvedValue(undefined)
/**
 * Assigned again before each test. The helpers below read it when they are called, so they get the
 * current group.
 */
let roomId = ""
beforeEach(async () => {
  navigate.mockClear()
  await control("clear-faults", viewer.account!)
  roomId = await createGroup(api)
})

const open = () => renderScreen(MonetizationRoomScreen, { roomId })
/**
 * The exact match keeps a short name such as "Tips" from also finding a longer one that contains
 * it.
 */
const switchOf = (name: string) => page.getByRole("switch", { name, exact: true })
const row = (name: string | RegExp) => page.getByRole("button", { name })
/**
 * Asks the service itself, so a check can't pass merely because the screen has already moved its
 * switch. Saving takes time after a click, hence the polling in the tests.
 */
const fetchRoom = async () => (await api.http.getRoomById(roomId)).data

/** The service's reply when somebody asks for the earnings. */
const earn = (amounts: object) =>
  control("fault", viewer.account!, {
    request: "GET /v1/payments/my-amount*",
    status: 200,
    body: JSON.stringify({ ...NOTHING, ...amounts }),
  })
/**
 * A complete reply with zeros, so that a test names only the amounts it cares about.
 */
const NOTHING = {
  pelnoFee: 0,
  providerFee: 0,
  likesAmount: 0,
  donateAmount: 0,
  totalNetAmount: 0,
  paidPostsAmount: 0,
  totalGrossAmount: 0,
  shopProductAmount: 0,
  subscriptionAmount: 0,
}

// Walks `paymentRule` through SUBSCRIPTION, PAID and FREE.
test("subscriptions include the shop, which stays on without them", async () => {
  open()
  await switchOf("Subscriptions").click()
  await expect.element(switchOf("Shop")).toBeChecked()
  await expect.element(switchOf("Shop")).toBeDisabled()
  await expect.poll(fetchRoom).toMatchObject({ paymentRule: "SUBSCRIPTION", isFree: false })
  await switchOf("Subscriptions").click()
  await expect.element(switchOf("Shop")).toBeEnabled()
  await expect.poll(fetchRoom).toMatchObject({ paymentRule: "PAID" })
  await switchOf("Shop").click()
  await expect.poll(fetchRoom).toMatchObject({ paymentRule: "FREE" })
})

test("one switch covers tips and donations, and moves back if the service refuses", async () => {
  // Only one of the two flags is on, which must be enough to show the shared switch as on.
  await api.updateRoom({ id: roomId, donationsOn: false, paidLikesOn: true })
  open()
  await expect.element(switchOf("Tips")).toBeChecked()
  // Limited to one reply, so the first press is refused and the second one, after the alert, is
  // saved.
  await control("fault", viewer.account!, {
    request: "PATCH /v1/rooms/*",
    status: 400,
    times: 1,
    message: "Not now",
  })
  await switchOf("Tips").click()
  await expect.element(page.getByRole("alertdialog")).toHaveTextContent("Not now")
  await page.getByRole("button", { name: "OK" }).click()
  await expect.element(switchOf("Tips")).toBeChecked()
  // The switch was on again, so this press turns both flags off, including the one that was off
  // from the start.
  await switchOf("Tips").click()
  await expect.poll(fetchRoom).toMatchObject({ donationsOn: false, paidLikesOn: false })
})

test("earnings lead to the people who have paid", async () => {
  // The total row shows 0.1 + 0.2 as "0.30".
  await earn({ donateAmount: 0.1, likesAmount: 0.2 })
  open()
  await expect.element(page.getByText("0.30")).toBeVisible()
  await row(/^Community tips/).click()
  await row(/^Post tips/).click()
  // The calls are compared in order, first donations, then tips. The clicks on the totals are the
  // only navigation expected here.
  expect(navigate.mock.calls).toEqual([
    ["DonorList", { roomId, type: "donate" }],
    ["DonorList", { roomId, type: "tip" }],
  ])
  // Nobody has paid for a product.
  await expect.element(row(/^Total earnings/)).not.toBeInTheDocument()
})

test("no switch moves when the earnings arrive", async () => {
  // Delays the reply without changing it, which leaves time to measure the layout before the
  // amounts arrive.
  await control("fault", viewer.account!, { request: "GET /v1/payments/my-amount*", delay: 1000 })
  open()
  const subscriptions = await switchOf("Subscriptions").findElement()
  const before = subscriptions.getBoundingClientRect().top
  // "0.00" shows that the amounts have arrived, since an unknown amount is a blank. Measuring
  // again earlier would prove nothing.
  await expect.element(page.getByText("0.00").first()).toBeVisible()
  expect(subscriptions.getBoundingClientRect().top).toBe(before)
})

test("unknown earnings aren't shown as zero", async () => {
  // The request fails, so the amounts stay undefined and the rows keep their blank.
  await control("fault", viewer.account!, {
    request: "GET /v1/payments/my-amount*",
    status: 400,
    message: "Try later",
  })
  open()
  await expect.element(page.getByRole("alert")).toHaveTextContent("Try later")
  await expect.element(page.getByText("0.00")).not.toBeInTheDocument()
})

test("plans lead to their editor, which can load them again", async () => {
  await api.updateRoom({ id: roomId, paymentRule: PaymentRule.SUBSCRIPTION })
  const addPlan = (name: string) =>
    api.http.putProductPrice({
      product: { roomId, name, description: "All posts" },
      price: { price: 4, interval: "MONTH", intervalCount: 1 },
    } as never)
  await addPlan("Monthly")
  open()
  await row(/^Monthly/).click()
  await row("Add option").click()
  // The clicks happen in this order, so the first call belongs to the saved plan and the second to
  // the new one.
  const [[, edited], [, added]] = navigate.mock.calls as unknown as [Call, Call]
  expect(edited).toMatchObject({ roomId, productPrice: { price: 4 } })
  expect(added.productPrice).toBeUndefined()
  await addPlan("Yearly")
  // Stands in for the editor, which calls this function after a change. The new plan then has to
  // appear on the screen that is still open.
  await added.refetchProductPrices()
  await expect.element(row(/^Yearly/)).toBeVisible()
})
type Call = [name: string, { productPrice?: object; refetchProductPrices: () => Promise<void> }]

test("admins only look", async () => {
  // Subscriptions and donations are on and have earned something, so the rows checked below exist
  // and could be pressed.
  await api.updateRoom({ id: roomId, paymentRule: PaymentRule.SUBSCRIPTION, donationsOn: true })
  await earn({ donateAmount: 3, subscriptionAmount: 4 })
  // Otherwise the service's reply would replace the roles below.
  await control("fault", viewer.account!, { request: "GET /v1/rooms/*", status: 400 })
  open()
  // Waits until the screen is open with full rights, so the disabled controls below must result
  // from the change of roles.
  await expect.element(row("Add option")).toBeEnabled()
  const { id } = viewer.account!
  // The viewer becomes an admin of somebody else's room. Saving to the local database is enough to
  // update the open screen.
  api.db.save("Room", { id: roomId, creatorId: "1", admins: [String(id)], assistants: [] })
  for (const name of ["Shop", "Tips", "Subscriptions"])
    await expect.element(switchOf(name)).toBeDisabled()
  for (const name of ["Add option", /^Community tips/])
    await expect.element(row(name)).toBeDisabled()
  // Without the right to edit, the message has no press handler at all, so it is no button and not
  // just a disabled one.
  await expect.element(row(/personal message/)).not.toBeInTheDocument()
  // The dashboard stays reachable for admins. Only the subscriptions' total matches: the shop has
  // earned nothing, and the donations' total has no handler.
  await expect.element(row(/^Total earnings/)).toBeEnabled()
})

test("an empty message to donors restores the translated text, which can also be adopted", async () => {
  await api.updateRoom({ id: roomId, donationsOn: true })
  // Navigation is mocked, so the edit screen is rendered by hand with the parameters of the last
  // call.
  const edit = async () => {
    open()
    await row(/personal message/).click()
    renderScreen(EditScreen, navigate.mock.lastCall![1])
  }
  // Locators look for their element on each use, so they can be defined before the edit screen is
  // open.
  const field = page.getByRole("textbox")
  const save = row("Save")
  const message = async () => (await fetchRoom()).donationMessage

  // The displayed default text differs from the stored field, so it can be saved unchanged and
  // becomes the room's own text.
  await edit()
  await save.click()
  await expect.poll(message).toMatch(/^Thank you for tipping to my group/)
  await edit()
  // The text is now stored literally, so the unchanged field equals it and there is nothing to
  // save.
  await expect.element(save).toBeDisabled()
  await field.fill(" \n ")
  await save.click()
  await expect.poll(message).toBe(DEFAULT_DONATION_MESSAGE)
  await edit()
  // The stored constant is shown as the translated text again, not as it is stored.
  await expect.element(field).toHaveValue(expect.stringMatching(/^Thank you for tipping/))
  await field.fill(" You are great\n")
  await save.click()
  await expect.poll(message).toBe("You are great")
})
