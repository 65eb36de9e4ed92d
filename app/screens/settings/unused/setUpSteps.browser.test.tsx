/*
 * Drives the e-mail, role and PIN screens in a browser against a local service and checks where
 * each one leads and what it leaves behind. All three tests share the sign-in from the start, so
 * what one saves in the profile is still there for the next. Navigation is replaced by spies that
 * resolve at once, so moving on shows as a recorded call while the screen stays rendered.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { Api } from "@/data/services"
import { Localization, STORAGE_KEY_PIN_CODE } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { SecureStorage } from "@/platform/storage"
import { type SignedIn, signIn } from "@/testing/localService"
import { renderScreen } from "@/testing/renderScreen"
import { SettingsEmailScreen } from "./email"
import { SettingsPinScreen } from "./pin"
import { SettingsACLScreen } from "./role"

const api = Api.getInstance()
let ann: SignedIn

beforeAll(async () => {
  await Localization.setLocale("en")
  ann = await signIn("Ann")
  await api.initSession({ token: ann.token })
})

const navigate = vi.spyOn(Navigation, "navigate").mockResolvedValue(undefined)
const reset = vi.spyOn(Navigation, "reset").mockResolvedValue(undefined)
// Forgets the recorded calls but keeps the resolved values, so a test can compare the whole list
// of calls.
beforeEach(() => vi.clearAllMocks())

const next = page.getByRole("button", { name: "Next" })

test("an e-mail address is saved unless it belongs to somebody else", async () => {
  const [mine, taken] = [`ann${ann.id}@a.example`, `ben${ann.id}@a.example`]
  const ben = await signIn("Ben")
  // Ben claims the address with his own token, because api holds the session of Ann.
  await fetch("/api/v1/accounts/email", {
    method: "POST",
    headers: { Authorization: `Basic ${ben.token}` },
    body: JSON.stringify({ email: taken }),
  })
  renderScreen(SettingsEmailScreen)
  const field = page.getByRole("textbox", { name: "Email" })
  await expect.element(next).toBeDisabled()
  await userEvent.fill(field, taken)
  await next.click()
  await expect.element(field).toHaveAccessibleDescription("This e-mail address is in use")
  expect(navigate).not.toHaveBeenCalled()
  await userEvent.fill(field, mine)
  await next.click()
  // The click doesn't wait for the request, hence the polling. Comparing the whole list also rules
  // out a second call.
  await expect.poll(() => navigate.mock.calls).toEqual([["General"]])
  expect((await api.http.getProfile()).data.email).toBe(mine)
})

test("a doctor names a specialization", async () => {
  renderScreen(SettingsACLScreen)
  await expect.element(next).toBeDisabled()
  await page.getByRole("radio", { name: "Doctor" }).click()
  const field = page.getByRole("textbox", { name: "Specialization" })
  await expect.element(field).toHaveValue("General practice")
  await expect.element(next).toBeEnabled()
  // Typed text is only a search. Until a suggestion is pressed there is no specialization, so the
  // button is disabled again.
  await userEvent.fill(field, "DERM")
  await expect.element(next).toBeDisabled()
  await page.getByText("Dermatology").click()
  await next.click()
  await expect.poll(() => navigate.mock.calls).toEqual([["SettingsPin"]])
  const { data } = await api.http.getProfile()
  expect(data).toMatchObject({ type: "DOCTOR", specializationId: 2, name: "Ann" })
})

test("a PIN is entered twice, and only its hash is stored", async () => {
  renderScreen(SettingsPinScreen)
  const field = page.getByTestId("pin_input")
  const title = page.getByRole("heading")
  await expect.element(field).toHaveFocus()
  // This first entry is dropped by going back, so 1234 below counts as a new first entry. It
  // survives the mismatch with 1235: entering 1234 once more is enough.
  await userEvent.keyboard("9999")
  await expect.element(title).toHaveTextContent("Re-enter your PIN")
  await page.getByRole("button", { name: "Go back" }).click()
  await expect.element(title).toHaveTextContent("Set your PIN")

  await userEvent.fill(field, "1234")
  await userEvent.fill(field, "1235")
  await expect.element(page.getByRole("alert")).toHaveTextContent("Does not match")
  expect(await SecureStorage.getItem(STORAGE_KEY_PIN_CODE)).toBeUndefined()
  await userEvent.fill(field, "1234")
  await expect.poll(() => reset.mock.calls).toEqual([["General"]])
  const stored = await SecureStorage.getItem(STORAGE_KEY_PIN_CODE)
  expect(stored).toMatch(/^pbkdf2-sha256\$600000\$[^$]{24}\$[^$]{44}$/)
})
