import { beforeAll, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { Api } from "@/data/services"
import { openSession, whenSynced } from "@/data/services/testSession"
import { Localization, PaymentRule, RoomType } from "@/foundation"
import { pageOrigin } from "@/platform/device"
import { Http } from "@/platform/http"
import { Navigation } from "@/platform/navigation"
import { type SignedIn, signIn, turn } from "@/testing/localService"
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
const subscribe = async (name: string): Promise<string> => {
  const { api: seller } = await openSession()
  const { data: room } = await seller.http.createRoom({
    type: RoomType.CHANNEL,
    name,
    contacts: [String(ann.id)],
  })
  await seller.http.updateRoom(room.id, { paymentRule: PaymentRule.SUBSCRIPTION })
  const { data: plan } = await seller.http.putProductPrice({
    product: { roomId: room.id, name: "Monthly", description: "All posts" },
    price: { price: 4, interval: "MONTH", intervalCount: 1 },
  } as never)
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

test("rows lead to the plans of stored rooms, unless the subscription is suspended", async () => {
  const [piano, chess] = [await subscribe("Piano"), await subscribe("Chess")]
  await turn("subscription", ann, { roomId: chess, state: "SUSPENDED" })
  await api.syncRooms()
  const push = vi.spyOn(Navigation, "push").mockResolvedValue(undefined)
  renderScreen(SettingsMySubscriptionScreen)

  await page.getByText("Suspended").click({ force: true })
  expect(push).not.toHaveBeenCalled()
  await page.getByText("Piano").click()
  expect(push).toHaveBeenCalledExactlyOnceWith("SubscriptionOptions", { roomId: piano })

  api.db.deleteByIds("Room", [piano])
  await expect.element(page.getByText("Piano")).not.toBeInTheDocument()
  await api.syncRoom({ id: piano })
  await expect.element(page.getByText("Piano")).toBeVisible()
})

test("subscriptions of unknown rooms don't hide those on the next page", async () => {
  const chess = await subscribe("Chess club")
  await api.syncRooms()
  const { data } = await api.http.getMySubscriptions({ roomId: chess } as never)
  const known = data.content[0]!
  const pages = [{ ...known, id: "unknown", roomId: "0" }, known]
  const fetchPage = vi.spyOn(api, "getMySubscriptions")
  fetchPage.mockImplementation(({ page: pageNumber = 0 } = {}) => {
    const pagination = { pageNumber, totalPages: pages.length }
    return Promise.resolve({ data: { content: [pages[pageNumber]!], pagination } }) as never
  })
  renderScreen(SettingsMySubscriptionScreen)
  await expect.element(page.getByText("Chess club")).toBeVisible()
  await expect.element(page.getByRole("progressbar")).not.toBeInTheDocument()
  fetchPage.mockRestore()
})

test("a failure takes the place of the list", async () => {
  await turn("fault", ann, { request: "GET /v1/subscriptions/my*", status: 400, message: "Busy" })
  renderScreen(SettingsMySubscriptionScreen)
  await expect.element(page.getByRole("alert")).toHaveTextContent("Busy")
})
