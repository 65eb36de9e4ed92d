/*
 * Runs the settings in a browser against the local service, with one signed-in user, Ann, whose
 * session and local store are shared by the tests. Some tests write to that store directly to
 * bring about a state, others make the service refuse or drop requests. Each test first resets the
 * navigation, so that it doesn't start on the screen where the one before it ended.
 */
import { beforeAll, beforeEach, expect, test } from "vitest"
import { page } from "vitest/browser"
import { modalSlice } from "@/data/hooks"
import { Api } from "@/data/services"
import { whenSynced } from "@/data/services/testSession"
import { Localization, UserState, UserType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { renderRouter } from "@/shell/testRouter"
import { control, type SignedIn, signIn } from "@/testing/localService"
import { logOut } from "./accounts"

const api = Api.getInstance()
let ann: SignedIn

beforeAll(async () => {
  await Localization.setLocale("en")
  ann = await signIn("Ann")
  await api.initSession({ token: ann.token })
  await whenSynced(api)
})
beforeEach(() => renderRouter())

const button = (name: string) => page.getByRole("button", { name, exact: true })

test.each([
  ["somebody outside the United States", {}, { payments: 0, logOut: 1 }],
  ["an American", { recipient: "+12025550123" }, { payments: 1, logOut: 1 }],
  ["a guest", { type: UserType.GUEST }, { payments: 0, logOut: 0 }],
])("the settings of %s", async (_, values, expected) => {
  // Kept for the last step of the test, which puts both values back.
  const { type, recipient } = api.getCurrentUser()!
  const id = String(ann.id)
  // Changes only the local copy of Ann, which is enough for the screens that read the viewer from
  // the store.
  api.db.save("User", { id, ...values })
  await Navigation.reset("General")
  await Navigation.navigate("General", { routeKey: "Settings" })
  await expect.element(button("Privacy and Security")).toBeVisible()
  expect({
    payments: button("Payments").elements().length,
    logOut: button("Log out").elements().length,
  }).toEqual(expected)

  await button("My subscriptions").click()
  // Only the guest's row of the table has a `type`. A guest gets a modal and stays on the route
  // "General", while the others reach their subscriptions.
  const isGuest = "type" in values
  expect(modalSlice.getState().modalVisible).toBe(isGuest)
  await expect
    .poll(async () => (await Navigation.getCurrentRoute())?.routeName)
    .toBe(isGuest ? "General" : "SettingsMySubscription")
  // Without this, Ann would still be a guest in the tests below, and the switch for her phone
  // number needs her own `recipient`.
  api.db.save("User", { id, type, recipient })
})

test("a refused change of the privacy is taken back", async () => {
  await Navigation.reset("General")
  await Navigation.navigate("PrivacyAndSecurity")
  const shown = page.getByRole("switch", { name: "Show phone number to everyone" })
  await expect.element(shown).not.toBeChecked()
  const request = "PUT /v1/accounts/profile"
  // The delay of 300 ms leaves time to see the switch turned on before the refusal arrives. The
  // fault holds for one request, so the second click below gets through.
  await control("fault", ann, { request, status: 400, message: "Not now", delay: 300, times: 1 })
  await shown.click()
  await expect.element(shown).toBeChecked()
  await expect.element(page.getByRole("alertdialog")).toHaveTextContent("Not now")
  await button("OK").click()
  await expect.element(shown).not.toBeChecked()
  await shown.click()
  // Asks the service itself, since the switch alone would also look checked before the change is
  // accepted.
  await expect.poll(async () => (await api.http.getProfile()).data.numberAvailability).toBe(true)
  await expect.element(shown).toBeChecked()
})

test("the blocked users can be opened while there are any", async () => {
  // Otherwise the service's answer would undo the change below.
  await control("fault", ann, { request: "GET */blocked/users", drop: true })
  await Navigation.reset("General")
  await Navigation.navigate("PrivacyAndSecurity")
  await expect.element(page.getByText("Blocked users")).toBeVisible()
  // With a count of 0 the row has no `onPress` and therefore isn't a button, though its text is
  // visible.
  expect(button("Blocked users").query()).toBeNull()
  // Takes whichever other user the store has; there has to be at least one.
  const { id } = api.db.getCollection("User").filtered("id != $0", String(ann.id)).at(0)!
  api.db.save("User", { id, state: UserState.BLOCKED })
  await button("Blocked users 1").click()
  await expect
    .poll(async () => (await Navigation.getCurrentRoute())?.routeName)
    .toBe("BlockedUsers")
})

// Stands last because it logs out Ann, whose session the tests above need.
test("the greeting opens after a log-out if the service refuses the other accounts", async () => {
  await api.addStoredAccount("7", "refused")
  await Navigation.reset("AppLoading")
  await logOut([String(ann.id)])
  await expect
    .poll(async () => (await Navigation.getCurrentRoute())?.routeName)
    .toBe("AuthGreeting")
})
