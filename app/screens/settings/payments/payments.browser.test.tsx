/*
 * Runs the payment screen in a browser against the local test service, with one signed-in user for
 * the whole file. The account's state lives in that service and carries over from test to test, so
 * their order matters: a failed attempt to connect, then a full round of connecting and
 * disconnecting, then a refused disconnection. Faults are planted in the service just before the
 * request they are meant for.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { Api } from "@/data/services"
import { Localization, RoomType } from "@/foundation"
import { control, type SignedIn, signIn } from "@/testing/localService"
import { renderScreen } from "@/testing/renderScreen"
import { SettingsPaymentSectionScreen } from "."

const api = Api.getInstance()
let ann: SignedIn

// The language is set first because the tests find buttons and messages by their English text.
beforeAll(async () => {
  await Localization.setLocale("en")
  ann = await signIn("Ann")
  await api.initSession({ token: ann.token })
})
beforeEach(() => renderScreen(SettingsPaymentSectionScreen))

const button = (name: string) => page.getByRole("button", { name })
/** The provider's page. Tests close it as the user would. */
const openWindow = vi.spyOn(window, "open")

test("a failure closes the empty window and is told", async () => {
  // Limited to one time, so that later requests are answered normally.
  const fault = { status: 400, times: 1 }
  await control("fault", ann, { ...fault, request: "POST /v1/stripe/*", message: "Not now" })
  await button("Connect with Stripe").click()
  await expect.element(page.getByText("Not now")).toBeVisible()
  // The last recorded result is the window that this press opened.
  expect((openWindow.mock.results.at(-1)!.value as Window).closed).toBe(true)
  await button("Ok").click()

  await control("fault", ann, { ...fault, request: "GET /v1/stripe/*", message: "No answer" })
  // Mounts the screen anew, since the state is read on mounting and the fault has to meet that
  // read.
  renderScreen(SettingsPaymentSectionScreen, { again: true })
  await expect.element(page.getByRole("alert")).toHaveTextContent("No answer")
})

test("an account is connected on the provider's page, reviewed there, and disconnected", async () => {
  const readState = vi.spyOn(api, "isAccountActive")
  // The first round starts without a connection, the second with the one the first has made, hence
  // the different button names.
  for (const name of ["Connect with Stripe", "Review data"]) {
    await button(name).click()
    const opened = openWindow.mock.results.at(-1)!.value as Window
    // The window opens before its address is known, so the test waits for the page before closing
    // it.
    await expect.poll(() => opened.location.pathname).toBe("/pages/payouts")
    // Forgets earlier reads, so that the count below covers only the one caused by closing the
    // page.
    readState.mockClear()
    opened.close()
    await expect.poll(() => readState.mock.calls.length).toBe(1)
    await expect.element(page.getByText("Your Stripe account is connected")).toBeVisible()
  }
  await button("Disconnect Stripe Account").click()
  await button("Cancel").click()
  // Cancelling must leave the account connected at the service, not just on the screen.
  expect((await api.isAccountActive()).data).toBe("ACTIVE")
  const fault = { request: "GET /v1/stripe/accounts/active", status: 400, message: "No answer" }
  // Meets the read that follows the disconnection. The screen then shows the error but keeps its
  // old state, which is why the disconnect button is still there to be pressed again.
  await control("fault", ann, { ...fault, times: 1 })
  await button("Disconnect Stripe Account").click()
  await button("Yes").click()
  await expect.element(page.getByRole("alert")).toHaveTextContent("No answer")
  await button("Disconnect Stripe Account").click()
  await button("Yes").click()
  await expect.element(button("Connect with Stripe")).toBeEnabled()
  expect((await api.isAccountActive()).data).toBe("DISCONNECTED")
})

test("while members may subscribe, the account stays connected", async () => {
  // Builds the situation directly through the API: a payout account, a channel and a monthly price
  // for it.
  await api.createStandartAccount()
  await api.getAccountLinks({ type: "ACCOUNT_ONBOARDING" })
  const { data: room } = await api.http.createRoom({ type: RoomType.CHANNEL, name: "Piano" })
  await api.putProductPrice({
    product: { roomId: room.id, name: "Lessons", description: "Weekly" },
    price: { price: 4, interval: "MONTH", intervalCount: 1 },
  } as never)
  // The screen from beforeEach was mounted before the account was set up, so it is mounted again
  // to read the new state.
  renderScreen(SettingsPaymentSectionScreen, { again: true })
  await button("Disconnect Stripe Account").click()
  await button("Yes").click()
  await expect.element(page.getByRole("status")).toHaveTextContent(/active subscription plans/)
  // The refusal disables the other button as well.
  await expect.element(button("Review data")).toBeDisabled()
  expect((await api.isAccountActive()).data).toBe("ACTIVE")
})
