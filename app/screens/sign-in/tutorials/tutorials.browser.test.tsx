/*
 * Checks in a real browser how the tutorial screen is entered and left, both through a campaign
 * remembered for the tab and through a route with an unknown name. Each test starts at the
 * greeting screen, in English because buttons and titles are found by their text.
 */
import { beforeEach, expect, test } from "vitest"
import { page } from "vitest/browser"
import { CAMPAIGN, Localization, TabStorage } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { renderRouter } from "@/shell/testRouter"

const button = (name: string) => page.getByRole("button", { name, exact: true })
const shows = (routeName: string) =>
  expect.poll(() => Navigation.getCurrentRoute()).toMatchObject({ routeName })

beforeEach(async () => {
  await Localization.setLocale("en")
  renderRouter()
  await Navigation.reset("AuthGreeting")
})

test("users from a campaign see its tutorial before they sign in", async () => {
  // The name of the tutorial is only a part of the campaign, and has to be found within it.
  TabStorage.setItem(CAMPAIGN, "spring-Welcome-2")
  await button("Next").click()
  await shows("AuthTutorials")
  const tutorial = page.getByTestId("auth_tutorials_screen")
  const title = (text: string) => tutorial.getByRole("heading", { name: text })
  const next = tutorial.getByRole("button", { name: "Next" })

  await next.click()
  await expect.element(title("Followers")).toBeInViewport({ ratio: 1 })
  await next.click()
  const last = tutorial.getByRole("button", { name: "Sign up with phone number" })
  await expect.element(last).toBeVisible()
  // Scrolls back to the second page without the button, which must then say "Next" again: it
  // follows the visible page, not the number of presses.
  title("Followers").element().scrollIntoView()
  await next.click()
  await last.click()
  await shows("AuthMethod")
  expect((await Navigation.getCurrentRoute())?.params).toMatchObject({ method: "phone" })
})

test("an unknown tutorial closes at once", async () => {
  // Objects inherit a property of this name, so a lookup that includes inherited keys would find
  // something.
  await Navigation.navigate("AuthTutorials", { tutorial: "constructor" })
  await shows("AuthGreeting")
})
