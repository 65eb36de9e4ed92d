/*
 * Drives the subscription screen in a browser against a local service, with two sessions: the
 * creator sets up a room and its plans, and the fan, through the shared `Api` instance, views and
 * pays. The payment sheet is replaced by a mock that renders nothing, so tests read the props it
 * was given and call its callbacks themselves. Each test gets a new room, while the sessions and
 * the navigation spies are shared. `control` makes the service fail, wait or change a
 * subscription; faults that aren't limited by `times` have to be cleared again.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { Api } from "@/data/services"
import { openSession, whenSynced } from "@/data/services/testSession"
import { Localization, PaymentRule, RoomType } from "@/foundation"
import { pageOrigin } from "@/platform/device"
import { Http } from "@/platform/http"
import { Navigation } from "@/platform/navigation"
import { Payment, type PaymentProps } from "@/screens/payment"
import { control, type SignedIn, signIn } from "@/testing/localService"
import { renderScreen } from "@/testing/renderScreen"
import { SubscriptionOptionsScreen } from "."

vi.mock("@/screens/payment", () => ({ Payment: vi.fn(() => null) }))
/**
 * The props of the latest render. It throws while the sheet was never rendered, since there is no
 * last call.
 */
const sheet = () => vi.mocked(Payment).mock.lastCall![0] as PaymentProps

const api = Api.getInstance()
let fan: SignedIn
let creator: Api
let roomId: string
const back = vi.spyOn(Navigation, "back").mockResolvedValue(undefined)
const navigate = vi.spyOn(Navigation, "navigate").mockResolvedValue(undefined)

beforeAll(async () => {
  await Localization.setLocale("en")
  fan = await signIn("Ann")
  await api.initSession({ token: fan.token })
  await whenSynced(api)
  creator = (await openSession()).api
})

// Clearing drops the recorded calls but keeps the resolved values of `back` and `navigate`, so a
// test can count its own calls.
beforeEach(async () => {
  vi.clearAllMocks()
  vi.spyOn(Navigation, "isCurrentRoute").mockResolvedValue(true)
  const contacts = [String(fan.id)]
  const room = { type: RoomType.CHANNEL, name: "Ceramics", contacts }
  roomId = (await creator.http.createRoom(room)).data.id
  await creator.http.updateRoom(roomId, { paymentRule: PaymentRule.SUBSCRIPTION })
  await api.syncRooms()
})

const addPlan = async (name: string, price: number) => {
  const product = { roomId, name, description: `${name} posts` }
  const terms = { price, interval: "MONTH", intervalCount: 1 }
  const { data } = await creator.http.putProductPrice({ product, price: terms } as never)
  return String((data as { id: number }).id)
}
/**
 * Takes the place of the payment sheet: registers a card, then subscribes the fan with it. The
 * result is what the tests pass to `onSuccess`.
 */
const subscribe = async (planId: string) => {
  const number = "4242424242424242"
  const card = await new Http().post<{ id: string }>(
    `${pageOrigin}/card-provider/payment-methods`,
    { number },
  )
  const subscription = { planId, paymentMethodId: card.data.id }
  return (await api.http.subscriptionSubscribe(subscription as never)).data
}
const open = (params: object = {}) => renderScreen(SubscriptionOptionsScreen, { roomId, ...params })
const button = (name: string) => page.getByRole("button", { name })
const plan = (name: string) => page.getByRole("radio", { name })

test("a subscriber changes to another plan, and cancels", async () => {
  const monthly = await addPlan("Monthly", 8)
  const gold = await addPlan("Gold", 20)
  await subscribe(monthly)
  open()
  await expect.element(page.getByText(/You are subscribed to Ceramics/)).toBeVisible()
  await expect.element(plan("Monthly")).toBeDisabled()
  await expect.element(plan("Monthly")).toHaveTextContent("Active until")
  await expect.element(plan("Gold")).toBeChecked()
  await button("Pay subscription").click()
  await expect.element(page.getByText(/modify your subscription to Gold \$20.00/)).toBeVisible()
  // The sheet must stay hidden until the change is confirmed, or the user could pay without having
  // seen when the new plan is charged.
  expect(sheet().isVisible).toBe(false)
  await button("Yes").click()
  await expect.poll(() => sheet()).toMatchObject({ isVisible: true, productPrice: { id: gold } })

  sheet().onSuccess?.({ data: await subscribe(gold) })
  await expect.element(plan("Gold")).toHaveTextContent("Begin")
  await button("Update payment info").click()
  const update = { isVisible: true, isUpdatePaymentMethod: true, productPrice: { id: gold } }
  await expect.poll(() => sheet()).toMatchObject(update)
  sheet().onHide()

  await control("fault", fan, { request: "POST /v1/subscriptions/*/cancel", drop: true })
  await button("Cancel subscription").click()
  await button("Yes").click()
  await expect.element(page.getByRole("alertdialog")).toHaveTextContent("Something went wrong")
  await button("OK").click()
  await control("clear-faults", fan)
  // With the GET requests delayed, the new status can't come from loading the subscription again;
  // `showCancelled` has to supply it.
  await control("fault", fan, { request: "GET *", delay: 3000 })
  await button("Cancel subscription").click()
  await button("Yes").click()
  await expect.element(page.getByText("was cancelled successfully")).toBeVisible()
  // `query` doesn't wait, unlike `expect.element`: the text must be there as soon as success is
  // reported.
  expect(page.getByText(/will be canceled/).query()).not.toBeNull()
  await control("clear-faults", fan)
  await expect.element(plan("Monthly")).toBeEnabled()
  await expect.element(page.getByText(/will be canceled/)).toBeVisible()
  await control("end-period", fan, { roomId })
  await expect.element(page.getByText(/will be canceled/)).not.toBeInTheDocument()
})

test("the only plan can be paid again only after it was cancelled", async () => {
  open()
  await expect.element(page.getByText("No active subscription plans")).toBeVisible()
  await expect.element(button("Pay subscription")).toBeDisabled()
  const monthly = await addPlan("Monthly", 8)
  await subscribe(monthly)
  open({ again: true })
  await expect.element(page.getByText(/You are subscribed/)).toBeVisible()
  // Being subscribed to the only plan leaves nothing to change to.
  await expect.element(button("Pay subscription")).toBeDisabled()
  await control("subscription", fan, { roomId, prolongationStopped: true })
  open()
  await button("Pay subscription").click()
  await expect.poll(() => sheet()).toMatchObject({ isVisible: true, productPrice: { id: monthly } })
  // The screen isn't opened again here, so it has to notice the change by itself.
  await control("subscription", fan, { roomId, state: "INCOMPLETE" })
  await expect.element(page.getByText(/is currently being processed/)).toBeVisible()
  await expect.element(button("Pay subscription")).toBeDisabled()
})

test("if the viewer's subscription can't be fetched, they can try again, and only then pay", async () => {
  await addPlan("Monthly", 8)
  const request = "GET /v1/subscriptions/my"
  // `times: 1` lets the second attempt succeed. The plans load regardless, but `own` stays
  // undefined after the failure, which keeps `canPay` false; an empty answer would set it to an
  // object without a subscription and allow paying.
  await control("fault", fan, { request, status: 400, message: "Not now", times: 1 })
  open()
  await expect.element(page.getByRole("alert")).toHaveTextContent("Not now")
  await expect.element(page.getByText("Monthly posts")).toBeVisible()
  await expect.element(button("Pay subscription")).toBeDisabled()
  await button("Load again").click()
  await expect.element(button("Pay subscription")).toBeEnabled()
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument()
})

test("without a connection, the screen says why it is empty", async () => {
  // The spy replaces a getter of the shared instance, so it has to be restored for the tests that
  // follow.
  const synced = vi.spyOn(api, "synced", "get").mockReturnValue(false)
  await control("fault", fan, { request: "GET *", drop: true })
  open()
  await expect.element(page.getByRole("alert")).toHaveTextContent("This couldn’t be loaded")
  await control("clear-faults", fan)
  await button("Load again").click()
  await expect.element(page.getByText("No active subscription plans")).toBeVisible()
  synced.mockRestore()
})

type Origin = { topicId?: string; messageUUID?: string; messageUuid?: string }

// The same message id arrives under two spellings, depending on how the user came. Without one,
// the screen just goes back.
test.each<[string, Origin]>([
  ["the post", { topicId: "t", messageUUID: "u" }],
  ["the post of a link", { messageUuid: "u" }],
  ["the topic", { topicId: "t" }],
])("after paying, the user returns to %s, even if it can't be fetched", async (_, params) => {
  const monthly = await addPlan("Monthly", 8)
  open(params)
  await button("Pay subscription").click()
  await expect.poll(() => sheet().isVisible).toBe(true)
  const data = await subscribe(monthly)
  // Only set once the payment is done: the reads that follow it fail, and the user must still get
  // back to the post or topic.
  await control("fault", fan, { request: "GET *", status: 500, times: 2 })
  sheet().onSuccess?.({ data })
  if (params.messageUUID ?? params.messageUuid) {
    // For a link, `topicId` is undefined, which `toEqual` treats like a missing key.
    const place = { roomId, topicId: params.topicId, messageUuid: "u" }
    await expect.poll(() => navigate.mock.lastCall).toEqual(["RoomChatWithMessage", place])
  } else await expect.poll(() => back.mock.calls.length).toBe(1)
  await control("clear-faults", fan)
})

test("a suspended subscription can be cancelled after leaving its closed room", async () => {
  await subscribe(await addPlan("Monthly", 8))
  await control("subscription", fan, { roomId, state: "SUSPENDED" })
  // Leaving on the service and deleting the local copy together make the room unknown to the fan,
  // who must still be able to stop the payment.
  await api.http.leaveRoom(roomId)
  await api.db.removeRoom(roomId)
  open()
  await expect
    .element(page.getByText(/automatic payment of your subscription to .+ has failed/))
    .toBeVisible()
  await button("Cancel subscription").click()
  await button("Yes").click()
  await expect.element(page.getByText("was cancelled successfully")).toBeVisible()
  await expect.element(button("Cancel subscription")).not.toBeInTheDocument()
})

test("when the room has no subscriptions any more, the screen only stays for subscribers", async () => {
  const endSubscriptions = () => creator.http.updateRoom(roomId, { paymentRule: PaymentRule.PAID })
  open()
  await expect.element(page.getByText("No active subscription plans")).toBeVisible()
  expect(back).not.toHaveBeenCalled()
  await endSubscriptions()
  // The viewer has no subscription, so the screen closes when the room stops offering them.
  await expect.poll(() => back.mock.calls.length).toBe(1)

  await creator.http.updateRoom(roomId, { paymentRule: PaymentRule.SUBSCRIPTION })
  await subscribe(await addPlan("Monthly", 8))
  await addPlan("Gold", 20)
  await endSubscriptions()
  // The fan's copy of the room needs the new rule before the screen opens; otherwise the test
  // would not show that a subscriber may stay.
  await api.syncRooms()
  open({ again: true })
  await button("Cancel subscription").click()
  await button("Yes").click()
  await expect.element(page.getByText(/will be canceled/)).toBeVisible()
  await expect.element(button("Pay subscription")).toBeDisabled()
  // Still the one call from the first half: the second screen never went back.
  expect(back).toHaveBeenCalledOnce()
})
