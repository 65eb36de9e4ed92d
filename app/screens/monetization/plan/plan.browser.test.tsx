/*
 * Drives AddProductPriceScreen in a browser against a local service, from filling in a new plan to
 * deactivating it. The first two tests share one room and depend on their order: the first leaves
 * behind the plan that the second opens and removes. Navigation.close and the refetch callback are
 * mocks, so the tests count calls instead of watching the app navigate.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { api, signInForAll } from "@/data/hooks/testSession"
import { Localization, RoomType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { control, signIn } from "@/testing/localService"
import { renderScreen } from "@/testing/renderScreen"
import { AddProductPriceScreen } from "."

const viewer = signInForAll()
const close = vi.spyOn(Navigation, "close").mockResolvedValue(undefined)
const refetchProductPrices = vi.fn()
let roomId = ""

beforeAll(async () => {
  // The tests find fields, buttons and messages by their English wording.
  await Localization.setLocale("en")
  roomId = (await api.createRoom({ type: RoomType.GROUP, name: "Bakers" })).data.id
})
beforeEach(() => {
  // The mocks live as long as the module, so without clearing, the counts of one test would add to
  // those of the next.
  close.mockClear()
  refetchProductPrices.mockClear()
})

const plans = async () => (await api.getActiveProductPrices({ roomId })).data.prices ?? []
const field = (name: string) => page.getByRole("textbox", { name })
/**
 * Without exact, a name also matches as part of a longer one, so "Deactivate" would fit a button
 * called "Deactivate option" too.
 */
const button = (name: string) => page.getByRole("button", { name, exact: true })

test("a plan with a discount is created once, after the user has confirmed", async () => {
  renderScreen(AddProductPriceScreen, { roomId, refetchProductPrices })
  await button("Save").click()
  await expect.element(field("Cost")).toHaveAccessibleDescription("This field is required")
  await userEvent.fill(field("Subscription name"), "Gold")
  await userEvent.fill(field("Description"), "Everything")
  await userEvent.fill(field("Cost"), "12,5")
  await button("Set discount").click()
  await userEvent.selectOptions(page.getByLabelText("Discount type"), "Amount")
  await userEvent.fill(field("Value"), "12.5")
  await expect.element(field("Value")).toHaveAccessibleDescription(/less than cost/)
  await userEvent.fill(field("Value"), "2.5")
  await button("No end date").click()

  await button("Save").click()
  await button("Go back").last().click()
  expect(await plans()).toEqual([])
  const request = "POST /v1/subscriptions/*"
  // The faults are used up in the order they are set: the first submit is refused with "Not now",
  // and the second one gets the 502.
  await control("fault", viewer.account!, { request, status: 400, message: "Not now", times: 1 })
  // Afterwards, the service creates the plan, but its answer gets lost.
  await control("fault", viewer.account!, { request, status: 502, isCarriedOut: true, times: 1 })
  const submit = async (cost: string) => {
    await userEvent.fill(field("Cost"), cost)
    await button("Save").click()
    await button("Submit").click()
  }
  for (const failure of ["Not now", "Something went wrong"]) {
    // Both failing submits ask for 125 and the last one for 12.5, so the price found at the end
    // tells which request it came from.
    await submit("125")
    await expect.element(page.getByText(failure)).toBeVisible()
  }
  await submit("12.5")
  await expect.poll(() => close.mock.calls.length).toBe(1)
  // Of three submits, only the successful one may refetch.
  expect(refetchProductPrices).toHaveBeenCalledOnce()
  // The length of the array is compared as well. The plan created at 125 must therefore have given
  // way to the one at 12.5 instead of standing beside it.
  expect(await plans()).toMatchObject([{ price: 12.5, coupon: { amountOff: 2.5 } }])
})

test("a saved plan can only be deactivated", async () => {
  // Taken from the previous test. Run alone, this test would get undefined here and open the
  // screen without a plan.
  const [productPrice] = await plans()
  renderScreen(AddProductPriceScreen, { roomId, productPrice, refetchProductPrices })
  await expect.element(field("Cost")).toHaveValue("12.5")
  await expect.element(field("Cost")).toHaveAttribute("readonly")
  await expect.element(button("Save")).not.toBeInTheDocument()
  await page.getByTestId("deactivate").click()
  await button("Deactivate").click()
  await expect.poll(() => close.mock.calls.length).toBe(1)
  expect(await plans()).toEqual([])
})

test("only the creator and assistants of a room can open its plans", async () => {
  const ben = await signIn("Ben")
  const room = await control<{ id: number }>("group", ben, { name: "Of Ben", members: 2 })
  renderScreen(AddProductPriceScreen, { roomId: String(room.id) })
  // Waiting for the close first gives the next check a meaning: right after rendering, the screen
  // could be absent just because it hasn't appeared yet.
  await expect.poll(() => close.mock.calls.length).toBe(1)
  await expect.element(page.getByTestId("add_product_price")).not.toBeInTheDocument()
})
