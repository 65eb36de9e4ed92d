/*
 * Drives the appointment form in a real browser, as Ann, who offers appointments to Ben or to a
 * phone number. Each test opens the form through `Navigation`, fills it in by its English labels
 * and presses the submit button. The outcome is then read in two places: the spy on `navigate`
 * gives the parameters of the chat that opens, and its `roomId` selects the appointments that
 * `api` holds for that room. No test removes the appointments it made, so the later ones that
 * count exactly find theirs by the details they typed.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { Api } from "@/data/services"
import { whenSynced } from "@/data/services/testSession"
import {
  Localization,
  SharedStorage,
  STORAGE_KEY_APPOINTMENT_AMOUNT_ALERT,
  sleep,
} from "@/foundation"
import { Navigation, type Routes } from "@/platform/navigation"
import { renderRouter } from "@/shell/testRouter"
import { control, type SignedIn, signIn } from "@/testing/localService"

/**
 * The session under test and the source of the results are the same instance, so a spy on
 * `api.http` sees the requests of the form.
 */
const api = Api.getInstance()
let ann: SignedIn
let ben: SignedIn

beforeAll(async () => {
  // The locale comes first, since the tests look up fields and buttons by their English names.
  await Localization.setLocale("en")
  ;[ann, ben] = await Promise.all([signIn("Ann"), signIn("Ben")])
  // Only Ann's token starts a session here. Ben just has to exist, so that his id can be invited.
  await api.initSession({ token: ann.token })
  await whenSynced(api)
})
beforeEach(async () => {
  // Every test gets a new router with "General" below the form, so that leaving the form has
  // somewhere to go.
  renderRouter()
  await Navigation.reset("General")
})

const button = (name: string | RegExp) => page.getByRole("button", { name })
const create = () => page.getByTestId("submit_button").click()
const open = (params: Routes["AppointmentCreate"] = {}) =>
  Navigation.navigate("AppointmentCreate", params)
/**
 * The spy is never cleared here. This works because `open` goes through it too: the last call is
 * then "AppointmentCreate", and `chat` has to wait for a new "RoomChat" instead of finding that of
 * the test before.
 */
const navigate = vi.spyOn(Navigation, "navigate")
const read = async () => (await Navigation.getCurrentRoute())?.params ?? {}
/**
 * The trip through JSON leaves only what survives as text: a `Date` becomes an ISO string and
 * undefined properties vanish. The form has to restore its values from that.
 */
const reload = async () => {
  const kept = JSON.parse(JSON.stringify(await read()))
  await Navigation.reset("General")
  await open(kept)
}
/** The parameters of the chat that opens after the appointment was offered. */
const chat = async () => {
  await expect.poll(() => navigate.mock.lastCall?.[0]).toBe("RoomChat")
  return navigate.mock.lastCall![1] as Routes["RoomChat"]
}
const appointmentsIn = (roomId: string) =>
  [...api.getAppointments()[0]!].filter((appointment) => appointment.roomId === roomId)

test("a paid series is offered to a user, whose chat then opens", async () => {
  await open({ patientId: String(ben.id) })
  await expect.element(page.getByText("Ben", { exact: true })).toBeVisible()
  await userEvent.selectOptions(page.getByLabelText("Repeat"), "Every 2 Weeks")
  await userEvent.selectOptions(page.getByLabelText("Until"), "End After")
  const count = page.getByRole("textbox", { name: "Number of meetings" })
  // One more than the 25 that `appointmentSchema` allows for a two-week series. 26 would be fine
  // for a weekly one, where the limit is 50.
  await userEvent.fill(count, "26")
  await expect.element(page.getByTestId("submit_button")).toBeDisabled()
  await userEvent.fill(count, "3")

  const price = page.getByRole("textbox", { name: "Amount" })
  // A typed zero is refused like any amount that is too low; only an empty field means free. "9,5"
  // also covers the decimal comma.
  for (const tooLow of ["9,5", "0"]) {
    await userEvent.fill(price, tooLow)
    await create()
    await expect.element(price).toHaveAccessibleDescription(/not less than \$10 or free/)
  }
  await userEvent.fill(price, "50")
  await page.getByRole("radio", { name: "Customer" }).click()
  await create()
  const { roomId, recipients } = await chat()
  // Ben was invited by his user id, so the chat gets no recipients, unlike in the test with a
  // phone number.
  expect(recipients).toBeUndefined()
  const appointments = appointmentsIn(roomId)
  expect(appointments).toHaveLength(3)
  expect(appointments[0]).toMatchObject({ price: 50, isPatientFee: true, repeatType: "TWO_WEEK" })
  expect(appointments[0]!.invites[0]!.invitedUserId).toBe(String(ben.id))
})

test("what was entered comes back after a reload of the page", async () => {
  await open({ patientId: String(ben.id) })
  const details = page.getByRole("textbox", { name: "Details" })
  const amount = page.getByRole("textbox", { name: "Amount" })
  // Ends with the empty text, to show that a cleared price replaces the stored "5" and isn't
  // skipped as a missing value.
  for (const price of ["5", ""]) {
    await userEvent.fill(amount, price)
    await expect.poll(read).toMatchObject({ values: { price } })
  }
  await userEvent.fill(details, "First lesson")
  await userEvent.fill(amount, "50")
  const currency = page.getByLabelText("Currency")
  await userEvent.selectOptions(currency, "EUR")
  await userEvent.selectOptions(page.getByLabelText("Repeat"), "Every Day")
  // `reload` copies the parameters as they are at that moment, so the test first waits until the
  // last entries have arrived there.
  await expect.poll(read).toMatchObject({ values: { repeatType: "DAY", details: "First lesson" } })
  await reload()
  await expect.element(details).toHaveValue("First lesson")
  await expect.element(currency).toHaveDisplayValue("EUR")
  // Going back must still raise the question after the reload. "No" keeps the form open, so that
  // it can be submitted next.
  history.back()
  await page.getByRole("alertdialog").getByRole("button", { name: "No" }).click()
  await create()
  const { roomId } = await chat()
  // By default a series ends one month after its first day. That is 28 to 31 days later, so a
  // daily one has 29 to 32 appointments.
  expect(appointmentsIn(roomId).length).toBeGreaterThan(20)
})

test("without the reminder, several quick presses offer a free appointment only once", async () => {
  const request = vi.spyOn(api.http, "createAppointment")
  await SharedStorage.setItem(STORAGE_KEY_APPOINTMENT_AMOUNT_ALERT, true)
  await open({ patientId: String(ben.id) })
  // A click on a disabled button has no effect, so the presses must wait until the form is ready.
  await expect.element(page.getByTestId("submit_button")).toBeEnabled()
  const pressed = page.getByTestId("submit_button").element() as HTMLElement
  // Calls `click` of the element itself, so that all three presses happen in one go, before any
  // reply can arrive.
  for (let press = 0; press < 3; press++) pressed.click()
  await chat()
  expect(request).toHaveBeenCalledOnce()
  // The last test relies on the reminder, which this key turns off.
  await SharedStorage.removeItem(STORAGE_KEY_APPOINTMENT_AMOUNT_ALERT)
})

// The first column is part of the title, decides whether to reload, and serves as the details by
// which the appointments are found again. The last column is the number that may remain.
test.each([
  ["the next press", "Never", 1],
  ["a press after a reload", "Never", 1],
  ["a press with another repetition", "Every Week", 4],
])("if the reply gets lost, %s offers only what was entered last", async (way, repeat, count) => {
  const request = "POST /v2/appointments"
  // The service carries out the first request, but the app only sees status 504. With `times: 1`,
  // the second press gets through.
  const lost = { request, isCarriedOut: true, status: 504, times: 1 }
  await control("fault", ann, lost)
  await open({ patientId: String(ben.id) })
  await userEvent.fill(page.getByRole("textbox", { name: "Details" }), way)
  await userEvent.fill(page.getByRole("textbox", { name: "Amount" }), "20")
  await create()
  await expect.element(page.getByRole("alert")).toBeVisible()
  if (way.includes("reload")) await reload()
  if (count > 1) {
    await userEvent.selectOptions(page.getByLabelText("Repeat"), repeat)
    await userEvent.selectOptions(page.getByLabelText("Until"), "End After")
    await userEvent.fill(page.getByRole("textbox", { name: "Number of meetings" }), String(count))
  }
  await create()
  const { roomId } = await chat()
  const details = appointmentsIn(roomId).map((appointment) => appointment.details)
  // Had the first offer stayed beside the second, there would be 2 instead of 1, or 5 instead of
  // 4.
  expect(details.filter((text) => text === way)).toHaveLength(count)
})

// The counterpart of the test above: here the fault lacks `isCarriedOut`, so the second offer
// doesn't exist yet when the alert appears. Mistaking the equal offer of the first round for it
// would leave 1 instead of 2.
test("after a lost request, an earlier offer for the same time isn't taken for the new one", async () => {
  for (const isLost of [false, true]) {
    await open({ patientId: String(ben.id) })
    await userEvent.fill(page.getByRole("textbox", { name: "Details" }), "Once more")
    await userEvent.fill(page.getByRole("textbox", { name: "Amount" }), "20")
    if (isLost) {
      await control("fault", ann, { request: "POST /v2/appointments", status: 504, times: 1 })
      await create()
      await expect.element(page.getByRole("alert")).toBeVisible()
    }
    await create()
    await chat()
    // The time of the service is only known to the second.
    await sleep(2000)
  }
  const { roomId } = await chat()
  const offers = appointmentsIn(roomId).filter(({ details }) => details === "Once more")
  expect(offers).toHaveLength(2)
})

test("a free appointment is offered to a phone number after a reminder about the price", async () => {
  // Padding keeps the length the same for ids of up to eight digits: id 42 gives +493000000042.
  const phone = `+4930${String(ben.id).padStart(8, "0")}`
  await open()
  await expect.element(page.getByTestId("submit_button")).toBeDisabled()
  await button("Choose Customer").click()
  await page.getByRole("searchbox").fill(phone)
  await page.getByTestId(phone).click()
  await button("Continue").click()
  await create()
  await button("Enter Amount").click()
  // The reminder has to be gone before the next press. "Enter Amount" only closes it, and nothing
  // has been offered so far.
  await expect.element(button("Enter Amount")).not.toBeInTheDocument()
  await create()
  await button("OK").last().click()
  const { roomId, recipients } = await chat()
  expect(recipients).toEqual([phone])
  expect(appointmentsIn(roomId)[0]!.invites[0]!.invitedUserPhone).toBe(phone)
})
