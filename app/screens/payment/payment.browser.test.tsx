import { useState } from "react"
import { afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import type { Message } from "@/data/protocol"
import { Api } from "@/data/services"
import { openSession, whenSynced } from "@/data/services/testSession"
import {
  getUnsettledPaymentsKey,
  Localization,
  MessageType,
  PaymentRule,
  PaymentType,
  RoomType,
  Storage,
} from "@/foundation"
import { AlertHost } from "@/platform/dialogs"
import { CardProvider } from "@/platform/payments"
import { type SignedIn, signIn, turn } from "@/testing/localService"
import { render } from "@/testing/render"
import { Button } from "@/ui"
import { Payment, type PaymentProps } from "."

const api = Api.getInstance()
let creator: Api
let payer: SignedIn
let roomId: string

beforeAll(async () => {
  await Localization.setLocale("en")
  creator = (await openSession(await signIn("Ann Lee"))).api
  await whenSynced(creator)
})

beforeEach(async () => {
  payer = await signIn("Ben")
  await api.initSession({ token: payer.token })
  await whenSynced(api)
  const contacts = [String(payer.id)]
  const { data: room } = await creator.http.createRoom({
    type: RoomType.CHANNEL,
    name: "Lakes",
    contacts,
  })
  roomId = room.id
  const rules = { paymentRule: PaymentRule.PAID, donationsOn: true, paidLikesOn: true }
  await creator.updateRoom({ id: roomId, ...rules })
  await Promise.all([creator.syncRooms(), api.syncRooms()])
  onSuccess.mockClear()
})
afterEach(async () => {
  vi.restoreAllMocks()
  render(null)
  await api.destroySession(false)
})

const onSuccess = vi.fn()
const sheet = page.getByTestId("payment_sheet")
const method = (name: string) => sheet.getByRole("button", { name, exact: true })
const open = () => page.getByRole("button", { name: "Open" }).click()
const charges = () => turn<{ amount: number }[]>("charges", payer)
const closed = () => expect.element(sheet).not.toBeInTheDocument()

const Caller = (props: Partial<PaymentProps>) => {
  const [isVisible, setVisible] = useState(false)
  return (
    <>
      <Button title="Open" onPress={() => setVisible(true)} />
      <Payment
        paymentType={PaymentType.Donate}
        roomId={roomId}
        {...props}
        isVisible={isVisible}
        onHide={() => setVisible(false)}
        onSuccess={onSuccess}
      />
      <AlertHost />
    </>
  )
}

/** The same as the user would do with the form for new cards. */
const saveCard = async (last4: string) => {
  const card = { number: `4000 0000 0000 ${last4}`, cvc: "123", expMonth: 12, expYear: 40 }
  const { id } = await CardProvider.createPaymentMethod({ card })
  await api.attachPaymentMethod({ paymentMethodId: id })
  return id
}

const receiveMessage = async (fields: object): Promise<Message> => {
  const topicId = creator.db.getCollection("Topic").filtered("roomId == $0", roomId).at(0)!.id
  const text = { type: MessageType.TEXT, content: { message: "Sunrise" } }
  await creator.addRoomMessage({ roomId, topicId, ...text, ...fields })
  const messages = api.db
    .getCollection("Message")
    .filtered("roomId == $0 AND type == $1", roomId, "TEXT")
  return vi.waitFor(() => {
    expect(messages.at(0)?.uuid).toBeTruthy()
    return messages.at(0)!
  })
}

test("a tip is charged once, after another card was declined", async () => {
  await saveCard("0002")
  await saveCard("4242")
  render(<Caller paymentType={PaymentType.PaidLike} message={await receiveMessage({})} />)
  await open()
  await method("visa *0002").click()
  await expect.element(sheet.getByRole("alert")).toHaveTextContent("Your card was declined.")
  await sheet.getByRole("radio", { name: "Custom" }).click()
  await sheet.getByRole("textbox").fill("2,5")
  await sheet.getByRole("button", { name: "OK" }).click()
  await expect.element(sheet.getByRole("radio", { name: "$2.50" })).toBeChecked()
  await method("visa *4242").dblClick()
  await closed()
  expect(await charges()).toMatchObject([{ type: "tip", amount: 2.5, currency: "USD" }])
  expect(onSuccess).toHaveBeenCalledExactlyOnceWith({
    data: undefined,
    message: expect.stringContaining("Ann Lee"),
  })
})

test("closing the sheet doesn't interrupt the payment, and opening it again can't repeat it", async () => {
  await saveCard("4242")
  render(<Caller paymentType={PaymentType.PaidLike} message={await receiveMessage({})} />)
  await turn("fault", payer, { request: "POST /v2/payments/stripe/pay", delay: 1500, times: 1 })
  await open()
  await method("visa *4242").click()
  await sheet.getByRole("button", { name: "Close" }).click()
  await closed()
  await open()
  await expect.element(sheet.getByRole("radio", { name: "$3.00" })).toBeDisabled()
  expect(method("visa *4242").query()).toBeNull()
  await closed()
  expect(await charges()).toHaveLength(1)
  expect(onSuccess).toHaveBeenCalledOnce()
})

test("the user learns the outcome after leaving the screen", async () => {
  await saveCard("0002")
  await saveCard("4242")
  const message = await receiveMessage({})
  for (const [card, outcome] of [
    ["visa *0002", "Your card was declined."],
    ["visa *4242", "You just supported an independent creator Ann Lee"],
  ] as const) {
    render(<Caller paymentType={PaymentType.PaidLike} message={message} />)
    await turn("fault", payer, { request: "POST /v2/payments/stripe/pay", delay: 500, times: 1 })
    await open()
    await method(card).click()
    render(<AlertHost />)
    const alert = page.getByRole("alertdialog")
    await expect.element(alert).toHaveTextContent(outcome)
    await alert.getByRole("button").click()
    await expect.element(alert).not.toBeInTheDocument()
  }
  expect(await charges()).toHaveLength(1)
})

test("nothing is charged if the price is no longer the one in the sheet", async () => {
  await saveCard("4242")
  const post = await receiveMessage({ paymentRule: PaymentRule.PAID, viewCost: 4, currency: "EUR" })
  const { getClientSecret } = api
  vi.spyOn(api, "getClientSecret").mockImplementationOnce(async function (this: Api, payment) {
    return { ...(await getClientSecret.call(this, payment)), amount: 5 }
  })
  render(<Caller paymentType={PaymentType.PayPerPost} message={post} />)
  await open()
  await method("visa *4242").click()
  await expect.element(sheet.getByRole("alert")).toHaveTextContent("The price is now €5.00.")
  expect(await charges()).toEqual([])
  await method("visa *4242").click()
  await closed()
  expect(await charges()).toMatchObject([{ amount: 4, currency: "EUR" }])
})

test("a subscription whose answer got lost is charged once, with the discount", async () => {
  await saveCard("4242")
  await creator.updateRoom({ id: roomId, paymentRule: PaymentRule.SUBSCRIPTION })
  const coupon = { percentOff: 33, discountFrom: new Date(0).toISOString(), isInfinite: true }
  await creator.http.putProductPrice({
    product: { roomId, name: "Monthly", description: "All posts" },
    price: {
      price: 9.99,
      currency: "USD",
      interval: "MONTH",
      intervalCount: 1,
      type: "RECURRING",
      coupon,
    },
  })
  const { prices } = (await api.http.getActiveProductPrices({ roomId })).data
  const request = "POST /v1/subscriptions/subscribe/*"
  await turn("fault", payer, { request, isCarriedOut: true, drop: true, times: 1 })
  render(<Caller paymentType={PaymentType.Subscription} productPrice={prices?.[0]} />)
  await open()
  await expect.element(sheet.getByText("$6.69")).toBeVisible()
  await method("visa *4242").click()
  await closed()
  expect(await charges()).toMatchObject([{ type: "subscription", amount: 6.69 }])
  const { data, message } = onSuccess.mock.lastCall![0]
  expect({ state: data.state, message }).toEqual({
    state: "ACTIVE",
    message: expect.stringContaining("Lakes"),
  })
})

test("after a reload, the user learns which payments were made, and the others are given up", async () => {
  const donate = async () => {
    const donation = { type: PaymentType.Donate, roomId, amount: 3, currency: "USD" } as const
    return api.getClientSecret(donation)
  }
  const [made, open] = [await donate(), await donate()]
  const paymentMethodId = await saveCard("4242")
  await CardProvider.confirmPaymentIntent({ clientSecret: made.clientSecret, paymentMethodId })
  const stored = [
    { id: made.id, receipt: "Made" },
    { id: open.id, receipt: "Not made" },
  ]
  const key = getUnsettledPaymentsKey(String(payer.id))
  await Storage.setItem(key, JSON.stringify(stored))
  render(<Caller />)
  await expect.poll(() => Storage.getItem(key)).toBe("[]")
  expect(onSuccess.mock.calls).toEqual([[{ message: "Made" }]])
  const late = CardProvider.confirmPaymentIntent({
    clientSecret: open.clientSecret,
    paymentMethodId,
  })
  await expect(late).rejects.toThrow()
  expect(await charges()).toHaveLength(1)
})
