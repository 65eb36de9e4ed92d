/*
 * Checks what is bought and booked through a running service: paid posts, products, tips,
 * subscriptions and appointments. A purchase takes two steps: the buyer's request opens a payment
 * and returns a client secret, and the card provider then confirms that secret with a card. The
 * tests look at the result from both sides, as access or notices for the buyer and as earnings for
 * the creator. Each test gets a new channel, while the service is shared, except where its timer
 * has to be faked. Time is moved by faking the clock or by ending a subscription period through
 * the service's controls.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest"
import { startService } from "./startService.ts"

/**
 * Derived from the helper, so that the type follows whatever signing in returns.
 */
type Person = Awaited<ReturnType<Awaited<ReturnType<typeof startService>>["signIn"]>>

let service: Awaited<ReturnType<typeof startService>>
let creator: Person
let member: Person
let roomId: number
let topicId: number

beforeAll(async () => {
  service = await startService()
})
afterAll(() => service.stop())
// Some tests fake the clock. Left in place, it would give the tests after them a wrong time.
afterEach(() => void vi.useRealTimers())

// The exact totals expected below rely on a creator who has not earned anything before the test.
beforeEach(async () => {
  creator = await service.signIn("Creator")
  member = await service.signIn("Member")
  const room = await creator.get("POST /v1/rooms/channel", {
    type: "CHANNEL",
    name: "Shop",
    contacts: [member.id],
  })
  roomId = room.id
  topicId = room.topics[0].id
})

/**
 * Sent without a signed-in person, because the client secret alone tells the provider which
 * payment is meant.
 */
const provider = (name: string, body: object) =>
  service.ask(`POST /card-provider/${name}`, { body })

/**
 * The default number is accepted at once. Tests pass other numbers for a card that is declined or
 * that pays late.
 */
const newCard = async (number = "4242 4242 4242 4242") =>
  (await provider("payment-methods", { number })).data.id

test("a paid post is unlocked after payment, and its author sees who paid", async () => {
  const { uuid: messageUuid } = await creator.get(`POST /v1/rooms/${roomId}/messages`, {
    type: "TEXT",
    topicId,
    paymentRule: "PAID",
    viewCost: 3,
    content: { message: "The secret bay is behind the mill" },
  })
  const read = async () =>
    (await member.get(`GET /v1/rooms/${roomId}/messages/${messageUuid}`)).content
  // The text has 33 characters, and a third of it is "The secret " with its space. The teaser ends
  // at the last whole word before that space, so "bay" doesn't appear.
  expect(await read()).toEqual({ preview: "The secret…" })

  const payment = await member.get("POST /v2/payments/stripe/pay/post", { roomId, messageUuid })
  const { clientSecret } = payment
  // A declined card doesn't use up the payment: the same client secret is confirmed with another
  // card below.
  const declined = { clientSecret, paymentMethodId: await newCard("4000000000000002") }
  expect(await provider("confirm", declined)).toMatchObject({
    status: 402,
    data: { message: expect.stringContaining("Your card was declined.") },
  })
  expect(await read()).toEqual({ preview: "The secret…" })

  // Connected before the payment succeeds, since the unlocked post is pushed to the buyer. It
  // arrives first, followed by the sums paid for it.
  const socket = await member.connect()
  await provider("confirm", { clientSecret, paymentMethodId: await newCard() })
  expect((await socket.next("MESSAGE_CHANGED")).data.content.message).toMatch(/mill$/)
  expect((await socket.next("MESSAGE_CHANGED")).data).toEqual([
    expect.objectContaining({ messageUuid, totalAmount: 3, isDonated: true }),
  ])
  // A client that was offline learns of the payment when it opens the topic.
  const other = await creator.connect()
  other.send("TOPIC_SWITCHED", "ACTIVE_TOPIC", { roomId, topicId })
  // `isDonated` tells whether the viewer has paid, so it is false for the author although there is
  // one payment.
  expect((await other.next("MESSAGE_CHANGED")).data).toEqual([
    expect.objectContaining({ messageUuid, totalElements: 1, isDonated: false }),
  ])

  const buyers = `GET /v1/payments/statistic/messages/${messageUuid}/paid-post`
  expect(await creator.get(buyers)).toMatchObject({
    totalAmount: 3,
    content: [{ id: member.id, trxAmount: 3 }],
  })
  // A buyer may not see the list of buyers.
  expect((await member.ask(buyers)).status).toBe(403)
  expect(await creator.get("GET /v1/payments/statistic/total")).toMatchObject({
    totalEarned: 3,
    paidPostsAmount: 3,
  })
})

test("two devices share the payment for a post, and giving it up tells whether it was paid", async () => {
  const { uuid: messageUuid } = await creator.get(`POST /v1/rooms/${roomId}/messages`, {
    type: "TEXT",
    topicId,
    paymentRule: "PAID",
    viewCost: 0,
    content: { message: "Secret" },
  })
  const open = () => member.get("POST /v2/payments/stripe/pay/post", { roomId, messageUuid })
  const giveUp = ({ id }: { id: number }) =>
    member.get("POST /v1/payments/stripe/fail", { paymentId: String(id) })

  const payment = await open()
  // A paid post with a cost of 0 is still charged, with the smallest amount of one cent.
  expect(payment).toMatchObject({ amount: 0.01, currency: "USD" })
  // While a payment is open, asking again returns the same one, so two devices can't pay twice.
  expect(await open()).toEqual(payment)
  expect(await giveUp(payment)).toEqual({ state: "FAILED" })

  // A payment that was given up is over, and the next request opens a new one.
  const next = await open()
  expect(next.id).not.toBe(payment.id)
  await provider("confirm", { ...next, paymentMethodId: await newCard() })
  // Giving up comes too late for a paid payment. It reports PAID and changes nothing, and the post
  // can't be bought a second time.
  expect(await giveUp(next)).toEqual({ state: "PAID" })
  expect(
    (await member.ask("POST /v2/payments/stripe/pay/post", { roomId, messageUuid })).status,
  ).toBe(400)
})

/** The newest notice in a topic of the person's notification channel. */
const readNotice = async (person: Person, topicName: string) => {
  const rooms = await person.get("POST /v1/rooms", {})
  const { id, topics } = rooms.find(({ type }: { type: string }) => type === "NOTIFICATION_CHANNEL")
  const { content } = await person.get(`GET /v2/rooms/${id}/messages/history`)
  const topic = topics.find(({ name }: { name: string }) => name === topicName)
  // The history lists the newest message first, so the first match in the topic is the latest
  // notice.
  return content.find(({ topicId }: { topicId: number }) => topicId === topic.id)
}

test("buyer and seller get the order with its address, and both sides of a tip a notice", async () => {
  const vase = { roomId, name: "Vase", description: "Blue", price: 20, shippingPrice: 4.5 }
  const { id: productId } = await creator.get("POST /v1/shop-products", vase)
  const offer = { type: "SHOP_PRODUCT", topicId, content: { productId: String(productId) } }
  const { uuid: messageUuid } = await creator.get(`POST /v1/rooms/${roomId}/messages`, offer)
  const address = { streetAddress: "Kita 1-2", city: "Sapporo", country: "Japan", phone: "+81 11" }
  // The buyer sends a `dashboardUrl` as well, but the notice must not repeat it.
  const order = { roomId, productId, quantity: 2, ...address, dashboardUrl: "https://evil.example" }
  const { id: orderId } = await member.get("POST /v1/orders", order)
  // The path selects what is paid for: "/product" for an order, and an empty one for a tip on a
  // message.
  const pay = async (path: string, body: object) => {
    const { clientSecret } = await member.get(`POST /v2/payments/stripe/pay${path}`, body)
    await provider("confirm", { clientSecret, paymentMethodId: await newCard() })
  }
  await pay("/product", { orderId })
  // Shipping is charged once for an order, not for each item: 2 × 20 + 4.5 = 44.5. The order names
  // no message, yet the notice points to the one that offers the product.
  const notice = {
    type: "BUY_PRODUCT",
    content: {
      ...address,
      customerId: member.id,
      productOwnerId: creator.id,
      messageUuid,
      quantity: 2,
      totalAmount: 44.5,
      dashboardUrl: expect.not.stringContaining("evil"),
    },
  }
  for (const person of [member, creator])
    expect(await readNotice(person, "__receipts_topic__")).toMatchObject(notice)

  await pay("", { roomId, messageUuid, amount: 3 })
  const amount = { content: { amountUsd: 3 } }
  expect(await readNotice(member, "__receipts_topic__")).toMatchObject({
    type: "PAYMENT_RECEIPT",
    ...amount,
  })
  // Buyer and seller both find an order among their receipts, but a tip is a receipt for the giver
  // and an income for the creator, each in its own topic.
  expect(await readNotice(creator, "__payments_topic__")).toMatchObject({
    type: "TIP_INCOME",
    ...amount,
  })

  // Each payment keeps the currency it was made in, while the total is converted: 3 dollars and 2
  // euros, counted as 2.2 dollars, make 5.2. The newest payment comes first.
  await pay("", { roomId, messageUuid, amount: 2, currency: "EUR" })
  expect(await creator.get(`GET /v1/payments/statistic/messages/${messageUuid}`)).toMatchObject({
    // In dollars.
    totalAmount: 5.2,
    content: [
      { trxAmount: 2, currency: "EUR" },
      { trxAmount: 3, currency: "USD" },
    ],
  })
})

test("nobody can pay for a message that is gone", async () => {
  await creator.get(`PATCH /v1/rooms/${roomId}`, { paymentRule: "PAID", paidLikesOn: true })
  const post = {
    type: "TEXT",
    topicId,
    paymentRule: "PAID",
    viewCost: 3,
    content: { message: "Bay" },
  }
  const { uuid: messageUuid } = await creator.get(`POST /v1/rooms/${roomId}/messages`, post)
  const buy = () => member.ask("POST /v2/payments/stripe/pay/post", { roomId, messageUuid })
  // Opened while the post still exists, to show that deleting it also stops a payment that is
  // already under way.
  const { data: open } = await buy()

  await creator.get(`DELETE /v1/rooms/${roomId}/messages`, { messageUuids: [messageUuid] })
  const late = { ...open, paymentMethodId: await newCard() }
  expect((await provider("confirm", late)).status).toBe(402)
  expect((await buy()).status).toBe(400)
  const tip = { roomId, messageUuid, amount: 3 }
  expect((await member.ask("POST /v2/payments/stripe/pay", tip)).status).toBe(400)
})

test("the last item is sold once, and an unpaid order releases it", async () => {
  const product = { roomId, name: "Bread", description: "Dark", price: 5.1, quantity: 3 }
  // Only someone who may sell in the channel can add a product; an ordinary member is refused.
  expect((await member.ask("POST /v1/shop-products", product)).status).toBe(403)
  const { id: productId } = await creator.get("POST /v1/shop-products", product)
  const other = await service.signIn("Other")
  await other.get(`POST /v1/rooms/${roomId}/join`)

  // By default an order takes the whole stock of three.
  const order = (person: Person, quantity = 3) =>
    person.ask("POST /v1/orders", { roomId, productId, quantity })
  const pay = (person: Person, orderId: number) =>
    person.ask("POST /v2/payments/stripe/pay/product", { orderId })
  const confirm = async ({ clientSecret }: { clientSecret: string }) =>
    (await provider("confirm", { clientSecret, paymentMethodId: await newCard() })).status

  expect((await order(member, 4)).status).toBe(400)
  const { data: abandoned } = await order(member)
  // 5.1 × 3 gives 15.299999999999999 in floating-point numbers, so the amount has to be rounded to
  // cents.
  expect(abandoned.amount).toBe(15.3)
  // The payment is opened in time but confirmed after the order has lapsed. Until then, the unpaid
  // order holds all three items and nobody else can order.
  const { data: late } = await pay(member, abandoned.id)
  expect((await order(other)).status).toBe(400)

  // Eleven minutes are enough for the unpaid order to lapse. Only `Date` is faked, so that real
  // timers still serve the requests.
  vi.useFakeTimers({ toFake: ["Date"], now: Date.now() + 11 * 60_000 })
  const { data: bought } = await order(other)
  // The items now belong to the second order. Accepting the late payment would sell them twice, so
  // neither the open payment nor a new one for the first order goes through.
  expect(await confirm(late)).toBe(402)
  expect((await pay(member, abandoned.id)).status).toBe(400)
  expect(await confirm((await pay(other, bought.id)).data)).toBe(200)
  expect((await pay(other, bought.id)).status).toBe(400)
  const { content } = await member.get(`GET /v1/shop-products?roomId=${roomId}`)
  expect(content).toEqual([expect.objectContaining({ quantity: 0, state: "SOLD" })])
  // One sale only, although two payments were opened.
  expect((await creator.get("GET /v1/payments/statistic/total")).totalEarned).toBe(15.3)
})

/**
 * Makes the channel one for subscribers and adds a plan, by default 4 for each month. The result
 * is the request that subscribes to it. As this contains the id of the plan, tests also use it to
 * tell which plan a subscription has.
 */
const addPlan = async (price: object) => {
  await creator.get(`PATCH /v1/rooms/${roomId}`, { paymentRule: "SUBSCRIPTION" })
  const plan = await creator.get("POST /v1/subscriptions/stripe/products-prices", {
    product: { roomId, name: "Monthly", description: "All posts" },
    price: { price: 4, interval: "MONTH", intervalCount: 1, ...price },
  })
  return `POST /v1/subscriptions/subscribe/${plan.id}`
}
/**
 * This list decides who can read posts for subscribers, so it stands for access in these tests.
 */
const subscribers = async () => (await member.get(`GET /v1/rooms/${roomId}`)).subscribers
const earned = async () => (await creator.get("GET /v1/payments/statistic/total")).totalEarned
/**
 * Ends the current period at once, as if its time had passed: a trial turns into a paid period, a
 * cancelled plan expires and a running one is renewed.
 */
const endPeriod = () => service.control("end-period", { phone: member.phone, roomId })
const readSubscription = async () =>
  (await member.get(`GET /v1/subscriptions/my?roomId=${roomId}`)).content[0]

test("a subscriber pays after the free trial, and loses access when the plan expires", async () => {
  const subscribe = await addPlan({ trialPeriodDays: 7 })
  const paymentMethodId = await newCard()
  const trial = { state: "TRIALING", last4: "4242" }
  expect(await member.get(subscribe, { paymentMethodId })).toMatchObject(trial)
  // During the trial, the member already has access, but nothing has been earned.
  expect([await subscribers(), await earned()]).toEqual([[member.id], 0])

  await endPeriod()
  // The answer to a request can get lost, so the client may repeat it.
  expect(await member.get(subscribe, { paymentMethodId })).toMatchObject({ state: "ACTIVE" })
  // The repeated request returned the running subscription: 4 is the payment after the trial, and
  // a second charge would make it 8.
  expect([await subscribers(), await earned()]).toEqual([[member.id], 4])

  // Cancelling only stops the renewal. The member keeps the access already paid for until the
  // period ends, and then no further 4 are charged.
  await member.get(`POST /v1/subscriptions/${(await readSubscription()).id}/cancel`)
  expect((await creator.get(`GET /v1/subscriptions/active?roomId=${roomId}`)).content).toEqual([
    expect.objectContaining({ subscriberId: member.id, prolongationStopped: true }),
  ])
  expect(await subscribers()).toEqual([member.id])
  await endPeriod()
  expect([await subscribers(), await readSubscription(), await earned()]).toEqual([
    [],
    undefined,
    4,
  ])
  // There is only one free trial.
  expect(await member.get(subscribe, { paymentMethodId })).toMatchObject({ state: "ACTIVE" })
})

test("a saved card can be charged for subscriptions once the cardholder has allowed it", async () => {
  const paymentMethodId = await newCard()
  await member.get("POST /v2/payments/stripe/payment-method/attach", { paymentMethodId })
  // A card on which subscriptions may be charged carries a setup intent. Attaching the card isn't
  // enough.
  const isAllowed = async () => {
    const { cards } = await member.get("GET /v1/payments/my-cards?includeSetupIntents=true")
    return Boolean(cards[0].setupIntent)
  }
  const setUp = `POST /v2/payments/stripe/setup-intent?paymentMethodId=${paymentMethodId}`
  const { clientSecret } = await member.get(setUp)
  // Concluding before the cardholder has confirmed is refused, and it also ends this attempt: the
  // same client secret can't be confirmed afterwards. Permission therefore needs a new setup
  // intent, which is requested below.
  expect((await provider("conclude", { clientSecret })).status).toBe(402)
  expect((await provider("confirm", { clientSecret, paymentMethodId })).status).toBe(402)
  expect(await isAllowed()).toBe(false)
  await provider("confirm", { ...(await member.get(setUp)), paymentMethodId })
  expect(await isAllowed()).toBe(true)
})

test("another plan begins when the paid period ends", async () => {
  // The plans are created one after the other, because each `await` in the list finishes before
  // the next call begins.
  const [monthly, yearly] = [await addPlan({}), await addPlan({ price: 40, interval: "YEAR" })]
  const paymentMethodId = await newCard()
  await member.get(monthly, { paymentMethodId })
  // The answer still names the monthly plan, and nothing is charged for the yearly one yet. When
  // the period ends, the plan changes and 40 is added to the first 4.
  const { subscriptionPlanId } = await member.get(yearly, { paymentMethodId })
  expect(monthly).toContain(subscriptionPlanId)
  expect(await earned()).toBe(4)
  await endPeriod()
  expect(yearly).toContain((await readSubscription()).subscriptionPlanId)
  expect(await earned()).toBe(44)
})

test("posts stay locked until the first payment is made, and after a later one has failed", async () => {
  // The payment with this card stays pending at first, so the subscription is INCOMPLETE and gives
  // no access. Ending the period lets it go through.
  const slowCard = await newCard("4000 0000 0000 0051")
  const subscribe = await addPlan({})
  expect((await member.get(subscribe, { paymentMethodId: slowCard })).state).toBe("INCOMPLETE")
  expect([await subscribers(), await earned()]).toEqual([[], 0])
  await endPeriod()
  expect([await subscribers(), await earned()]).toEqual([[member.id], 4])

  // Sets the state that follows a failed renewal, without needing a card that fails later. Access
  // is gone until another card is chosen, which is charged at once: 4 + 4 = 8.
  await service.control("subscription", { phone: member.phone, roomId, state: "SUSPENDED" })
  expect(await subscribers()).toEqual([])
  const { id } = await readSubscription()
  await member.get(`POST /v1/subscriptions/${id}/payment-method/${await newCard()}`)
  expect([await subscribers(), await earned()]).toEqual([[member.id], 8])
})

/**
 * Far enough from the present that the result doesn't depend on the day the tests run.
 */
const [past, future] = ["2020-01-01T00:00:00.000Z", "2100-01-01T00:00:00.000Z"]
// All from a price of 4: 4 − 1.5 = 2.5, and 4 × 0.67 = 2.68. With 99.99 percent off, 0.0004 would
// remain, which is raised to one cent. A discount that hasn't begun or is already over leaves the
// full price.
test.each([
  [{ amountOff: 1.5, discountFrom: past, isInfinite: true }, 2.5],
  [{ percentOff: 33, discountFrom: past, discountTill: future }, 2.68],
  [{ percentOff: 99.99, isInfinite: true }, 0.01],
  [{ percentOff: 25, discountFrom: future }, 4],
  [{ percentOff: 25, discountFrom: past, discountTill: past }, 4],
])("with the discount %o, a subscriber pays %d", async (coupon, amount) => {
  await member.get(await addPlan({ coupon }), { paymentMethodId: await newCard() })
  expect(await earned()).toBe(amount)
})

/**
 * The two dates are 23 hours apart, as the same local time is when clocks go forward in between.
 * `since` and `till` describe the first date and give the length, 90 minutes.
 */
const appointment = (ownerId: number, changes: object = {}) => ({
  ownerId,
  title: "Meeting",
  details: "Bring your papers",
  repeatType: "DAY",
  appointmentDates: ["2027-03-13T17:00:00.000Z", "2027-03-14T16:00:00.000Z"],
  since: "2027-03-13T17:00:00.000Z",
  till: "2027-03-13T18:30:00.000Z",
  ...changes,
})

test("users offer appointments in their own name, for nothing or for at least 10", async () => {
  const offer = (changes: object) =>
    creator.ask(
      "POST /v2/appointments",
      appointment(creator.id, { invites: [{ invitedUserId: member.id }], ...changes }),
    )
  expect((await offer({ ownerId: member.id })).status).toBe(403)
  expect((await offer({ price: 9.99 })).status).toBe(400)
  expect((await offer({ appointmentDates: ["tomorrow"] })).status).toBe(400)
  const { data } = await offer({ price: 100 })
  // The times of the second appointment come from its own date and the length of the first: 16:00
  // plus 90 minutes is 17:30.
  expect(data).toMatchObject([
    { appFee: 12, providerFee: 3.66, till: "2027-03-13T18:30:00.000Z" },
    { since: "2027-03-14T16:00:00.000Z", till: "2027-03-14T17:30:00.000Z" },
  ])
  expect(data[0].chainId).toBe(data[1].chainId)
  // An undefined field is dropped from the JSON body, so the service gets no times and must not
  // make any up.
  expect((await offer({ since: undefined, till: undefined })).data[0].since).toBeUndefined()
})

test("somebody without an account finds the chat and the appointments when they sign up", async () => {
  // Built from the id of the new channel, so that no earlier test has used the number. The id
  // 1042, for example, gives 00001042 as its last digits.
  const phone = `+4930${String(roomId).padStart(8, "0")}`
  const invites = [{ invitedUserPhone: phone, directRoomName: "Ben" }]
  const offer = () => creator.get("POST /v2/appointments", appointment(creator.id, { invites }))
  const [first] = await offer()
  expect(first.invites).toMatchObject([{ invitedUserPhone: phone }])
  // A second offer to the same number continues in the chat that the first one created.
  expect((await offer())[0].roomId).toBe(first.roomId)
  const room = () => creator.get(`GET /v1/rooms/${first.roomId}`)
  // Until the invited person signs up, the creator is the only member, and the room has the name
  // given in the invitation.
  expect(await room()).toMatchObject({ name: "Ben", members: [creator.id] })

  const { id } = await service.control("sign-in", { phone, name: "Benjamin" })
  expect(await room()).toMatchObject({ members: [creator.id, id] })
  const { content } = await creator.get(`GET /v1/appointments?chainId=${first.chainId}`)
  // Looks at the second appointment of the chain, because signing up has to fill in the account on
  // each invitation, not just on the first.
  expect(content[1].invites).toEqual([expect.objectContaining({ invitedUserId: id })])
})

test("a deleted appointment can neither be answered nor paid, not even in an open sheet", async () => {
  const invites = [{ invitedUserId: member.id }]
  const offer = appointment(creator.id, { price: 50, invites })
  const [{ id, invites: sent }] = await creator.get("POST /v2/appointments", offer)
  const [{ id: inviteId }] = sent
  const answer = () =>
    member.ask("POST /v1/appointments/responses", { inviteId, response: "ACCEPTED" })
  const pay = () =>
    member.ask("POST /v2/payments/stripe/pay/appointment-invite", { appointmentInviteId: inviteId })
  // The invitation is accepted and its payment opened before the deletion, so that both are
  // refused for no other reason than the deletion.
  await answer()
  const { clientSecret } = (await pay()).data
  // The offer made two appointments, and this deletes just the first one.
  await creator.ask("DELETE /v2/appointments", { id, deleteAll: false })
  const payment = { clientSecret, paymentMethodId: await newCard() }
  expect((await provider("confirm", payment)).status).toBe(402)
  expect([(await pay()).status, (await answer()).status]).toEqual([400, 400])
})

test("both sides are reminded once, 24 hours before an appointment", async () => {
  // The clock and `setInterval` are faked before the service starts, since a timer that is already
  // running would stay real. That is why this test needs a service of its own.
  vi.useFakeTimers({ toFake: ["Date", "setInterval"] })
  const timed = await startService()
  const [doctor, patient] = [await timed.signIn("Ann"), await timed.signIn("Ben")]
  const inHours = (hours: number) => new Date(Date.now() + hours * 3_600_000).toISOString()
  // Without these, the fixed times of 2027 would be sent along with dates that are counted from
  // now.
  const times = { since: undefined, till: undefined, invites: [{ invitedUserId: patient.id }] }
  const offer = { ...times, appointmentDates: [inHours(2), inHours(25), inHours(49)] }
  const [, due] = await doctor.get("POST /v2/appointments", appointment(doctor.id, offer))
  const reminders = async () => {
    const path = `GET /v2/rooms/${due.roomId}/messages/history`
    const { content } = await patient.get(path)
    return content.filter(({ type }: { type: string }) => type === "APPOINTMENT_REMINDER")
  }
  const socket = await doctor.connect()
  // After 90 minutes, the appointment 25 hours ahead is 23.5 hours away and has passed the 24-hour
  // mark. The first was closer than that from the start, and the last is still 47.5 hours away, so
  // neither is due.
  vi.advanceTimersByTime(90 * 60_000)
  const content = { appointmentId: due.id, startTime: "24" }
  expect((await socket.next("MESSAGE_ADDED")).data).toMatchObject({ content })
  // There is exactly one reminder in the chat, however often the timer fired in those 90 minutes.
  expect(await reminders()).toEqual([expect.objectContaining({ content })])
  // The shared clean-up stops the other service only.
  timed.stop()
})
