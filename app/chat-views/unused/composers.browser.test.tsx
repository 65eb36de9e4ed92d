/*
 * Types into both composers in a real browser and checks what they show, report and send. `draw`
 * renders `InputTypeMessage` with new mocks for each test, while the simple composer is rendered
 * by its own test. The field shows names where the callbacks get stored tokens, so the two are
 * checked against different texts.
 */
import { View } from "react-native"
import { afterEach, expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { AttachmentType, PaidVariant, PaymentRule } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { render } from "@/testing/render"
import { InputTypeMessage, InputTypeMessageAll, type InputTypeMessageProps } from "."

afterEach(() => vi.restoreAllMocks())

const ann = { id: "12", name: "Ann" }
const token = "ºº12$Annºº"
const field = page.getByTestId("chat_message_input")
/**
 * Looks up the element at each call. Its value and selection belong to the DOM element, not to the
 * locator.
 */
const element = () => field.element() as HTMLTextAreaElement
const press = (name: string) => page.getByRole("button", { name, exact: true }).click()

const draw = (props: Partial<InputTypeMessageProps> = {}) => {
  const [onChangeText, onSend] = [vi.fn(), vi.fn()]
  const room = { paymentRule: PaymentRule.FREE }
  const shared = { onChangeText, onSend, room, users: [ann], isSendVisible: true }
  render(<InputTypeMessage {...shared} {...props} />)
  return { onChangeText, onSend, lastValue: () => onChangeText.mock.lastCall?.[0].value }
}

test("mentions stay intact while the user types around them, until one of their letters is deleted", async () => {
  const { lastValue, onChangeText } = draw({ value: `Hi ${token}` })
  expect(element().value).toBe("Hi @Ann")
  await field.click()
  await userEvent.keyboard("{End}, wi")
  // The position counts stored characters: 3 for "Hi ", 10 for the token and 4 for ", wi" make 17,
  // although the field shows only 11.
  expect(onChangeText).toHaveBeenLastCalledWith({
    value: `Hi ${token}, wi`,
    lastWord: "wi",
    cursorPosition: 17,
  })
  element().setSelectionRange(7, 7)
  await press("Name a topic")
  await userEvent.keyboard("art")
  expect(lastValue()).toBe(`Hi ${token} #art, wi`)
  element().setSelectionRange(7, 7)
  await userEvent.keyboard("{Backspace}")
  expect(lastValue()).toBe("Hi @An #art, wi")
})

test('sending clears the text, and adds a "#" if the topic is missing', async () => {
  const { onSend } = draw({ isTopicRequired: true })
  await press("Send")
  expect(element().value).toBe("#")
  await field.click()
  await userEvent.keyboard("art is long")
  await press("Send")
  // The first press sends the empty text as it is. The "#" it leaves in the field becomes the
  // start of the second message.
  expect(onSend.mock.calls).toEqual([[""], ["#art is long"]])
  expect(element().value).toBe("")
})

test("the menus offer only what the room allows", async () => {
  const [onAttach, onPressPaidVariant] = [vi.fn(), vi.fn()]
  const navigate = vi.spyOn(Navigation, "navigate").mockImplementation(vi.fn())
  const titles = () =>
    page
      .getByRole("dialog")
      .getByRole("button")
      .all()
      .map((button) => button.element().textContent)
  const options = { onAttach, onPressPaidVariant, canMeet: true, viewerId: "1", topicId: "7" }
  // The viewer is one of the users, so the appointment has to pick Ann as the patient.
  draw({ ...options, users: [{ id: "1" }, ann] })
  await press("Monetize")
  await vi.waitFor(() => expect(titles()).toEqual(["New Product", "Paid Post", "Cancel"]))
  await press("Paid Post")
  expect(onPressPaidVariant).toHaveBeenCalledWith({ type: PaidVariant.MESSAGE })
  await press("Attach")
  await press("Files")
  expect(onAttach).toHaveBeenCalledWith({ type: AttachmentType.FILES })
  await press("Attach")
  await press("Appointment")
  const meeting = { patientId: "12", doctorId: "1", topicId: "7" }
  expect(navigate).toHaveBeenCalledWith("AppointmentCreate", expect.objectContaining(meeting))
})

test('the simple composer starts with a topic, and doesn\'t send a single "#"', async () => {
  const onSend = vi.fn()
  render(
    <View style={{ flex: 1 }}>
      <InputTypeMessageAll onSend={onSend} />
    </View>,
  )
  const send = page.getByRole("button", { name: "Send" })
  await field.click()
  expect(element().value).toBe("#")
  // A lone "#" counts as no text.
  await expect.element(send).toBeDisabled()
  await userEvent.keyboard("art")
  await send.click()
  expect(onSend).toHaveBeenCalledExactlyOnceWith("#art")
  expect(element().value).toBe("#")
})
