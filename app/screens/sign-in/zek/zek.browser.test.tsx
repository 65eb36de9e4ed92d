import { afterEach, beforeEach, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { Api } from "@/data/services"
import { Localization } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { renderRouter } from "@/shell/testRouter"
import { beginSignIn } from "./pendingSignIn"

const { call } = Api.getInstance()
const shows = (routeName: string, params = {}) =>
  expect.poll(() => Navigation.getCurrentRoute()).toMatchObject({ routeName, params })

beforeEach(async () => {
  await Localization.setLocale("en")
  renderRouter()
  await Navigation.reset("Auth")
})
afterEach(() => void vi.restoreAllMocks())

const username = page.getByRole("textbox", { name: "Username" })
const password = page.getByLabelText("Password", { exact: true })
const logIn = page.getByRole("button", { name: "Log In" })

test("a user name and a password open an account, and a refusal says why", async () => {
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

  const name = `ana${Date.now()}`
  await username.fill(name)
  await page.getByRole("radio", { name: "Merchant" }).click()
  await logIn.click()
  await shows("AuthCongratulation", { method: "zek", token: expect.any(String) })
  const sent = { username: name, password: "secret", role: "m", locale: "zh-CN" }
  expect(request).toHaveBeenLastCalledWith(expect.objectContaining(sent))
})

test.each([
  ["that the user didn't ask for", false, undefined, 0],
  ["with the answer to another sign-in", true, "other", 0],
  ["without the answer that not every service gives", true, undefined, 1],
])("a link with a code %s", async (_, isPending, state, times) => {
  const create = vi
    .spyOn(call, "createAccount")
    .mockResolvedValue({ data: { deviceId: "1" } } as never)
  if (isPending) await beginSignIn().saved
  const open = () => Navigation.navigate("AuthVerification", { method: "zek", code: "7", state })
  await open()
  await shows(times ? "AuthCongratulation" : "AuthGreeting")
  // A second time it leads nowhere.
  await open()
  await shows(times ? "AuthCongratulation" : "AuthGreeting")
  expect(create).toHaveBeenCalledTimes(times)
})

test("a code that the service refuses leads back to the greeting", async () => {
  const { state, saved } = beginSignIn()
  await saved
  await Navigation.navigate("AuthVerification", { method: "zek", code: "unknown", state })
  await expect.element(page.getByRole("alertdialog")).toHaveTextContent("This code has expired")
  await shows("AuthGreeting")
})
