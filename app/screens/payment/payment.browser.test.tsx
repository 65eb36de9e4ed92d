/*
 * Drives the payment sheet in a browser as a buyer would, against a local service whose faults and
 * recorded charges the tests control. A creator stays signed in for the whole run, while a payer
 * and a room are set up before each test. `Caller` opens the sheet like a screen of the app, and
 * `Outcomes` adds what the shell shows, so a result can be seen after the sheet has gone. The
 * tests compare what the user sees with what the service has charged.
 */
import { useState } from "react"
import { afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import type { AppointmentInvite, Message } from "@/data/protocol"
import { Api } from "@/data/services"
import { openSession, whenSynced } from "@/data/services/testSession"
import {
  AppointmentState,
  getUnsettledPaymentsKey,
  Localization,
  MessageType,
  PaymentRule,
  PaymentType,
  RoomType,
  SharedStorage,
  sleep,
} from "@/foundation"
import { AlertHost } from "@/platform/dialogs"
import { CardProvider } from "@/platform/payments"
import { PaymentSubscribe } from "@/shell/subscribers/PaymentSubscribe"
import { control, type SignedIn, signIn } from "@/testing/localService"
import { render } from "@/testing/render"
import { Button } from "@/ui"
import { Payment, type PaymentProps } from "."

/**
 * The payer uses the shared instance and the creator a session of its own, so that both can be
 * signed in at the same time.
 */
const api = Api.getInstance()
let creator: Api
let payer: SignedIn
let roomId: string

beforeAll(async () => {
  // The tests find buttons and messages by their English texts.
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
  // Kept outside the hook because `Caller` and the helpers read it when they run. It has to be set
  // before anything is rendered.
  roomId = room.id
  const rules = { paymentRule: PaymentRule.PAID, donationsOn: true, paidLikesOn: true }
  await creator.updateRoom({ id: roomId, ...rules })
  // Fetched after the rules were changed, so that neither side starts a test with the room as it
  // was first created.
  await Promise.all([creator.syncRooms(), api.syncRooms()])
  onSuccess.mockClear()
})
// The screen is removed before the session ends, so that the components of a finished test don't
// react to the sign-out.
afterEach(async () => {
  vi.restoreAllMocks()
  render(null)
  await api.destroySession(false)
})

const onSuccess = vi.fn()
const sheet = page.getByTestId("payment_sheet")
/**
 * Exact, because "Pay" is also a part of "Google Pay".
 */
const method = (name: string) => sheet.getByRole("button", { name, exact: true })
const open = () => page.getByRole("button", { name: "Open" }).click()
/**
 * Asks the service and not the app, so a charge that the app doesn't know about is found too.
 */
const charges = () => control<{ amount: number }[]>("charges", payer)
const closed = () => expect.element(sheet).not.toBeInTheDocument()

/**
 * The visibility and the callbacks come after `props`, so a test can't replace them. The type and
 * the room come before, so it can: an explicit `roomId={undefined}` opens the sheet without a
 * room.
 */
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
      <Outcomes />
    </>
  )
}

/** What the shell shows above all screens. */
const Outcomes = () => (
  <>
    <AlertHost />
    <PaymentSubscribe />
  </>
)

/**
 * Any part of the receipt is enough to find it.
 */
const receipt = (text: string) => page.getByRole("status").filter({ hasText: text })

/** The same as the user would do with the form for new cards. */
const saveCard = async (last4: string) => {
  // The last four digits decide what happens to the card in these tests: 0002 is declined, 4242 is
  // charged, and 0051 is charged after a while.
  const card = { number: `4000 0000 0000 ${last4}`, cvc: "123", expMonth: 12, expYear: 40 }
  const { id } = await CardProvider.createPaymentMethod({ card })
  await api.attachPaymentMethod({ paymentMethodId: id })
  return id
}

/**
 * Sends a message as the creator and returns the payer's copy, because the sheet works with the
 * data of the payer. Expects one message of a type in the room, since it takes the first.
 */
const receiveMessage = async (fields: object): Promise<Message> => {
  // Relies on the rooms having been synced before the test. Without a topic, reading `id` would
  // throw.
  const topicId = creator.db.getCollection("Topic").filtered("roomId == $0", roomId).at(0)!.id
  const message = { type: MessageType.TEXT, content: { message: "Sunrise" }, ...fields }
  await creator.addRoomMessage({ roomId, topicId, ...message })
  const messages = api.db
    .getCollection("Message")
    .filtered("roomId == $0 AND type == $1", roomId, message.type)
  // The message arrives some time after it was sent, so the payer's database is asked until it is
  // there with its `uuid`. The test of the changed price needs that to update the post.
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
  // Typed with a comma. `InputField` would get NaN from `Number("2,5")`, so `PriceInput` has to
  // hand over "2.5", which then becomes "2.50".
  await sheet.getByRole("textbox").fill("2,5")
  await sheet.getByRole("button", { name: "OK" }).click()
  await expect.element(sheet.getByRole("radio", { name: "$2.50" })).toBeChecked()
  // The second click comes while the first payment is being made, and must not start another one.
  await method("visa *4242").dblClick()
  await closed()
  // `toMatchObject` also compares the length of the array, so this rules out a second charge as
  // well as one for the declined card.
  expect(await charges()).toMatchObject([{ type: "tip", amount: 2.5, currency: "USD" }])
  await expect.element(receipt("Ann Lee. Your tip was successfully sent")).toBeVisible()
  expect(onSuccess).toHaveBeenCalledOnce()
})

test("a new card is saved once, even if the first attempt to pay with it fails", async () => {
  // Only the first payment is refused. By then the new card has already been saved, which is the
  // case this test is about.
  const refusal = { status: 400, message: "Try again.", times: 1 }
  await control("fault", payer, { request: "POST /v2/payments/stripe/pay", ...refusal })
  render(<Caller paymentType={PaymentType.PaidLike} message={await receiveMessage({})} />)
  await open()
  await method("Credit card").click()
  const fill = (name: string, text: string) => sheet.getByRole("textbox", { name }).fill(text)
  await fill("Card number", "4242 4242 4242 4242")
  await fill("MM/YY", "12/40")
  await sheet.getByLabelText("CVV").fill("123")
  await fill("Zip code", "10001")
  await method("Pay").click()
  await expect.element(sheet.getByRole("alert")).toHaveTextContent("Try again.")
  expect(await charges()).toEqual([])
  // The code is typed anew, and closing is tried and called off, to show that neither makes the
  // second attempt save the card again.
  await sheet.getByLabelText("CVV").fill("124")
  await method("Close").click()
  await expect.element(page.getByRole("alertdialog")).toHaveTextContent("Leave without saving?")
  await page.getByRole("button", { name: "No" }).click()
  await method("Pay").dblClick()
  await closed()
  expect(await charges()).toHaveLength(1)
  const { cards } = await api.getSavedCards({ roomId, isSubscription: false })
  // Two attempts with different codes must leave one card, not two.
  expect(cards).toHaveLength(1)
})

test("a double tap on the button of a wallet pays once, after a failed payment", async () => {
  // Makes the result independent of the wallets that the browser offers.
  vi.spyOn(CardProvider, "hasWallet").mockResolvedValue(true)
  const ask = vi.spyOn(CardProvider, "requestWalletPayment")
  render(<Caller paymentType={PaymentType.PaidLike} message={await receiveMessage({})} />)
  await open()
  await method("Google Pay").click()
  for (const [last4, outcome] of [
    ["0002", () => expect.element(sheet.getByRole("alert")).toHaveTextContent("declined")],
    ["4242", closed],
  ] as const) {
    // Answers a single request. The card behind the token is declined in the first round and
    // charged in the second.
    ask.mockResolvedValueOnce({ tokenId: `tok_${last4}` })
    // The button that chooses the wallet has the same name as the one that pays, which comes last.
    await method("Google Pay").last().dblClick()
    await outcome()
  }
  // Four clicks in two rounds, but the wallet was asked once in each.
  expect(ask).toHaveBeenCalledTimes(2)
  expect(await charges()).toHaveLength(1)
})

test("the amount of a donation can be typed as soon as the sheet is visible", async () => {
  render(<Caller />)
  await open()
  await expect.element(sheet.getByRole("button", { name: "OK" })).toBeVisible()
  // The keys below go to whatever has the focus, so they have to wait for the field. Otherwise the
  // 7 could get lost.
  await expect.element(sheet.getByRole("textbox")).toHaveFocus()
  await userEvent.keyboard("7{Enter}")
  await expect.element(sheet.getByText("$7.00")).toBeVisible()
})

test("closing the sheet doesn't interrupt the payment, and opening it again can't repeat it", async () => {
  await saveCard("4242")
  render(<Caller paymentType={PaymentType.PaidLike} message={await receiveMessage({})} />)
  // The delay keeps the payment going while the sheet is closed and opened again. Without it, the
  // payment could be over before that.
  await control("fault", payer, { request: "POST /v2/payments/stripe/pay", delay: 1500, times: 1 })
  await open()
  await method("visa *4242").click()
  await sheet.getByRole("button", { name: "Close" }).click()
  await closed()
  await open()
  // While the payment is being made, the amounts are disabled and the saved card isn't offered.
  await expect.element(sheet.getByRole("radio", { name: "$3.00" })).toBeDisabled()
  expect(method("visa *4242").query()).toBeNull()
  // Nobody closes the sheet this time: it goes away by itself when the payment is done.
  await closed()
  expect(await charges()).toHaveLength(1)
  expect(onSuccess).toHaveBeenCalledOnce()
})

test("a buyer who orders the same product again during the payment pays once", async () => {
  await saveCard("4242")
  const cup = { roomId, name: "Cup", description: "Red", price: 7, quantity: 5, type: "E_COMMERCE" }
  const { data: product } = await creator.http.createProduct(cup as never)
  const content = { productId: String(product.id) }
  const message = await receiveMessage({ type: MessageType.SHOP_PRODUCT, content })
  // Called a second time while the first payment is still delayed, like a buyer who goes back to
  // the product and confirms it again.
  const order = async () => {
    const { id } = await api.confirmOrder({ roomId, productId: product.id, quantity: 1 } as never)
    const confirmed = { quantity: 1, cost: 7, orderId: String(id) }
    render(<Caller paymentType={PaymentType.Product} message={message} order={confirmed} />)
    await open()
  }
  await control("fault", payer, { request: "POST /v2/payments/*", delay: 1500, times: 1 })
  await order()
  await method("visa *4242").click()
  await method("Close").click()
  await closed()
  await order()
  await expect.element(sheet.getByRole("progressbar")).toBeVisible()
  expect(method("visa *4242").query()).toBeNull()
  await closed()
  // One cup at 7 is charged once. A second payment would make the array longer and fail the
  // comparison.
  expect(await charges()).toMatchObject([{ type: "Product", amount: 7 }])
})

test("the user learns the outcome after leaving the screen", async () => {
  await saveCard("0002")
  await saveCard("4242")
  const message = await receiveMessage({})
  const failure = page.getByRole("alertdialog").filter({ hasText: "Your card was declined." })
  const success = receipt("You just supported an independent creator Ann Lee")
  // A failure is an alert and a success is a receipt, so the two outcomes are looked up in
  // different ways.
  for (const [card, outcome] of [
    ["visa *0002", failure],
    ["visa *4242", success],
  ] as const) {
    render(<Caller paymentType={PaymentType.PaidLike} message={message} />)
    await control("fault", payer, { request: "POST /v2/payments/stripe/pay", delay: 500, times: 1 })
    await open()
    await method(card).click()
    // Replaces the screen together with its sheet while the payment is delayed, so only the shell
    // is left to report the outcome.
    render(<Outcomes />)
    await expect.element(outcome).toBeVisible()
    // Dismissed, so that the next round doesn't start with the outcome of this one.
    await outcome.getByRole("button").click()
    await expect.element(outcome).not.toBeInTheDocument()
  }
  expect(await charges()).toHaveLength(1)
})

test("the sheet closes when its message is deleted", async () => {
  const message = await receiveMessage({})
  render(<Caller paymentType={PaymentType.PaidLike} message={message} />)
  await open()
  await expect.element(sheet).toBeVisible()
  await creator.deleteMessages({ ids: [message.id] })
  await expect.element(page.getByRole("alertdialog")).toHaveTextContent("was deleted")
  await closed()
})

test("a user who has lost the chat of an appointment learns why they can't pay", async () => {
  const creatorId = String(payer.id)
  const lesson = { id: "1", creatorId, ownerId: creatorId, title: "Lesson", details: "Guitar" }
  // The payer has no room with the id "0", so the chat of this appointment can't be found.
  const place = { roomId: "0", appointmentDate: new Date(), state: AppointmentState.NEW }
  api.db.save("Appointment", { ...lesson, ...place, invites: [] } as never)
  const invite = { id: "1", appointmentId: "1" } as AppointmentInvite
  const explanation = page.getByRole("alertdialog")
  // Right after the sign-in, the chat may not have been fetched yet.
  api.synced = false
  render(<Caller paymentType={PaymentType.AppointmentInvite} roomId={undefined} invite={invite} />)
  await open()
  // That something doesn't appear can't be awaited, so an explanation given too early gets 200 ms
  // to show up.
  await sleep(200)
  await expect.element(explanation).not.toBeInTheDocument()
  // From here on the rooms count as fetched, so a missing chat means that access was lost.
  api.emitter.emit("onSynced", true)
  await expect.element(explanation).toHaveTextContent("no longer have access")
})

test("saved cards that couldn't be loaded can be loaded again", async () => {
  await saveCard("4242")
  // Fails once, so the request made by "Load again" succeeds.
  await control("fault", payer, { request: "GET /v1/payments/my-cards*", status: 500, times: 1 })
  render(<Caller />)
  await open()
  await userEvent.keyboard("7{Enter}")
  await method("Load again").click()
  await expect.element(method("visa *4242")).toBeVisible()
  await expect.element(method("Load again")).not.toBeInTheDocument()
})

test("a price that changes while the sheet is open is only charged after the buyer has seen it", async () => {
  await saveCard("4242")
  const price = { paymentRule: PaymentRule.PAID, viewCost: 4.5, currency: "EUR" }
  const post = await receiveMessage(price)
  render(<Caller paymentType={PaymentType.PayPerPost} message={post} />)
  await open()
  await expect.element(sheet.getByText("€4.50")).toBeVisible()
  await creator.http.updateMessage({ ...post, ...price, roomId, uuid: post.uuid!, viewCost: 450 })
  // The tap has to come when the payer's database already has the new price, although the sheet
  // was opened with €4.50.
  await expect.poll(() => api.db.getById("Message", post.id)?.viewCost).toBe(450)
  await method("visa *4242").click()
  await expect.element(sheet.getByRole("alert")).toHaveTextContent("The price is now €450.00.")
  // The user is impatient, and hasn't read it yet.
  await method("visa *4242").click({ force: true })
  // Two taps so far: the first one only announced the new price, and the second came too early to
  // count as consent.
  expect(await charges()).toEqual([])
  // Exact, because the alert contains "€450.00" too.
  await expect.element(sheet.getByText("€450.00", { exact: true })).toBeVisible()
  await method("visa *4242").click()
  await closed()
  expect(await charges()).toMatchObject([{ amount: 450, currency: "EUR" }])
})

/**
 * Turns the room into one with a subscription and returns the plan as the payer gets it from the
 * service. `terms` can add to the default price or replace parts of it.
 */
const addPlan = async (terms: object) => {
  await creator.updateRoom({ id: roomId, paymentRule: PaymentRule.SUBSCRIPTION })
  const product = { roomId, name: "Monthly", description: "All posts" }
  const price = { price: 9.99, currency: "USD", interval: "MONTH", intervalCount: 1, ...terms }
  await creator.http.putProductPrice({ product, price } as never)
  return (await api.http.getActiveProductPrices({ roomId })).data.prices?.[0]
}

// With `isCarriedOut`, the service makes the subscription although the app gets no proper answer,
// so simply sending the request again could charge twice. In the last case nothing has been made,
// so giving up would leave the buyer without a subscription.
test.each([
  ["got lost", { drop: true, isCarriedOut: true }],
  ["was an error", { status: 500, isCarriedOut: true }],
  ["got lost before it was carried out", { drop: true }],
])("a subscription whose answer %s is charged once, with the discount", async (_, fault) => {
  await saveCard("4242")
  const coupon = { percentOff: 33, discountFrom: new Date(0).toISOString(), isInfinite: true }
  const plan = await addPlan({ coupon })
  await control("fault", payer, {
    ...fault,
    request: "POST /v1/subscriptions/subscribe/*",
    times: 1,
  })
  render(<Caller paymentType={PaymentType.Subscription} productPrice={plan} />)
  await open()
  // 33 percent off 9.99 leaves 6.6933, which is rounded to 6.69. The charge below has to be the
  // same amount.
  await expect.element(sheet.getByText("Today: $6.69.")).toBeVisible()
  await method("visa *4242").click()
  await closed()
  await expect.element(receipt("You have successfully subscribed to Lakes")).toBeVisible()
  expect(await charges()).toMatchObject([{ type: "subscription", amount: 6.69 }])
  // The caller gets the active subscription even though the first answer never arrived as it
  // should.
  expect(onSuccess.mock.calls).toMatchObject([[{ data: { state: "ACTIVE" } }]])
})

test("nobody is charged for a subscription when the connection returns after a long time", async () => {
  // The elements are evaluated in order, so the plan exists before the card is saved. Both are
  // done before the clock is changed.
  const [plan, paymentMethodId] = [await addPlan({}), await saveCard("4242")]
  const request = "POST /v1/subscriptions/subscribe/*"
  // Only the first request fails. A repeated one would succeed and be charged, so an empty list of
  // charges shows that none was carried out.
  await control("fault", payer, { request, status: 503, times: 1 })
  let time = Date.now()
  // Each look at the clock moves it on by an hour, so by the time of a repeat, hours seem to have
  // passed.
  vi.spyOn(Date, "now").mockImplementation(() => (time += 3_600_000))
  const payment = { roomId, receipt: "Paid", delayNote: "" }
  const paying = api.subscriptionSubscribe({ planId: plan!.id, paymentMethodId }, payment)
  await expect(paying).rejects.toThrow()
  expect(await charges()).toEqual([])
})

test("a subscription that has ended while the sheet was open isn't charged unasked", async () => {
  const [plan, paymentMethodId] = [await addPlan({}), await saveCard("4242")]
  // Subscribes without the sheet, which makes the first of the two charges. The current period is
  // then paid, so the sheet has nothing to charge today.
  await api.http.subscriptionSubscribe({ planId: plan!.id, paymentMethodId })
  const [subscription] = (await api.http.getMySubscriptions({ roomId })).data.content
  const terms = { productPrice: plan, subscription }
  render(<Caller paymentType={PaymentType.Subscription} {...terms} />)
  await open()
  await expect.element(sheet.getByText("Nothing to pay today.")).toBeVisible()
  await api.cancelSubscriptionPlan(subscription!.id)
  // Cancelling alone isn't the end of the period that was paid. Once that is over too, the same
  // tap would cost $9.99, and the buyer has to be told first.
  await control("end-period", payer, { roomId })
  await method("visa *4242").click()
  await expect.element(sheet.getByRole("alert")).toHaveTextContent("The price is now $9.99.")
  // Still the one from the preparation: the tap only led to the message about the price.
  expect(await charges()).toHaveLength(1)
  await expect.element(sheet.getByText("Today: $9.99.")).toBeVisible()
  await method("visa *4242").click()
  await closed()
  expect(await charges()).toHaveLength(2)
})

test("a subscription whose payment takes long is confirmed when it is made", async () => {
  await saveCard("0051")
  render(<Caller paymentType={PaymentType.Subscription} productPrice={await addPlan({})} />)
  await open()
  await method("visa *0051").click()
  await expect.element(receipt("Lakes has been successfully sent")).toBeVisible()
  // The first receipt only says that the subscription was sent. It must not claim a payment,
  // because the card hasn't been charged yet.
  expect(await charges()).toEqual([])
  await expect.element(receipt("You have successfully subscribed to Lakes")).toBeVisible()
  expect(await charges()).toHaveLength(1)
})

test("a subscription that the service could not make is reported as failed", async () => {
  await saveCard("4242")
  const plan = await addPlan({ trialPeriodDays: 7 })
  // Without `isCarriedOut`, nothing has been made when the error arrives, so reporting a failure
  // is right and a second tap may try again.
  await control("fault", payer, { request: "POST /v1/subscriptions/*", status: 500, times: 1 })
  render(<Caller paymentType={PaymentType.Subscription} productPrice={plan} isTrialAllowed />)
  await open()
  await expect.element(sheet.getByText("The first 7 days are free.")).toBeVisible()
  await method("visa *4242").click()
  const alert = sheet.getByRole("alert")
  await expect.element(alert).toHaveTextContent("Your subscription could not be processed.")
  await method("visa *4242").click()
  await closed()
  // Empty even after the second attempt has worked, because the first 7 days are free.
  expect(await charges()).toEqual([])
})

test("a visitor who may not join the room learns that, and isn't charged", async () => {
  await saveCard("4242")
  const openRoom = { type: RoomType.CHANNEL, name: "Rivers", opened: true }
  // Replaces the room from the preparation. `addPlan` and `Caller` read this variable, so it has
  // to change before they are used.
  roomId = (await creator.createRoom(openRoom)).data.id
  const plan = await addPlan({})
  // Makes the room known to the payer without joining it, so joining is still to be done when the
  // payment starts.
  await api.peekToRoom({ id: roomId })
  const refusal = { status: 400, message: "The room is full." }
  await control("fault", payer, { request: "POST /v1/rooms/*/join", ...refusal })
  render(<Caller paymentType={PaymentType.Subscription} productPrice={plan} />)
  await open()
  await method("visa *4242").click()
  await expect.element(sheet.getByRole("alert")).toHaveTextContent("The room is full.")
  // The room has to be joined before the card is charged. In the other order, the visitor would
  // have paid for a room they can't enter.
  expect(await charges()).toEqual([])
})

test("after a restart, the user learns which payments were made, and the others are given up", async () => {
  const donation = { type: PaymentType.Donate, roomId, amount: 3, currency: "USD" } as const
  // Two equal donations are prepared, but only `made` is confirmed below. `open` stands for a
  // payment that was interrupted before the card was charged.
  const [made, open] = [await api.getClientSecret(donation), await api.getClientSecret(donation)]
  const paymentMethodId = await saveCard("4242")
  await CardProvider.confirmPaymentIntent({ clientSecret: made.clientSecret, paymentMethodId })
  const plan = await addPlan({})
  await api.http.subscriptionSubscribe({ planId: plan!.id, paymentMethodId })
  // What an earlier run of the app would have left behind: one donation that was made and one that
  // wasn't, then a subscription that exists and one for a room without any.
  const stored = [
    { id: made.id, receipt: "Tip sent" },
    { id: open.id, receipt: "Not sent" },
    { id: "a", receipt: "Subscribed", subscription: { roomId, before: "", since: 0 } },
    { id: "b", receipt: "Not yet", subscription: { roomId: "0", before: "", since: 0 } },
  ]
  const key = getUnsettledPaymentsKey<object>(String(payer.id))
  await SharedStorage.setItem(key, stored)
  const outcome = "POST /v1/payments/stripe/fail"
  // Giving up a payment fails with 500 and then with 429, so the stored list only becomes empty if
  // the app keeps trying.
  for (const status of [500, 429])
    await control("fault", payer, { request: outcome, status, times: 1 })
  render(<Outcomes />)
  await expect.element(receipt("Tip sent")).toBeVisible()
  await expect.element(receipt("Subscribed")).toBeVisible()
  await expect.poll(() => SharedStorage.getItem(key)).toEqual([])
  // "Not" would match both "Not sent" and "Not yet".
  expect(receipt("Not").query()).toBeNull()
  const { clientSecret } = open
  const late = CardProvider.confirmPaymentIntent({ clientSecret, paymentMethodId })
  // A payment that was given up must not be charged later, even by someone who still has its
  // secret.
  await expect(late).rejects.toThrow()
  expect(await charges()).toHaveLength(2)
})

test("after a refusal, a payment only fails if the card isn't being charged all the same", async () => {
  const donation = { type: PaymentType.Donate, roomId, amount: 3, currency: "USD" } as const
  const { id: paymentId, clientSecret } = await api.getClientSecret(donation)
  const paymentMethodId = await saveCard("4242")
  // Taken before the spy replaces it, so that the mock can still make the real payment.
  const { confirmPaymentIntent } = CardProvider
  // The card is charged first and the error is thrown afterwards, so the error alone doesn't prove
  // that the payment failed.
  vi.spyOn(CardProvider, "confirmPaymentIntent").mockImplementationOnce(async (payment) => {
    await confirmPaymentIntent(payment)
    throw new Error("Busy")
  })
  const request = "POST /v1/payments/stripe/fail"
  const body = JSON.stringify({ state: "PROCESSING" })
  // The service answers twice that the payment is still being processed. The app has to ask on
  // until the outcome is settled.
  await control("fault", payer, { request, status: 200, body, times: 2 })
  render(<Outcomes />)
  await api.confirmPayment({ paymentId, clientSecret, paymentMethodId, receipt: "Tip sent" })
  await expect.element(receipt("Tip sent")).toBeVisible()
})

test("a user who signs out during a payment learns the outcome at the next sign-in", async () => {
  const donation = { type: PaymentType.Donate, roomId, amount: 3, currency: "USD" } as const
  const { id: paymentId, clientSecret } = await api.getClientSecret(donation)
  const paymentMethodId = await saveCard("4242")
  const { confirmPaymentIntent } = CardProvider
  // Another user signs in between the start of the payment and the charge, so the payment ends in
  // a session that isn't the payer's.
  vi.spyOn(CardProvider, "confirmPaymentIntent").mockImplementationOnce(async (payment) => {
    await api.destroySession(true)
    await api.initSession({ token: (await signIn("Cat")).token })
    await confirmPaymentIntent(payment)
  })
  render(<Outcomes />)
  await api.confirmPayment({ paymentId, clientSecret, paymentMethodId, receipt: "Tip sent" })
  await whenSynced(api)
  // The other user must not see the receipt. It appears below, when the payer signs in again with
  // the same token.
  expect(receipt("Tip sent").query()).toBeNull()
  await api.destroySession(true)
  await api.initSession({ token: payer.token })
  await expect.element(receipt("Tip sent")).toBeVisible()
})

test("the receipt of a subscription waits for the account that has paid", async () => {
  const [plan, paymentMethodId] = [await addPlan({}), await saveCard("4242")]
  const request = "GET /v1/subscriptions/my*"
  // The delayed answer leaves time to change the account while the subscription is still being
  // confirmed.
  await control("fault", payer, { request, delay: 1000, times: 1 })
  const payment = { roomId, receipt: "Subscribed", delayNote: "" }
  // Not awaited yet, because the account has to change while this is running.
  const paying = api.subscriptionSubscribe({ planId: plan!.id, paymentMethodId }, payment)
  await api.destroySession(false)
  await api.initSession({ token: (await signIn("Cat")).token })
  await paying
  // Looked up under the id of the payer, although another user is signed in by now.
  const waiting = await SharedStorage.getItem(getUnsettledPaymentsKey<object>(String(payer.id)))
  expect(waiting).toMatchObject([{ receipt: "Subscribed" }])
})

test("a payment that is still being prepared is neither made by the next account nor shown there", async () => {
  const next = await signIn("Cat")
  const { createPaymentMethod } = CardProvider
  const prepare = vi.spyOn(CardProvider, "createPaymentMethod")
  // Removes the screen and changes the account while the card is being prepared. The next user
  // joins the room too, so that a missing membership can't be what prevents the payment.
  prepare.mockImplementationOnce(async (card) => {
    render(<Outcomes />)
    await api.destroySession(false)
    await api.initSession({ token: next.token })
    await api.joinRoom({ id: roomId })
    return createPaymentMethod(card)
  })
  render(<Caller paymentType={PaymentType.PaidLike} message={await receiveMessage({})} />)
  await open()
  await method("Credit card").click()
  await sheet.getByRole("textbox", { name: "Card number" }).click()
  // Enter moves on to the next field, and "1240" is the expiry date 12/40.
  await userEvent.keyboard("4242424242424242{Enter}1240{Enter}123{Enter}Ben")
  await sheet.getByRole("textbox", { name: "Zip code" }).fill("10001")
  await sheet.getByRole("button", { name: "Pay" }).click()
  // The account has changed by the time the preparation ends. Looking earlier would prove nothing.
  await expect.poll(() => prepare.mock.settledResults[0]?.type).toBe("fulfilled")
  // In the account that pays, the failure would be shown by then.
  await sleep(1000)
  expect(page.getByRole("alertdialog").query()).toBeNull()
  // Asks for the charges of the next account, since `charges` would ask for those of the payer.
  expect(await control("charges", next)).toEqual([])
})
