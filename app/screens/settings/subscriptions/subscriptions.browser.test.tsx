/*
 * Tests the list of subscriptions against the local service, where Ann buys plans for rooms that
 * other sessions create. `subscribe` does the whole purchase and returns the room's id, which the
 * tests then use to suspend the subscription or leave the room. Navigation is replaced by a spy
 * where rows are clicked, so only the requested route counts and the screen stays in place.
 */
import { beforeAll, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { Api } from "@/data/services"
import { openSession, whenSynced } from "@/data/services/testSession"
import { Localization, PaymentRule, RoomType } from "@/foundation"
import { pageOrigin } from "@/platform/device"
import { Http } from "@/platform/http"
import { Navigation } from "@/platform/navigation"
import { control, type SignedIn, signIn } from "@/testing/localService"
import { renderScreen } from "@/testing/renderScreen"
import { SettingsMySubscriptionScreen } from "."

const api = Api.getInstance()
let ann: SignedIn

beforeAll(async () => {
  await Localization.setLocale("en")
  ann = await signIn("Ann")
  await api.initSession({ token: ann.token })
  await whenSynced(api)
})

/** Ann subscribes to a new room of somebody else. */
const subscribe = async (name: string, planName = "Monthly", opened = false): Promise<string> => {
  // A session of its own plays the seller, so `api` stays Ann's and she is only a member of the
  // room.
  const { api: seller } = await openSession()
  const { data: room } = await seller.http.createRoom({
    type: RoomType.CHANNEL,
    name,
    opened,
    contacts: [String(ann.id)],
  })
  await seller.http.updateRoom(room.id, { paymentRule: PaymentRule.SUBSCRIPTION })
  const { data: plan } = await seller.http.putProductPrice({
    product: { roomId: room.id, name: planName, description: "All posts" },
    price: { price: 4, interval: "MONTH", intervalCount: 1 },
  } as never)
  // The card's number goes to the card provider alone. The subscription gets just the id that
  // comes back.
  const card = await new Http().post<{ id: string }>(
    `${pageOrigin}/card-provider/payment-methods`,
    {
      number: "4242424242424242",
    },
  )
  await api.http.subscriptionSubscribe({
    planId: String((plan as { id: number }).id),
    paymentMethodId: card.data.id,
  } as never)
  return room.id
}

test("rows lead to the plans of the rooms as long as the card can be charged", async () => {
  const [piano, chess] = [await subscribe("Piano"), await subscribe("Chess")]
  // Both are suspended, but only Chess has its prolongation stopped. So `canOpen` is true for
  // Piano (`false || true`) and false for Chess (`false || false`).
  await control("subscription", ann, { roomId: piano, state: "SUSPENDED" })
  await control("subscription", ann, {
    roomId: chess,
    state: "SUSPENDED",
    prolongationStopped: true,
  })
  // Brings the new rooms into the local store, so the rows can be found by the rooms' names rather
  // than by "Monthly", which both plans share.
  await api.syncRooms()
  const push = vi.spyOn(Navigation, "push").mockResolvedValue(undefined)
  renderScreen(SettingsMySubscriptionScreen)

  // The row is disabled, and `force` clicks without waiting for it to become usable.
  await page.getByText("Chess").click({ force: true })
  expect(push).not.toHaveBeenCalled()
  await page.getByText("Piano").click()
  expect(push).toHaveBeenCalledExactlyOnceWith("SubscriptionOptions", { roomId: piano })
})

test("a subscription to a room that the user has left can still be found", async () => {
  // The plans have names of their own, which shows where a row's title comes from: "Garden" from
  // the open room, "Cellar" from the plan of the closed one.
  const [secret, garden] = [
    await subscribe("Secret club", "Cellar"),
    await subscribe("Garden", "Roses", true),
  ]
  await api.syncRooms()
  for (const id of [secret, garden]) await api.http.leaveRoom(id)
  // Waits until the store has dropped the room. Otherwise the row could show a name left over from
  // the membership instead of fetching it.
  await expect.poll(() => api.db.getById("Room", garden)).toBeUndefined()
  const push = vi.spyOn(Navigation, "push").mockResolvedValue(undefined)
  renderScreen(SettingsMySubscriptionScreen)
  await expect.element(page.getByText("Garden")).toBeVisible()
  // The service doesn't tell the names of closed rooms to others.
  await page.getByText("Cellar").click()
  expect(push).toHaveBeenCalledWith("SubscriptionOptions", { roomId: secret })
})

test("a failure takes the place of the list", async () => {
  // Refuses the list itself, so there are no rows and the error is shown in their place.
  await control("fault", ann, {
    request: "GET /v1/subscriptions/my*",
    status: 400,
    message: "Busy",
  })
  renderScreen(SettingsMySubscriptionScreen)
  await expect.element(page.getByRole("alert")).toHaveTextContent("Busy")
})
