/*
 * Pays through CardProvider in a real browser against a local service, and judges the outcome by
 * the charges which that service reports as well as by what the client returns. The tests share
 * one room that accepts donations, while each test signs in a payer who joins it; the expected
 * counts only hold if that payer starts without charges. `donate` prepares a payment and hands
 * back a function that confirms it, so that a test decides when and how often this happens.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { control, type SignedIn, signIn } from "@/testing/localService"
import { pageOrigin } from "../device"
import { Http } from "../http"
import { CardProvider } from "."

const settings = {
  endpoint: `${pageOrigin}/card-provider`,
  publishableKey: "pk_test_local",
  merchantId: "merchant",
  // The test of the bank's question finds the button by this text.
  cancelText: () => "Cancel",
}
const clientOf = ({ token }: SignedIn) => {
  const client = new Http()
  client.baseURL = `${pageOrigin}/api`
  client.setAuthorization(`Basic ${token}`)
  return client
}

let roomId: number
beforeAll(async () => {
  const creator = clientOf(await signIn("Creator"))
  const room = { type: "CHANNEL", name: "Bakery" }
  roomId = (await creator.post<{ id: number }>("/v1/rooms/channel", room)).data.id
  await creator.patch(`/v1/rooms/${roomId}`, { donationsOn: true })
})

let payer: SignedIn
beforeEach(async () => {
  payer = await signIn()
  await clientOf(payer).post(`/v1/rooms/${roomId}/join`)
  CardProvider.configure(settings)
})
// Removes the fake PaymentRequest, which would otherwise give later tests a wallet.
afterEach(() => vi.unstubAllGlobals())

/** Starts to donate 3 dollars with a card that ends in these digits. */
const donate = async (last4: string) => {
  const card = { number: `4000 0000 0000 ${last4}`, cvc: "123", expMonth: 12, expYear: 40 }
  const { id: paymentMethodId } = await CardProvider.createPaymentMethod({ card })
  const donation = { roomId, amount: 3, currency: "USD" }
  const { data } = await clientOf(payer).post<{ clientSecret: string }>(
    "/v2/payments/stripe/donate",
    donation,
  )
  const payment = { clientSecret: data.clientSecret, paymentMethodId }
  // Not called here: calling `donate` again would make a second donation, while calling this
  // function again repeats the same payment.
  return () => CardProvider.confirmPaymentIntent(payment)
}
const countCharges = async () => (await control<unknown[]>("charges", payer)).length
const refusal = (message: string) => ({
  response: { data: { message: expect.stringContaining(message) } },
})

test("a repeated payment is charged once, and a declined one not at all", async () => {
  const pay = await donate("4242")
  // Covers both kinds of repetition: two confirmations at the same time, then one after the
  // payment is finished.
  await Promise.all([pay(), pay()])
  await pay()
  expect(await countCharges()).toBe(1)
  await expect((await donate("0010"))()).rejects.toMatchObject(refusal("insufficient funds"))
  expect(await countCharges()).toBe(1)
})

test("without an answer, the provider is asked whether the card was charged", async () => {
  // Lost, late and missing answers.
  const charged = await Promise.all(["0069", "0051", "0077"].map(donate))
  // Unlike the three cards above, this one ends uncharged, so its payment must reject while theirs
  // resolve. That makes 3 charges for 4 payments.
  const unheard = await donate("0085")
  await Promise.all([
    ...charged.map((pay) => pay()),
    expect(unheard()).rejects.toMatchObject(refusal("Your card was not charged")),
  ])
  expect(await countCharges()).toBe(3)
  await expect(unheard()).rejects.toMatchObject(refusal("Your card was not charged"))
  expect(await countCharges()).toBe(3)
})

test("a bank's question is shown, and only a confirmed payment is charged", async () => {
  // The frame's title is the host of the bank's page, which is also the host of this page. The
  // locator is only resolved when it is used, so it can be made before the frame exists.
  const question = page.frameLocator(page.getByTitle(location.host))
  const answers = [
    () => question.getByRole("button", { name: "Refuse" }).click(),
    () => page.getByRole("button", { name: "Cancel" }).click(),
  ]
  for (const answer of answers) {
    // The answer has to be given while the payment is pending, because the payment waits for the
    // page to close. Awaiting it first would never end.
    const [outcome] = await Promise.allSettled([(await donate("0044"))(), answer()])
    expect(outcome).toMatchObject({ reason: refusal("Your card was not charged") })
  }
  await Promise.all([
    (await donate("0044"))(),
    question.getByRole("button", { name: "Confirm" }).click(),
  ])
  expect(await countCharges()).toBe(1)
  expect(document.querySelector("iframe")).toBeNull()
})

test("a wallet is only used if the phone has one, and stays open until the payment is made", async () => {
  await CardProvider.completeWalletPayment()
  expect(await CardProvider.hasWallet()).toBe(false)

  const complete = vi.fn(async () => {})
  const details = { paymentMethodData: { tokenizationData: { token: "tok_4242" } } }
  const show = vi.fn(async () => ({ details, complete }))
  // It extends EventTarget because opening the wallet adds a listener to the request. `show` is
  // shared by all instances, so that its outcome can be changed below.
  vi.stubGlobal(
    "PaymentRequest",
    class extends EventTarget {
      canMakePayment = async () => true
      show = show
    },
  )
  CardProvider.configure({ ...settings })
  expect(await CardProvider.hasWallet()).toBe(true)
  const request = { amount: "3.00", currency: "USD", label: "Tip" }
  expect(await CardProvider.requestWalletPayment(request)).toEqual({ tokenId: "tok_4242" })
  expect(complete).not.toHaveBeenCalled()
  await CardProvider.cancelWalletPayment()
  // The cancellation has already closed the wallet and forgotten it, so this call must not report
  // a second result.
  await CardProvider.completeWalletPayment()
  expect(complete).toHaveBeenCalledExactlyOnceWith("fail")

  show.mockRejectedValue(new DOMException("The user closed the wallet", "AbortError"))
  await expect(CardProvider.requestWalletPayment(request)).rejects.toMatchObject({
    code: "cancelled",
  })
})
