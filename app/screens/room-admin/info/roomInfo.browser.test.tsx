/*
 * Drives the room info screen in a browser against a local service, with a new group for each
 * test. The tests bend the service's replies through `control`, change the local database through
 * `api.db`, and watch requests through spies on `api.http`. Results are read from the page by role
 * and visible name, which is why the locale is fixed first. Faults have to be set before the
 * screen opens, since opening it already sends requests.
 */
import { StrictMode } from "react"
import { beforeAll, beforeEach, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { api, signInForAll } from "@/data/hooks/testSession"
import { createGroup } from "@/data/services/testSession"
import { Localization, PaymentRule, TopicType } from "@/foundation"
import * as links from "@/platform/links/openAddress"
import { Navigation } from "@/platform/navigation"
import { control } from "@/testing/localService"
import { renderScreen } from "@/testing/renderScreen"
import { RoomInfoScreen } from "."

// With `spy`, the real functions stay in place and their calls are recorded. The test about chosen
// people then overrides two of them.
vi.mock("@/platform/links/openAddress", { spy: true })

const viewer = signInForAll()
beforeAll(() => Localization.setLocale("en"))

/**
 * Presses on rows that lead elsewhere are recorded but don't leave the screen.
 */
const navigate = vi.spyOn(Navigation, "navigate").mockResolvedValue(undefined)
let roomId = ""
beforeEach(async () => {
  navigate.mockClear()
  // Has to come before the group is created, or a fault left by the previous test could hit that
  // request.
  await control("clear-faults", viewer.account!)
  roomId = await createGroup(api)
})

/**
 * React's strict mode runs effects twice on mounting in development, which would reveal an
 * invitation that is sent from an effect without a guard. `params` stand in for what the previous
 * screen passes on.
 */
const open = (params: object = {}) =>
  renderScreen(
    () => (
      <StrictMode>
        <RoomInfoScreen />
      </StrictMode>
    ),
    { roomId, ...params },
  )
/**
 * Matches part of a name, whereas `row` below needs the whole one.
 */
const switchOf = (name: string) => page.getByRole("switch", { name })
const row = (name: string) => page.getByRole("button", { name, exact: true })
const dialog = page.getByRole("alertdialog")

test("controls disappear as soon as the viewer may not use them any more", async () => {
  // Otherwise the service's reply would replace the changes below.
  await control("fault", viewer.account!, { request: "GET /v1/rooms/*", status: 400 })
  open()
  await expect.element(row("Monetize")).toBeVisible()
  await expect.element(switchOf("Only admins can create topics")).toBeEnabled()
  // Takes both the creator's and the admin's role from the viewer, who remains a member. Rows that
  // depend on those roles must go, the topic switch stays but is disabled, and leaving becomes
  // possible.
  api.db.save("Room", { id: roomId, creatorId: "1", admins: ["1"] })
  await expect.element(row("Monetize")).not.toBeInTheDocument()
  await expect.element(switchOf("Turn on commenting")).not.toBeInTheDocument()
  await expect.element(switchOf("Only admins can create topics")).toBeDisabled()
  await expect.element(row("Close group")).not.toBeInTheDocument()
  await expect.element(row("Leave group")).toBeVisible()
})

test("the number of topics includes unfollowed ones, but neither deleted ones nor comments", async () => {
  const { data: deleted } = await api.addTopic({ roomId, name: "Old plans" })
  await api.deleteTopic({ id: deleted.id, roomId })
  const { data: topic } = await api.addTopic({ roomId, name: "Plans" })
  await api.unfollowTopic({ id: topic.id })
  // Reuses the data of "Plans" under another id, as a comment that arrives by an event.
  api.updateTopicFromEvent({ ...topic, id: "1", roomId, type: TopicType.Comment })
  // Three of the four were added above, so the group brings one of its own. Without the deleted
  // topic and the comment, two remain, hence "#2" below.
  await expect.poll(() => api.db.getById("Room", roomId)?.topics).toHaveLength(4)
  open()
  await expect.element(page.getByRole("button", { name: "Topics" })).toHaveTextContent("#2")
})

test("a switch moves back if the service refuses the change, and the user learns why", async () => {
  // Just the change is refused. Reading the room still works, so the switch can show the service's
  // value.
  await control("fault", viewer.account!, {
    request: "PATCH /v1/rooms/*",
    status: 403,
    message: "Comments stay on",
  })
  open()
  // Establishes the starting position, without which the same check at the end would not show that
  // the switch came back.
  await expect.element(switchOf("Turn on commenting")).toBeChecked()
  await switchOf("Turn on commenting").click()
  await expect.element(dialog).toHaveTextContent("Comments stay on")
  await expect.element(switchOf("Turn on commenting")).toBeChecked()
})

test("a room can't be closed while users can subscribe to it", async () => {
  // A "fault" can also be a made-up success. One price in the list is enough to count as an active
  // plan.
  await control("fault", viewer.account!, {
    request: "GET /v2/subscriptions/stripe/products-prices",
    status: 200,
    body: '{"prices":[{"id":1}]}',
  })
  open()
  await row("Close group").click()
  await expect.element(dialog).toHaveTextContent("cancel all active plans")
})

test("a room can't be left while it is unknown whether the viewer pays for it", async () => {
  // A failing room request keeps the service from overwriting the room saved below. The failing
  // subscription request is the actual case: the viewer might be paying, and nobody can tell.
  await control("fault", viewer.account!, { request: "GET /v1/rooms/*", status: 400 })
  await control("fault", viewer.account!, { request: "GET /v1/subscriptions/my", status: 403 })
  // Another creator makes the viewer someone who can leave, and the payment rule makes the
  // subscription matter.
  api.db.save("Room", { id: roomId, creatorId: "1", paymentRule: PaymentRule.SUBSCRIPTION })
  open()
  await row("Leave group").click()
  await expect.element(dialog).toHaveTextContent("whether you have a subscription to Weekend")
  // The dialog is closed so that it can't be found by the next test, which looks for the same
  // role.
  await dialog.getByRole("button", { name: "OK" }).click()
  await expect.element(dialog).not.toBeInTheDocument()
})

test("two quick presses ask once whether to close the room", async () => {
  const ask = vi.spyOn(api.http, "getActiveProductPrices")
  open()
  await expect.element(row("Close group")).toBeVisible()
  // The clicks go straight to the DOM element with no waiting in between, so the second arrives
  // before the service can have answered the first. Clicks through the locator would each be
  // awaited.
  const close = row("Close group").element() as HTMLElement
  close.click()
  close.click()
  await expect.element(dialog).toHaveTextContent("Are you sure you want to delete Weekend?")
  expect(ask).toHaveBeenCalledOnce()
  await page.getByRole("button", { name: "No", exact: true }).click()
  await expect.element(dialog).not.toBeInTheDocument()
})

test("the people chosen on the previous screen are invited once", async () => {
  const invite = vi.spyOn(api.http, "inviteUsersByIds")
  const openAddress = vi.mocked(links.openAddress).mockReturnValue(true)
  // Pretends that the last tap is too long ago to open another application, which makes the screen
  // ask with a dialog first.
  vi.mocked(links.hasRecentTap).mockReturnValue(false)
  const phone = "+4915112345678"
  // `users` mixes ids and phone numbers, and `recipients` mixes mail addresses and phone numbers.
  // The number is in both, but must lead to one text message.
  open({ users: ["2", phone], recipients: ["ann@mail.example", phone] })
  // Browsers open another application only after a tap.
  await expect.element(dialog).toHaveTextContent(phone)
  // Checked before "OK" is pressed: the press is the tap that the browser requires.
  expect(openAddress).not.toHaveBeenCalled()
  await page.getByRole("button", { name: "OK" }).click()
  expect(openAddress.mock.calls).toEqual([
    [expect.stringMatching(/^sms:%?.*15112345678\?body=.*Weekend/)],
  ])
  // The service gets the entries of `users`, in one request despite strict mode. The mail address
  // isn't part of it.
  expect(invite.mock.calls).toEqual([[{ roomId, topicId: undefined, contacts: ["2", phone] }]])
})

test("an invitation that fails can be sent again, without choosing the people once more", async () => {
  const phone = "+4915112345678"
  // `times: 1` lets the first attempt fail and the second one through.
  const fault = { request: "POST /v1/rooms/*/invite", status: 503, times: 1 }
  await control("fault", viewer.account!, fault)
  open({ users: [phone] })
  await page.getByRole("button", { name: "Try again" }).click()
  await expect.element(page.getByText("Invitation sent")).toBeVisible()
  // The service's own list is compared, to show that the number arrived exactly once and not just
  // that the message appeared.
  expect((await api.getInvitedUsers({ roomId })).data).toEqual([phone])
})
