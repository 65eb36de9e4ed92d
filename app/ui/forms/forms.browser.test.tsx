/*
 * Exercises `useForm` and `FormScreen` together on small screens made for these tests. The first
 * tests follow validation and submission, from errors at single fields to errors thrown by
 * `onSubmit`. The last two check the layout: an error has to be scrolled into view, and the form
 * has to fit above an on-screen keyboard.
 */
import { expect, onTestFinished, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { number, object, string } from "yup"
import { Localization, noop } from "@/foundation"
import { renderScreen } from "@/testing/renderScreen"
import { InputWithLabel } from "../components"
import { FieldError, FormScreen, useForm } from "."

/**
 * The fields hold text, while `onSubmit` gets the values that the schema has converted, so the
 * price arrives as a number.
 */
const schema = object({ name: string().required(), price: number().min(1).max(999).required() })
/**
 * Shared by the tests that render `ProductScreen`, so calls and prepared results last until the
 * mock is reset.
 */
const onSubmit = vi.fn<(values: { name: string; price: number }) => Promise<void>>()

const ProductScreen = () => {
  const form = useForm(schema, { name: "", price: "" })
  return (
    <FormScreen form={form} title="Product" submitTitle="Publish" onSubmit={onSubmit}>
      <InputWithLabel title="Name" {...form.field("name")} />
      <InputWithLabel title="Price" {...form.field("price")} />
    </FormScreen>
  )
}

const field = (name: string) => page.getByRole("textbox", { name })
const button = (name: string) => page.getByRole("button", { name })

test("errors appear at changed fields, and at all fields after the form is submitted", async () => {
  renderScreen(ProductScreen)
  await userEvent.fill(field("Price"), "1000")
  await expect.element(field("Price")).toHaveAccessibleDescription("At most 999")
  // The name is empty and therefore invalid, but it shows no error before it is changed or
  // submitted.
  await expect.element(field("Name")).toHaveAccessibleDescription("")
  // An error that is shown takes the button's action away.
  await expect.element(button("Publish")).toBeDisabled()
  await userEvent.fill(field("Price"), "12.5")
  // The button works although the name is missing, because only visible errors disable it. This
  // click makes the name's error visible.
  await button("Publish").click()
  await expect.element(field("Name")).toHaveAccessibleDescription("This is a required field")
  await expect.element(field("Name")).toBeInvalid()
  await expect.element(field("Name")).toHaveFocus()
  await Localization.setLocale("de")
  await userEvent.fill(field("Price"), "0")
  await expect.element(field("Price")).toHaveAccessibleDescription("Mindestens 1")
  // The language is global and would otherwise stay German for the following tests.
  await Localization.setLocale("en")
  expect(onSubmit).not.toHaveBeenCalled()
})

test("the server's error appears at its field or at the top until the user changes something", async () => {
  renderScreen(ProductScreen)
  await userEvent.fill(field("Name"), "Bread")
  await userEvent.fill(field("Price"), "12.5")

  // A `FieldError` names its field, so the message appears there and the field gets the focus.
  onSubmit.mockRejectedValueOnce(new FieldError("name", "There is one already"))
  await button("Publish").click()
  await expect.element(field("Name")).toHaveAccessibleDescription("There is one already")
  await expect.element(field("Name")).toHaveFocus()
  // Changing a value clears the server's error, which enables the button again.
  await userEvent.fill(field("Name"), "Dark bread")

  // An ordinary error belongs to no field and appears in the banner at the top.
  onSubmit.mockRejectedValueOnce(new Error("The device is full"))
  await button("Publish").click()
  await expect.element(page.getByRole("alert")).toHaveTextContent("The device is full")

  // Forgets the two failed calls, so that the count below starts at zero.
  onSubmit.mockReset()
  let finish = () => {}
  // The promise stays open until `finish` is called, which keeps the form submitting during the
  // second click.
  onSubmit.mockReturnValueOnce(new Promise((resolve) => (finish = resolve)))
  await button("Publish").click()
  await button("Publish").click()
  // The new attempt has removed the previous failure.
  expect(page.getByRole("alert").query()).toBeNull()
  expect(onSubmit).toHaveBeenCalledExactlyOnceWith({ name: "Dark bread", price: 12.5 })
  finish()
  await expect.element(button("Publish")).toHaveAttribute("aria-busy", "false")
})

/**
 * Only the last of the seven fields is required, so submitting the empty form puts the error at
 * the very bottom.
 */
const LongScreen = () => {
  const form = useForm(object({ g: string().required() }), {
    a: "",
    b: "",
    c: "",
    d: "",
    e: "",
    f: "",
    g: "",
  })
  return (
    <FormScreen form={form} title="Profile" submitTitle="Save" onSubmit={noop}>
      {Object.keys(form.values).map((name) => (
        <InputWithLabel key={name} title={name} {...form.field(name as "a")} />
      ))}
    </FormScreen>
  )
}

test("the error of a field at the end of the visible area doesn't stay below it", async () => {
  await page.viewport(390, 400)
  // Restores the usual size even if the test fails, because the viewport outlives the test.
  onTestFinished(() => page.viewport(390, 844))
  renderScreen(LongScreen)
  // Puts the field's lower edge at the end of the visible area, where a message below it would be
  // out of sight.
  field("g").element().scrollIntoView({ block: "end" })
  await button("Save").click()
  await expect.element(page.getByText("This is a required field")).toBeInViewport({ ratio: 1 })
})

test("a form fills what an iPhone's keyboard leaves visible, and shows the field in use", async () => {
  renderScreen(LongScreen)
  const last = field("g").element() as HTMLElement
  last.focus()
  // The keyboard covers the lower part, and the upper one is out of sight.
  const [top, height] = [200, window.innerHeight - 300]
  // The test can't open a real keyboard, so it fakes the size and offset of the visual viewport
  // and sends the events that announce them. In a window 844 high, the visible part is 544 high
  // and starts at 200, so "Save" has to end at 744.
  const viewport = window.visualViewport!
  vi.spyOn(viewport, "height", "get").mockReturnValue(height)
  viewport.dispatchEvent(new Event("resize"))
  vi.spyOn(viewport, "offsetTop", "get").mockReturnValue(top)
  viewport.dispatchEvent(new Event("scroll"))
  await expect
    .poll(() => button("Save").element().getBoundingClientRect().bottom)
    .toBe(top + height)
  expect(button("Go back").element().getBoundingClientRect().top).toBeGreaterThanOrEqual(top)
  const saveTop = button("Save").element().getBoundingClientRect().top
  // The focused field has to end above the button, not behind it.
  expect(last.getBoundingClientRect().bottom).toBeLessThanOrEqual(saveTop)
})
