/*
 * Draws the onboarding screen within the app's router and checks where the user ends up after
 * paging through it, skipping it, going back or asking for an unknown tutorial. Each test starts
 * on "General" and then builds the history that it needs. The spies on the invitation request and
 * on analytics are shared, so their calls are cleared after each test, or the counts would add up.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { Api } from "@/data/services"
import { EventTypes, URI_PREFIX } from "@/foundation"
import { Analytics } from "@/platform/analytics"
import { Navigation } from "@/platform/navigation"
import { renderRouter } from "@/shell/testRouter"

const join = vi.spyOn(Api.getInstance().http, "joinToDirectRoomsByInvitations")
const logEvent = vi.spyOn(Analytics, "logEvent")
const shows = (routeName: string) =>
  expect.poll(() => Navigation.getCurrentRoute()).toMatchObject({ routeName })
/** A link to a screen that doesn't need a session. */
const LINK = `${URI_PREFIX}room/help-and-information`
const button = (name: string) => page.getByRole("button", { name, exact: true })

beforeEach(async () => {
  // Answers in place of the server, so that no request goes out.
  join.mockResolvedValue({ status: 200, data: undefined })
  renderRouter()
  await Navigation.reset("General")
})
afterEach(() => {
  vi.clearAllMocks()
})

test("shows its pages and then returns to the previous screen", async () => {
  await Navigation.navigate("HelpAndInformation")
  await Navigation.navigate("Onboarding", { tutorial: "Main" })
  for (const title of ["Groups and channels", "Topics", "Monetization"]) {
    // The whole title has to be in view, so a page that is still partly off the screen doesn't
    // count yet.
    await expect.element(page.getByText(title, { exact: true })).toBeInViewport({ ratio: 1 })
    await button("Next").click()
  }
  await button("Ok").click()
  await shows("HelpAndInformation")
  expect(join).not.toHaveBeenCalled()
  // Compares the complete list of calls, so an event for a single page, or one sent twice, would
  // fail here too.
  expect(logEvent.mock.calls).toEqual([[EventTypes.TUTORIAL_BEGIN], [EventTypes.TUTORIAL_COMPLETE]])
})

// The last column is the number of calls that join rooms. A link, even an invalid one, leads to
// none. Only the case with nothing but a redirect route expects one.
test.each([
  ["the link that the user followed", LINK, "HelpAndInformation", 0],
  ["the home screen after an invalid link", "no link", "General", 0],
  ["the next screen if there is no link", undefined, "BlockedUsers", 1],
])("continues with %s", async (_, linkOpen, expected, joins) => {
  await Navigation.navigate("Onboarding", { linkOpen, redirectRoute: "BlockedUsers" })
  await button("Skip").click()
  await shows(expected)
  expect(join).toHaveBeenCalledTimes(joins)
})

test("going back skips the other pages, but still opens the link", async () => {
  await Navigation.navigate("Onboarding", { linkOpen: LINK })
  await expect.element(button("Skip")).toBeVisible()
  // Uses the history of the browser, as its back button does, and not a method of Navigation.
  history.back()
  await shows("HelpAndInformation")
})

test("an unknown tutorial closes at once", async () => {
  await Navigation.navigate("BlockedUsers")
  // Every plain object inherits a property named "constructor", so a lookup that doesn't check for
  // own keys would find something here.
  await Navigation.navigate("Onboarding", { tutorial: "constructor" })
  await shows("BlockedUsers")
  expect(logEvent).not.toHaveBeenCalled()
})
