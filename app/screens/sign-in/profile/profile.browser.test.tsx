/*
 * Runs the profile step in a real browser against the local test service, with a new sign-in for
 * each test. The shared Api instance takes over the account's token before the screen opens, and
 * drops the session afterwards. The route key "Discovery" is passed in to check that it reaches
 * the home screen.
 */
import { afterEach, beforeEach, expect, test } from "vitest"
import { page } from "vitest/browser"
import { Api } from "@/data/services"
import { SHOW_ONBOARDING, Storage } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { renderRouter } from "@/shell/testRouter"
import { control, type SignedIn, signIn } from "@/testing/localService"

const api = Api.getInstance()
const field = page.getByTestId("username_input")
const next = page.getByTestId("next_button")
const shown = () => Navigation.getCurrentRoute()
let account: SignedIn

beforeEach(async () => {
  account = await signIn("")
  await api.initSession({ token: account.token })
  renderRouter()
  await Navigation.navigate("SettingsViewerProfile", { routeKey: "Discovery" })
})
afterEach(() => api.destroySession(true))

test("a name needs a letter, is kept if the server rejects it, and the selected tab opens next", async () => {
  await field.fill("  ")
  await expect.element(next).toBeDisabled()
  await field.fill("  Ann  Lee ")
  const message = "This name is taken"
  // Rejects one request only, so the second press of the button succeeds with the same input.
  await control("fault", account, {
    request: "PUT /v1/accounts/profile",
    status: 400,
    message,
    times: 1,
  })
  await next.click()
  await expect.element(page.getByText(message)).toBeVisible()
  await page.getByRole("button", { name: "Ok" }).click()
  await expect.element(field).toHaveValue("  Ann  Lee ")

  await next.click()
  // Polls because saveProfile sets the route key about 100 ms after it has opened the home screen.
  await expect
    .poll(shown)
    .toMatchObject({ routeName: "General", params: { routeKey: "Discovery" } })
  expect(api.currentUser?.name).toBe("Ann  Lee")
})

test("a pending tutorial is shown first, and only once", async () => {
  await Storage.setItem(SHOW_ONBOARDING, "Main")
  await field.fill("Ann")
  await next.click()
  await expect.poll(shown).toMatchObject({
    routeName: "Onboarding",
    params: { tutorial: "Main", redirectRoute: "General" },
  })
  // Taking the tutorial must also remove it from the storage, or it would open again after the
  // next save.
  expect(await Storage.getItem(SHOW_ONBOARDING)).toBeUndefined()
})
