/*
 * Tests the sheet that sells a product against a local service, with two sessions: `api` is the
 * buyer's, in which the sheet runs, and `seller` creates and changes the products. `beforeAll`
 * signs both in and creates the room they share, so it must finish before `offer` can add a
 * product. The tests then act through the page and observe the result in the two callbacks, which
 * all tests share.
 */
import { beforeAll, expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import type { Message } from "@/data/protocol"
import { Api } from "@/data/services"
import { openSession } from "@/data/services/testSession"
import { Localization, RoomType, sleep } from "@/foundation"
import { control, type SignedIn, signIn } from "@/testing/localService"
import { renderScreen } from "@/testing/renderScreen"
import { BuyingProduct } from "."

const api = Api.getInstance()
let seller: Api
let buyer: SignedIn
let roomId: string
const [onHide, onOpenPayment] = [vi.fn(), vi.fn()]

beforeAll(async () => {
  await Localization.setLocale("en")
  buyer = await signIn("Ben")
  await api.initSession({ token: buyer.token })
  seller = (await openSession()).api
  const contacts = [String(buyer.id)]
  const { data } = await seller.http.createRoom({ type: RoomType.CHANNEL, name: "Shop", contacts })
  roomId = data.id
})

/**
 * The quantity is the stock. An order starts with 1, so two presses of plus reach the limit of 3.
 */
const bowl = { description: "Blue", price: 5.1, quantity: 3, type: "E_COMMERCE" }

/**
 * Creates a real product as the seller and opens the sheet for it. The fields of `product` come
 * last, so they override those of the bowl.
 */
const offer = async (product: object) => {
  const { data } = await seller.http.createProduct({ ...bowl, roomId, ...product } as never)
  const message = { id: data.id, roomId, content: { productId: data.id } } as Message
  renderScreen(() => <BuyingProduct {...{ roomId, message, onHide, onOpenPayment }} />)
  return { id: data.id, message }
}
const button = (name: string) => page.getByRole("button", { name })

test("a product is ordered with the address that its seller needs", async () => {
  const { message, id } = await offer({ name: "Bowl", shippingPrice: 4 })
  await button("+").click()
  await button("+").click()
  await expect.element(button("+")).toBeDisabled()
  // 3 × 5.10 = 15.30 for the bowls, plus 4.00 for shipping, which is charged once.
  await expect.element(page.getByText("Total amount: $19.30")).toBeVisible()
  // The shipping price makes the address mandatory, so the order can't be confirmed yet.
  await expect.element(button("Confirm order")).toBeDisabled()

  await button("Add address").click()
  // The order below must not shine through.
  const form = page.getByTestId("shipping_address").element().parentElement
  expect(getComputedStyle(form!).backgroundColor).toBe("rgb(255, 255, 255)")
  const fill = (name: string, text: string) => userEvent.fill(page.getByLabelText(name), text)
  // One letter is enough to count as unsaved input, but is still too short for a valid city.
  await fill("City", "B")
  // The first press only leads back to the order.
  for (const _ of ["address", "order"]) {
    history.back()
    await sleep(500)
  }
  await expect.element(page.getByRole("alertdialog")).toHaveTextContent("Leave without saving?")
  await button("No").click()
  await button("Add address").click()
  await fill("Email", "nobody")
  // Errors stay hidden until the first attempt to save.
  expect(page.getByText("Required").query()).toBeNull()
  await button("Save").click()
  // Street, city, state and zip code are missing or shorter than two characters. The country is
  // filled in from the start.
  expect(page.getByText("Required").elements()).toHaveLength(4)
  await expect.element(page.getByLabelText("Email")).toHaveAccessibleDescription(/isn’t valid/)
  await fill("Street address", "Kantstraße 1")
  await fill("City", "Berlin")
  await fill("State/Province/Region", "Berlin")
  await fill("Zip code", "10623")
  // The email is optional: an empty one passes, whereas "nobody" did not.
  await fill("Email", "")
  await button("Save").click()
  await expect.element(button("Kantstraße 1, Berlin, Berlin, United States")).toBeVisible()

  // One request fails, so the first press shows the error and the second one succeeds with the
  // same sheet and address.
  await control("fault", buyer, {
    request: "POST /v1/orders",
    status: 400,
    message: "Busy",
    times: 1,
  })
  await button("Confirm order").click()
  await expect.element(page.getByRole("alert")).toHaveTextContent("Busy")
  expect(onOpenPayment).not.toHaveBeenCalled()
  // Spying starts after the failed attempt and still calls the real method.
  const confirmOrder = vi.spyOn(api.http, "confirmOrder")
  await button("Confirm order").click()
  await expect
    .poll(() => onOpenPayment.mock.lastCall)
    .toEqual([
      {
        type: "Product",
        message,
        order: {
          quantity: 3,
          cost: 19.3,
          currency: "USD",
          orderId: expect.stringMatching(/^\d+$/),
        },
      },
    ])
  expect(onHide).toHaveBeenCalledOnce()
  // The service receives the name of the country, not its code.
  expect(confirmOrder.mock.lastCall).toMatchObject([
    { productId: id, quantity: 3, city: "Berlin", country: "United States" },
  ])
})

test("an order that is confirmed after the sheet was closed opens no payment", async () => {
  // The mock is shared and was called by the test before.
  onOpenPayment.mockClear()
  let reply!: (reply: object) => void
  // The promise stays pending until the test calls `reply`, so the sheet can be closed while the
  // order is on its way. Its callback runs at once, hence `reply` is assigned before it is used.
  const replied = new Promise((resolve) => (reply = resolve))
  vi.spyOn(api.http, "confirmOrder").mockReturnValueOnce(replied as never)
  await offer({ name: "Cup" })
  await expect.element(page.getByText("Shipping method")).toBeVisible()
  await button("Confirm order").click()
  await button("Close").click()
  await expect.element(page.getByTestId("buying_product")).not.toBeInTheDocument()
  reply({ data: { id: 1 } })
  // That something doesn't happen can't be polled for, so the late reply gets some time to take
  // effect.
  await sleep(50)
  expect(onOpenPayment).not.toHaveBeenCalled()
})

test("an order needs the current price, and can't exceed a stock that shrinks meanwhile", async () => {
  await control("fault", buyer, { request: "GET /v1/shop-products*", delay: 300, times: 1 })
  const { id } = await offer({ name: "E-book", quantity: 2 })
  await button("+").click()
  await expect.element(button("Confirm order")).toBeEnabled()
  // Two are chosen when the stock drops to 1, so the order is blocked until minus brings the
  // quantity back to 1.
  await seller.updateProduct({
    id,
    roomId,
    ...bowl,
    name: "E-book",
    quantity: 1,
  } as never)
  await expect.element(button("Confirm order")).toBeDisabled()
  await button("−").click()
  await expect.element(button("Confirm order")).toBeEnabled()
})
