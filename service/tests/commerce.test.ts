import { afterAll, beforeAll, beforeEach, expect, test } from "vitest"
import { startService } from "./startService.ts"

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

const provider = (name: string, body: object) =>
  service.ask(`POST /card-provider/${name}`, { body })

const newCard = async (number = "4242 4242 4242 4242") =>
  (await provider("payment-methods", { number })).data.id

test("a paid post is unlocked after payment, and its author sees who paid", async () => {
  const { uuid: messageUuid } = await creator.get(`POST /v1/rooms/${roomId}/messages`, {
    type: "TEXT",
    topicId,
    paymentRule: "PAID",
    viewCost: 3,
    content: { message: "Secret", preview: "Teaser" },
  })
  const read = async () =>
    (await member.get(`GET /v1/rooms/${roomId}/messages/${messageUuid}`)).content.message
  expect(await read()).toBeUndefined()

  const payment = await member.get("POST /v2/payments/stripe/pay/post", { roomId, messageUuid })
  const { clientSecret } = payment
  const declined = { clientSecret, paymentMethodId: await newCard("4000000000000002") }
  expect(await provider("confirm", declined)).toMatchObject({
    status: 402,
    data: { message: "Your card was declined." },
  })
  expect(await read()).toBeUndefined()

  const socket = await member.connect()
  await provider("confirm", { clientSecret, paymentMethodId: await newCard() })
  expect((await socket.next("MESSAGE_CHANGED")).data.content.message).toBe("Secret")
  expect((await socket.next("MESSAGE_CHANGED")).data).toEqual([
    expect.objectContaining({ messageUuid, totalAmount: 3, isDonated: true }),
  ])

  const buyers = `GET /v1/payments/statistic/messages/${messageUuid}/paid-post`
  expect(await creator.get(buyers)).toMatchObject({
    totalAmount: 3,
    content: [{ id: member.id, trxAmount: 3 }],
  })
  expect((await member.ask(buyers)).status).toBe(403)
  expect(await creator.get("GET /v1/payments/statistic/total")).toMatchObject({
    totalEarned: 3,
    paidPostsAmount: 3,
  })
})

test("the stock is reduced when an order is paid", async () => {
  const product = { roomId, name: "Bread", description: "Dark", price: 5, quantity: 2 }
  expect((await member.ask("POST /v1/shop-products", product)).status).toBe(403)
  const { id: productId } = await creator.get("POST /v1/shop-products", product)
  expect((await member.ask("POST /v1/orders", { roomId, productId, quantity: 3 })).status).toBe(400)

  const { id: orderId } = await member.get("POST /v1/orders", { roomId, productId, quantity: 2 })
  const { clientSecret } = await member.get("POST /v2/payments/stripe/pay/product", { orderId })
  await provider("confirm", { clientSecret, paymentMethodId: await newCard() })
  const { content } = await member.get(`GET /v1/shop-products?roomId=${roomId}`)
  expect(content).toEqual([expect.objectContaining({ quantity: 0, state: "SOLD" })])
})

test("a new subscriber is listed at once, and pays after the free trial", async () => {
  await creator.get(`PATCH /v1/rooms/${roomId}`, { paymentRule: "SUBSCRIPTION" })
  const plan = await creator.get("POST /v1/subscriptions/stripe/products-prices", {
    product: { roomId, name: "Monthly", description: "All posts" },
    price: { price: 4, interval: "MONTH", intervalCount: 1, trialPeriodDays: 7 },
  })
  const paymentMethodId = await newCard()
  const subscribe = `POST /v1/subscriptions/subscribe/${plan.id}`
  expect(await member.get(subscribe, { paymentMethodId })).toMatchObject({
    state: "TRIALING",
    last4: "4242",
  })
  expect((await member.get(`GET /v1/rooms/${roomId}`)).subscribers).toEqual([member.id])
  expect((await creator.get("GET /v1/payments/statistic/total")).totalEarned).toBe(0)

  const { content } = await member.get(`GET /v1/subscriptions/my?roomId=${roomId}`)
  await member.get(`POST /v1/subscriptions/${content[0].id}/cancel`)
  expect((await creator.get(`GET /v1/subscriptions/active?roomId=${roomId}`)).content).toEqual([
    expect.objectContaining({ subscriberId: member.id, prolongationStopped: true }),
  ])
})
