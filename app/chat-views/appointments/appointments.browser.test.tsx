/*
 * Runs the appointment row in a browser against a local service: button layout, a patient's way
 * from answer to payment, and the owner's deletion. The tests share one message and one database,
 * so the changes of one are still there for the next.
 */
import { beforeAll, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { api, signInForAll } from "@/data/hooks/testSession"
import type { Message } from "@/data/protocol"
import { AppointmentPaymentState, Localization, PaymentType } from "@/foundation"
import { AlertHost } from "@/platform/dialogs"
import { control } from "@/testing/localService"
import { render } from "@/testing/render"
import { findRoomOfEveryKind, MessageRow } from "../testMessage"

const viewer = signInForAll()

let message: Message
// The messages have to be fetched before the database can be searched for one with an appointment.
beforeAll(async () => {
  const roomId = findRoomOfEveryKind(api)
  await api.getMessages({ roomId })[1]?.()
  message = api.db.getCollection("Message").filtered('type == "APPOINTMENT"').at(0)!
})

const button = (name: string) => page.getByRole("button", { name, exact: true })

test("a narrow screen doesn't break long words on the buttons", async () => {
  await page.viewport(360, 844)
  await Localization.setLocale("de")
  render(<MessageRow id={message.id} />)
  await expect.element(button("Akzeptieren")).toBeVisible()
  // A title broken into two lines would make its button taller than the other. Language and screen
  // size are set back before the comparison, so that its failure doesn't affect the next tests.
  const heights = ["Ablehnen", "Akzeptieren"].map((name) => button(name).element().clientHeight)
  await Localization.setLocale("en")
  await page.viewport(390, 844)
  expect(heights[1]).toBe(heights[0])
})

test("a patient accepts and pays, and has no buttons left", async () => {
  const onPressPayment = vi.fn()
  render(
    <>
      <AlertHost />
      <MessageRow id={message.id} onPressPayment={onPressPayment} />
    </>,
  )
  const request = "POST /v1/appointments/responses"
  // Fails a single request: the first acceptance ends in the alert, and the second press goes
  // through.
  await control("fault", viewer.account!, { request, status: 400, message: "Not now", times: 1 })
  await button("Accept").click()
  await expect.element(page.getByText("Not now")).toBeVisible()
  await button("OK").click()
  await button("Accept").click()
  await button("Pay now").click()
  await expect.element(button("Accept")).not.toBeInTheDocument()
  const [{ invite, type }] = onPressPayment.mock.calls[0]!
  expect([type, invite.response]).toEqual([PaymentType.AppointmentInvite, "ACCEPTED"])

  // Saving the payment state locally takes the place of a real payment, and the card follows it.
  api.db.save("AppointmentInvite", { id: invite.id, paymentState: AppointmentPaymentState.PAID })
  await expect.element(page.getByText("Paid", { exact: true })).toBeVisible()
  await expect.element(button("Decline")).not.toBeInTheDocument()
})

test("the owner deletes one appointment of a series, or all later ones too", async () => {
  const appointment = api.getAppointment({ id: message.content!.appointmentId })[0]!.toJSON()
  // Making the viewer the owner brings up the menu, and the shared chain id makes a series of the
  // two copies.
  const owned = { ...appointment, ownerId: api.getCurrentUser()!.id, chainId: "series" }
  for (const id of ["first", "second"])
    api.db.save("Appointment", {
      ...owned,
      id,
      invites: [{ id, appointmentId: id, response: "PENDING", invitedUserId: "1" }],
    } as never)
  // Nothing is really deleted, so the row is still there for the second half.
  const deleteAppointment = vi.spyOn(api, "deleteAppointment").mockResolvedValue(undefined as never)
  api.db.save("Message", { id: message.id, content: { appointmentId: "first" } })
  render(
    <>
      <AlertHost />
      <MessageRow id={message.id} />
    </>,
  )
  const press = async (answer?: string) => {
    await button("More actions").click()
    await button("Delete").click()
    if (answer) await button(answer).click()
    await expect.poll(() => deleteAppointment.mock.calls.at(-1)?.[0]).toBeDefined()
  }
  await press("All appointments")
  expect(deleteAppointment).toHaveBeenLastCalledWith({ id: "first", deleteAll: true })

  // With the second appointment paid, no question is expected any more, so the next press gives no
  // answer.
  api.db.save("AppointmentInvite", { id: "second", paymentState: AppointmentPaymentState.PAID })
  // Without this, the poll in `press` would be satisfied by the earlier call, and the last check
  // would count two.
  deleteAppointment.mockClear()
  await press()
  expect(deleteAppointment).toHaveBeenCalledExactlyOnceWith({ id: "first", deleteAll: false })
})
