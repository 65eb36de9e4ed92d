/*
 * Runs the sign-in through the real router in a browser, from the form or a link to the screen
 * that follows. The tests drive it with page elements and `Navigation`, and check the current
 * route and the calls to the API. Links are opened by navigating to "AuthVerification" directly,
 * after `beginSignIn` has stored a `state` where the case needs one. That entry in `Storage` is
 * what decides whether a link is accepted.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { Api } from "@/data/services"
import { Localization } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { renderRouter } from "@/shell/testRouter"
import { beginSignIn } from "./pendingSignIn"

/**
 * The spies replace methods on this object, so they rely on `getInstance()` giving the screens the
 * same one.
 */
const { call } = Api.getInstance()
/**
 * Polls, because the route changes only after storage and requests have finished. Parameters that
 * aren't listed don't matter.
 */
const shows = (routeName: string, params = {}) =>
  expect.poll(() => Navigation.getCurrentRoute()).toMatchObject({ routeName, params })

beforeEach(async () => {
  await Localization.setLocale("en")
  renderRouter()
  await Navigation.reset("Auth")
})
// Removes the fake `createAccount`, so that the last test gets a real rejection.
afterEach(() => void vi.restoreAllMocks())

const username = page.getByRole("textbox", { name: "Username" })
/**
 * Without `exact`, longer labels that contain this word would match too.
 */
const password = page.getByLabelText("Password", { exact: true })
const logIn = page.getByRole("button", { name: "Log In" })

test("a user name and a password open an account, and an error explains a rejection", async () => {
  // Replaces the "en" of `beforeEach`, so that the request must carry the mapped "zh-CN".
  await Localization.setLocale("zh-Hans")
  const request = vi.spyOn(call, "signinZek")
  await Navigation.navigate("AuthMethod", { method: "zek" })
  await username.fill("nobody")
  await expect.element(logIn).toBeDisabled()
  await password.fill("secret")
  await logIn.click()
  const alert = page.getByRole("alertdialog")
  await expect.element(alert).toHaveTextContent("User not found")
  await alert.getByRole("button").click()

  // The time makes the name differ from run to run. The password isn't filled in again: "secret"
  // is still in the field and is expected in the second request.
  const name = `ana${Date.now()}`
  await username.fill(name)
  await page.getByRole("radio", { name: "Merchant" }).click()
  await logIn.click()
  await shows("AuthCongratulation", { method: "zek", token: expect.any(String) })
  const sent = { username: name, password: "secret", role: "m", locale: "zh-CN" }
  // Compares only what comes from the form and the locale; the client ID and the redirect URL are
  // left out.
  expect(request).toHaveBeenLastCalledWith(expect.objectContaining(sent))
})

// The columns are the title, whether a sign-in is pending, the link's state and the expected
// number of accounts. A mismatch leaves the stored `state` in place, and the `beginSignIn` of the
// next row overwrites it.
test.each([
  ["is ignored if the user didn't start a sign-in", false, undefined, 0],
  ["is ignored if its state belongs to another sign-in", true, "other", 0],
  ["is accepted once without a state, while a sign-in is pending", true, "", 1],
  ["is accepted once with its state", true, "own", 1],
])("a link with a code %s", async (_, isPending, given, times) => {
  // `deviceId` is the only field of the reply that the verification screen reads to make the
  // token.
  const create = vi
    .spyOn(call, "createAccount")
    .mockResolvedValue({ data: { deviceId: "1" } } as never)
  const started = isPending ? beginSignIn() : undefined
  // The link must not be opened before the `state` is stored, or `finishSignIn` would find
  // nothing.
  await started?.saved
  const state = given === "own" ? started?.state : given
  const open = () => Navigation.navigate("AuthVerification", { method: "zek", code: "7", state })
  await open()
  await shows(times ? "AuthCongratulation" : "AuthGreeting")
  // The link works only once.
  await open()
  // After an accepted link the second one finds no pending sign-in, so the screen goes back to the
  // congratulation and `createAccount` isn't called again.
  await shows(times ? "AuthCongratulation" : "AuthGreeting")
  expect(create).toHaveBeenCalledTimes(times)
})

// The `state` is right here, so the code passes the local check and the server itself has to
// reject it.
test("a code that the server rejects leads back to the greeting", async () => {
  const { state, saved } = beginSignIn()
  await saved
  await Navigation.navigate("AuthVerification", { method: "zek", code: "unknown", state })
  await expect.element(page.getByRole("alertdialog")).toHaveTextContent("This code has expired")
  await shows("AuthGreeting")
})
