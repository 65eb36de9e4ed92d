import { beforeAll, beforeEach, expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { api, signInForAll } from "@/data/hooks/testScreen"
import { Localization, SharedStorage, STORAGE_KEY_APPOINTMENT_AMOUNT_ALERT } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { type SignedIn, signIn, turn } from "@/testing/localService"
import { renderScreen } from "@/testing/renderScreen"
import { AppointmentFormContainer } from "."

const viewer = signInForAll()
const navigate = vi.spyOn(Navigation, "navigate").mockResolvedValue(undefined)
const replace = vi.spyOn(Navigation, "replace").mockResolvedValue(undefined)
let ben: SignedIn

beforeAll(async () => {
  await Localization.setLocale("en")
  ben = await signIn("Ben")
})
beforeEach(() => replace.mockClear())

const button = (name: string | RegExp) => page.getByRole("button", { name })
const create = () => button("Create").click()
const chat = async () => {
  await expect.poll(() => replace.mock.calls.length).toBe(1)
  return replace.mock.lastCall![1] as { roomId: string; recipients?: string[] }
}
const appointmentsIn = (roomId: string) =>
  [...api.getAppointments()[0]!].filter((appointment) => appointment.roomId === roomId)

test("a paid series is offered to a user, whose chat then opens", async () => {
  renderScreen(AppointmentFormContainer, { patientId: String(ben.id) })
  await expect.element(page.getByText("Ben", { exact: true })).toBeVisible()
  await userEvent.selectOptions(page.getByLabelText("Repeat"), "Every 2 Weeks")
  await userEvent.selectOptions(page.getByLabelText("Until"), "End After")
  const count = page.getByRole("textbox", { name: "Number of meetings" })
  await userEvent.fill(count, "26")
  await expect.element(button("Create")).toBeDisabled()
  await userEvent.fill(count, "3")

  const price = page.getByRole("textbox", { name: "Amount" })
  await userEvent.fill(price, "9,5")
  await create()
  await expect.element(price).toHaveAccessibleDescription(/not less than \$10/)
  await userEvent.fill(price, "50")
  await page.getByRole("radio", { name: "Customer" }).click()
  await create()
  const { roomId, recipients } = await chat()
  expect(recipients).toBeUndefined()
  const appointments = appointmentsIn(roomId)
  expect(appointments).toHaveLength(3)
  expect(appointments[0]).toMatchObject({ price: 50, isPatientFee: true, repeatType: "TWO_WEEK" })
  expect(appointments[0]!.invites[0]!.invitedUserId).toBe(String(ben.id))
})

test("without the reminder, several quick presses offer a free appointment only once", async () => {
  const request = vi.spyOn(api.http, "createAppointment")
  await SharedStorage.setItem(STORAGE_KEY_APPOINTMENT_AMOUNT_ALERT, true)
  renderScreen(AppointmentFormContainer, { patientId: String(ben.id) })
  await expect.element(button("Create")).toBeEnabled()
  const pressed = button("Create").element() as HTMLElement
  for (let press = 0; press < 3; press++) pressed.click()
  await chat()
  expect(request).toHaveBeenCalledOnce()
  await SharedStorage.removeItem(STORAGE_KEY_APPOINTMENT_AMOUNT_ALERT)
})

test("if the reply gets lost, the next press doesn't offer a second appointment", async () => {
  const request = "POST /v2/appointments"
  const lost = { request, isCarriedOut: true, status: 504, times: 1 }
  await turn("fault", viewer.account!, lost)
  renderScreen(AppointmentFormContainer, { patientId: String(ben.id) })
  await userEvent.fill(page.getByRole("textbox", { name: "Details" }), "Only once")
  await userEvent.fill(page.getByRole("textbox", { name: "Amount" }), "20")
  await create()
  await expect.element(page.getByRole("alert")).toBeVisible()
  await create()
  const { roomId } = await chat()
  const details = appointmentsIn(roomId).map((appointment) => appointment.details)
  expect(details.filter((text) => text === "Only once")).toHaveLength(1)
})

test("a free appointment is offered to a phone number after a reminder about the price", async () => {
  const phone = `+4930${String(ben.id).padStart(8, "0")}`
  renderScreen(AppointmentFormContainer)
  await expect.element(button("Create")).toBeDisabled()
  await button("Choose Customer").click()
  const { handler } = navigate.mock.lastCall![1] as { handler: (...values: unknown[]) => unknown }
  await handler({}, [{ id: phone }])
  renderScreen(AppointmentFormContainer, navigate.mock.lastCall![1] as object)
  await create()
  await button("Enter Amount").click()
  await create()
  await button("OK").last().click()
  const { roomId, recipients } = await chat()
  expect(recipients).toEqual([phone])
  expect(appointmentsIn(roomId)[0]!.invites[0]!.invitedUserPhone).toBe(phone)
})
