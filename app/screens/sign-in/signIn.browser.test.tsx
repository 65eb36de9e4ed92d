/*
 * Drives the phone sign-in in a real browser against the local test service, from the number
 * through the code to the congratulation screen. Each test starts at the greeting screen with a
 * random number, and since codes and faults are addressed by number, they don't mix between tests.
 * Faults are set by method and path before the action that should meet them. The tests then check
 * both what the user sees and which route is open. Where the number form doesn't matter,
 * askForCode requests the code directly.
 */
import { beforeEach, expect, test } from "vitest"
import { page, userEvent } from "vitest/browser"
import { Api } from "@/data/services"
import { forgetReferralCopy, REFERRAL_LINK, Storage, takeReferralLink } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { renderRouter } from "@/shell/testRouter"
import { control } from "@/testing/localService"
import { readOrigin } from "./congratulation/origin"
import { requestCode } from "./requestCode"

let phone: string
const shown = async () => await Navigation.getCurrentRoute()
const shows = (routeName: string) => expect.poll(shown).toMatchObject({ routeName })
const fail = (request: string, settings: object) =>
  control("fault", { phone }, { request, ...settings })
const sentCode = async () => (await control<{ code: string }>("code", { phone })).code
/**
 * Gives four digits that differ from the code: "1111", or "2222" if the code happens to be "1111".
 */
const wrong = (code: string) => (code === "1111" ? "2222" : "1111")

const field = page.getByTestId("code_input")
const error = page.getByTestId("error_message")

beforeEach(async () => {
  // toFixed keeps zeros at both ends, so nine digits follow the prefix: 0.0123 becomes
  // "0.012300000", and the number ends in 012300000.
  phone = `+4915${Math.random().toFixed(9).slice(2)}`
  renderRouter()
  await Navigation.reset("AuthGreeting")
})

const enterNumber = async () => {
  await Navigation.navigate("AuthMethod", { method: "phone" })
  await page.getByTestId("phone_container_input").fill(phone)
}
const askForCode = async () => {
  await requestCode(phone)
  await Navigation.navigate("AuthVerification", { method: "phone", recipient: phone })
  // The focus shows that the screen is ready. Tests that type with the keyboard need it, since
  // keys go to the focused element.
  await expect.element(field).toHaveFocus()
}

test("a rejected number can be sent again, and the reason contains a readable time", async () => {
  await enterNumber()
  const go = page.getByTestId("go_button")
  const message = "Too many codes. Try again after 2027-02-03T10:00:00.000Z"
  await fail("POST /v1/registration/phone", { status: 429, message, times: 1 })
  await go.click()
  // The pattern allows for the line break that localizeTime puts before the time, and leaves out
  // the hour, which depends on the time zone.
  await expect.element(page.getByText(/Try again after\s+02\/03\/27/)).toBeVisible()
  await page.getByRole("button", { name: "OK" }).click()
  // A refusal is an answer from the server, so the notice about a missing network mustn't appear
  // as well.
  expect(page.getByText("Waiting for network").query()).toBeNull()

  // A server error isn't a refusal: it is reported on the screen itself, and opens no dialog.
  await fail("POST /v1/registration/phone", { status: 503, times: 1 })
  await go.click()
  const notice = page.getByText("Something went wrong, please try later!")
  await expect.element(notice).toBeVisible()
  // The browser repeats a request once if the connection breaks.
  await fail("POST /v1/registration/phone", { drop: true })
  // Waits until the last attempt has ended, so that the next press starts a new one.
  await expect.element(go).toHaveAttribute("aria-busy", "false")
  await go.click()
  await expect.element(go).toHaveAttribute("aria-busy", "false")
  await expect.element(notice).toBeVisible()
  expect(page.getByText("Waiting for network").query()).toBeNull()
  expect(page.getByRole("alertdialog").query()).toBeNull()
  // The broken connection was set without a limit, so it lasts until it is cleared here.
  await control("clear-faults", { phone })

  // The Enter key has to send the number as well, without the button.
  await userEvent.type(page.getByTestId("phone_container_input"), "{Enter}")
  await shows("AuthVerification")
  expect((await shown())?.params).toMatchObject({ recipient: phone })
})

test("if a network requires a login, the number is sent as soon as the network allows it", async () => {
  await enterNumber()
  // A network that requires a login answers with its own page: the status is 200, but the body
  // isn't the service's. It happens once here, so the next attempt gets through.
  await fail("POST /v1/registration/phone", { status: 200, body: "<html>Hotel</html>", times: 1 })
  await page.getByTestId("go_button").click()
  await expect.element(page.getByText("This network may want you to sign in")).toBeVisible()
  // Nothing is pressed in between, so the longer limit leaves time for the attempt that starts by
  // itself.
  await expect.poll(shown, { timeout: 10_000 }).toMatchObject({ routeName: "AuthVerification" })
})

test("a number that the user is correcting isn't sent by itself", async () => {
  await enterNumber()
  await fail("POST /v1/registration/phone", { status: 200, body: "<html>Hotel</html>", times: 1 })
  await page.getByTestId("go_button").click()
  await expect.element(page.getByText("This network may want you to sign in")).toBeVisible()
  // Removing the last digit counts as a correction, which must stop the waiting attempt.
  await page.getByTestId("phone_container_input").fill(phone.slice(0, -1))
  await expect.element(page.getByTestId("go_button")).toBeEnabled()
  // Polling can't show that something doesn't happen, so a repeated attempt gets six seconds to
  // appear before the route is checked.
  await new Promise((resolve) => setTimeout(resolve, 6000))
  await shows("AuthMethod")
})

test("pressing a digit of a wrong code removes it and the following ones", async () => {
  await askForCode()
  const code = await sentCode()
  await userEvent.keyboard(wrong(code))
  await expect.element(error).toHaveTextContent("Wrong code")
  await expect.element(field).toHaveValue(wrong(code))
  // This position lies on the second digit, so only the first one remains: "1111" becomes "1".
  await field.click({ position: { x: 100, y: 20 } })
  await expect.element(field).toHaveValue(wrong(code)[0])
  // Fills in a whole message. The code is picked out of it, and being complete, it is verified
  // without another press.
  await field.fill(`Your code: ${code}. Don't share it.`)
  await shows("AuthCongratulation")
})

test("a code entered offline is verified when the network is available again", async () => {
  await askForCode()
  await fail("PUT /v1/registration/*", { drop: true, times: 1 })
  await field.fill(await sentCode())
  // The field gives up the focus once the code is complete, which shows that the verification has
  // begun.
  await expect.poll(() => field.element()).not.toHaveFocus()
  // Leaves time for an error to appear, which it mustn't: a lost connection doesn't mean that the
  // code is wrong.
  await new Promise((resolve) => setTimeout(resolve, 200))
  expect(error.query()).toBeNull()
  // These events imitate a network that goes away and returns, which has to start the pending
  // verification again.
  dispatchEvent(new Event("offline"))
  dispatchEvent(new Event("online"))
  await shows("AuthCongratulation")
})

test("a new code can be requested after half a minute, or at once if the service has refused", async () => {
  await askForCode()
  const old = await sentCode()
  await field.fill(wrong(old))
  await expect.element(error).toHaveTextContent("Wrong code")
  const resend = page.getByTestId("resend_text_button")
  // The refusal must end the countdown, because the button is pressed again right after the
  // dialog.
  await fail("POST /v1/registration/*", { status: 400, message: "Too many codes", times: 1 })
  await resend.click()
  await expect.element(page.getByText("Too many codes")).toBeVisible()
  await page.getByRole("button", { name: "OK" }).click()
  await resend.click()
  await expect.element(field).toHaveValue("")
  expect(error.query()).toBeNull()
  await expect.element(resend).toBeDisabled()
  await expect.element(page.getByText("00:30")).toBeVisible()
  await expect.element(page.getByText("00:29")).toBeVisible()
  // Polls because the countdown starts before the request for the new code has ended.
  await expect.poll(sentCode).not.toBe(old)
})

test("a user who goes back to correct the number isn't signed in with the first one", async () => {
  // Fills in the form first, so that the number is still there after going back, as the last check
  // expects.
  await enterNumber()
  await askForCode()
  // Long enough to press the button in the meantime, even on a slow machine.
  await fail("PUT /v1/registration/*", { delay: 1500 })
  await field.fill(await sentCode())
  await page.getByTestId("wrong_number_button").click()
  await shows("AuthMethod")
  // Outlasts the delay of 1500 ms, so the late answer has had time to arrive when the route is
  // checked again.
  await new Promise((resolve) => setTimeout(resolve, 1800))
  await shows("AuthMethod")
  await expect.element(page.getByTestId("phone_container_input")).not.toHaveValue("")
})

test("without a number, the user returns to the previous step", async () => {
  // A code alone isn't enough, since it can only be verified together with the number.
  await Navigation.navigate("AuthVerification", { method: "phone", code: "1234" })
  await shows("AuthMethod")
})

test("a rejected sign-in can be tried again", async () => {
  await Navigation.navigate("AuthCongratulation", { method: "phone", token: btoa("none:none") })
  const next = page.getByTestId("next_button")
  await next.click()
  await page.getByRole("button", { name: "OK" }).click()
  // The button must become usable again, or the user would be stuck on this screen.
  await expect.element(next).toBeEnabled()
  expect(Api.getInstance().authenticated).toBe(false)
})

test("the user who has sent an invitation is known, even if it was opened in another tab", async () => {
  await Storage.setItem(REFERRAL_LINK, "https://pelno.example/room/members/direct/42")
  expect(await readOrigin()).toMatchObject({ referrerId: "42" })
  // Removes what the invitation has left behind, so that it can't affect another test.
  takeReferralLink()
  await forgetReferralCopy()
})
