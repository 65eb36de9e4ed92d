/*
 * Tests the price dialog and the tutorial button by rendering each alone and pressing what a user
 * would press. `open` supplies the props and returns the two callbacks as mocks, so a test can see
 * what was sent and whether the dialog asked to be closed. The dialog isn't closed by `onHide`
 * here, because `isOpen` stays true.
 */
import { beforeAll, expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import type { Message } from "@/data/protocol"
import { Api } from "@/data/services"
import { Localization } from "@/foundation"
import { renderScreen } from "@/testing/renderScreen"
import { AppointmentTutorialButton, PayPerPost, type PayPerPostProps } from "."

/**
 * Calls go through to the real method, except for the one that is made to fail below.
 */
const updateRoom = vi.spyOn(Api.getInstance(), "updateRoom")
beforeAll(() => Localization.setLocale("en"))

const open = (props: Partial<PayPerPostProps> = {}) => {
  const [onHide, onSend] = [vi.fn(), vi.fn()]
  const given = { isOpen: true, isCreator: true, room: { id: "r" }, onHide, onSend, ...props }
  renderScreen(() => <PayPerPost {...given} />)
  return { onHide, onSend }
}
const press = (name: string) => page.getByRole("button", { name, exact: true }).click()
const cost = page.getByRole("textbox", { name: "Viewing cost" })

test("a new post gets a price, which can become the rule of the room", async () => {
  // Saving the rule fails, yet the post must be sent and the dialog closed.
  updateRoom.mockRejectedValueOnce(new Error("Too slow"))
  const { onHide, onSend } = open()
  await page.getByRole("radio", { name: "Paid" }).click()
  await press("Remember my choice")
  await press("Next")
  expect(onSend).not.toHaveBeenCalled()
  // 1000 is out of the permitted range, so nothing is sent and the field shows the limits.
  await userEvent.fill(cost, "1000")
  await press("Next")
  await expect.element(page.getByText(/Your Cost must be between/i)).toBeVisible()
  // A decimal comma has to arrive as 2.5; `Number` can't read one, so `PriceInput` has to replace
  // it before `submit`.
  await userEvent.fill(cost, "2,50")
  await press("Next")
  expect(onSend).toHaveBeenCalledExactlyOnceWith({ paymentRule: "PAID", viewCost: 2.5 })
  expect(updateRoom).toHaveBeenCalledExactlyOnceWith({ id: "r", paymentRule: "PAID" })
  await expect.element(page.getByText("Too slow")).toBeVisible()
  expect(onHide).toHaveBeenCalledOnce()
})

test("editing a paid post starts with its price and currency", async () => {
  const place = { id: "1", uuid: "u", roomId: "r", topicId: "t" }
  const post = { ...place, paymentRule: "PAID", viewCost: 3, currency: "EUR" } as Message
  const { onSend } = open({ message: post })
  await expect.element(cost).toHaveValue("3")
  await expect.element(page.getByText("€")).toBeVisible()
  await press("Next")
  expect(onSend).toHaveBeenCalledExactlyOnceWith({ ...place, paymentRule: "PAID", viewCost: 3 })
})

test("a post for subscribers stays one", async () => {
  // Neither call of `onSend` in `submit` matches this rule, and an existing post gets no checkbox.
  const { onHide, onSend } = open({ message: { paymentRule: "SUBSCRIPTION" } as Message })
  expect(page.getByRole("button", { name: "Remember my choice" }).query()).toBeNull()
  await press("Next")
  expect(onHide).toHaveBeenCalledOnce()
  expect(onSend).not.toHaveBeenCalled()
})

test("a button opens the tutorial about appointments", async () => {
  renderScreen(AppointmentTutorialButton)
  await press("Payment for Appointment")
  await expect.element(page.getByText("Schedule an Appointment")).toBeVisible()
  await press("Cancel")
  await expect.element(page.getByText("Schedule an Appointment")).not.toBeInTheDocument()
})
