/*
 * Checks the text fields in a real browser, because caret positions, measured heights and computed
 * colours need real layout. Small wrapper components play the parent that owns the value, since
 * much of the behaviour depends on what the parent sends back after typing. The tests then type
 * through `userEvent` and read the result from the page.
 */
import { useState } from "react"
import { expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { render } from "@/testing/render"
import { Input, type InputProps, InputWithLabel, type InputWithLabelProps, Text } from ".."

/**
 * Looks the element up at each call, so a test doesn't hold on to one from an earlier render.
 */
const field = () => page.getByRole("textbox").element() as HTMLInputElement
const height = () => field().getBoundingClientRect().height

/** A field whose parent changes the typed text. */
const Owned = ({ read, ...rest }: InputProps & { read: (text: string) => string }) => {
  const [text, setText] = useState("")
  return <Input {...rest} value={text} onChangeText={(typed) => setText(read(typed))} />
}

// In each case the caret starts after the first character. With grouping, "1234 56" becomes "19234
// 56" when 9 is typed, and the parent returns "1923 456".
test.each([
  ["a comma becomes a point", (text: string) => text.replace(",", "."), "105", ",", "1.05"],
  ["digits are grouped", (text: string) => group(text), "123456", "9", "1923 456"],
  ["other characters are removed", (text: string) => text.replace(/\D/g, ""), "105", "x", "105"],
])("keeps the caret in the middle when %s", async (_, read, start, typed, expected) => {
  render(<Owned read={read} />)
  await userEvent.fill(field(), start)
  field().setSelectionRange(1, 1)
  await userEvent.keyboard(typed)
  expect(field().value).toBe(expected)
  // A second key reveals where the caret is. After "1.05" it must give "1.705"; a caret that had
  // jumped to the end would give "1.057".
  await userEvent.keyboard("7")
  expect(field().value.replace(/\D/g, "")).toBe(`1${typed.replace(/\D/g, "")}7${start.slice(1)}`)
})

/**
 * Old spaces go first, so that repeated grouping starts from plain digits. `trim` drops the space
 * after a full last group: "1234" stays "1234". The table above calls this inside an arrow
 * function, because the constant isn't set yet when the table is built.
 */
const group = (text: string) =>
  text
    .replace(/\s/g, "")
    .replace(/(\d{4})/g, "$1 ")
    .trim()

test("a wrapped text shows everything, but has no line breaks", async () => {
  const [onChangeText, onSubmitEditing] = [vi.fn(), vi.fn()]
  render(<Input isWrapped {...{ onChangeText, onSubmitEditing }} containerStyle={{ flex: 1 }} />)
  const line = height()
  await userEvent.fill(field(), `Pears\n${"and apples ".repeat(40)}`)
  // The line break after "Pears" reaches the parent as one space.
  expect(onChangeText.mock.lastCall?.[0]).toMatch(/^Pears and apples/)
  expect(height()).toBeGreaterThan(2 * line)
  await userEvent.keyboard("{Enter}")
  expect(onSubmitEditing).toHaveBeenCalledOnce()
})

// Pairs of spaces are removed, not shortened to one: "a  b" becomes "ab", while the three spaces
// before "d" leave one.
test("a search text has no double spaces or line breaks", async () => {
  const onChangeText = vi.fn()
  render(<Input search multiline onChangeText={onChangeText} containerStyle={{ flex: 1 }} />)
  await userEvent.fill(field(), "a  b\r\nc   d\n")
  expect(onChangeText).toHaveBeenLastCalledWith("abc d")
})

test("grows with its text up to its maximum height, and shows its children as the text", async () => {
  const draw = (text: string) =>
    render(
      <Input multiline value={text} inputStyle={{ maxHeight: 100 }} containerStyle={{ flex: 1 }}>
        {text.startsWith("@") && <Text testID="mention">{text}</Text>}
      </Input>,
    )
  draw("one")
  const single = height()
  draw("one\ntwo\n")
  expect(height()).toBeGreaterThan(single * 1.5)
  draw("one\n".repeat(50))
  // The field's parent grows with the text. The parent of that one scrolls and has the maximum
  // height.
  const frame = field().parentElement!.parentElement!
  expect(frame.getBoundingClientRect().height).toBe(100)
  expect(frame.scrollHeight).toBeGreaterThan(500)
  draw("@Ann")
  expect(height()).toBe(single)
  await expect.element(page.getByTestId("mention")).toBeVisible()
  // The copy below the field draws the text, so the field's own must be transparent or it would be
  // painted twice.
  expect(getComputedStyle(field()).color).toBe("rgba(0, 0, 0, 0)")
  // An empty field takes its height from the placeholder.
  render(<Input multiline placeholder={"Say something ".repeat(9)} containerStyle={{ flex: 1 }} />)
  expect(height()).toBeGreaterThan(single * 1.5)
})

const Labelled = (props: InputWithLabelProps) => {
  const [text, setText] = useState("")
  return <InputWithLabel title="Name" value={text} onChangeText={setText} {...props} />
}

test("the title is the placeholder of an empty field, and moves above it otherwise", async () => {
  render(<Labelled />)
  const title = () => page.getByText("Name")
  expect(field().placeholder).toBe("Name")
  await expect.element(title()).not.toBeVisible()
  await userEvent.click(field())
  expect(field().placeholder).toBe("")
  await expect.element(title()).toBeVisible()
  await userEvent.keyboard("Ann")
  field().blur()
  await expect.element(title()).toBeVisible()
  // The field must also lose the focus, because the title stays above a focused field even when it
  // is empty.
  await userEvent.clear(field())
  field().blur()
  await expect.poll(() => field().placeholder).toBe("Name")
  await expect.element(title()).not.toBeVisible()
})

test("an error is linked to the field, and the character count is shown", async () => {
  render(<Labelled withCharacterCounter errorMessage="Too short" />)
  await userEvent.fill(field(), "Ann")
  await expect.element(page.getByText("3", { exact: true })).toBeVisible()
  await expect
    .element(page.getByRole("textbox", { name: "Name" }))
    .toHaveAccessibleDescription("Too short")
})

// `onPress` takes precedence over `withCharacterCounter`. The button's name joins the title and
// the value, as the title is not hidden from screen readers here.
test("a field with `onPress` can't be edited", async () => {
  const onPress = vi.fn()
  render(<InputWithLabel title="Date" value="May 1" withCharacterCounter onPress={onPress} />)
  expect(page.getByRole("textbox").query()).toBeNull()
  await page.getByRole("button", { name: "Date May 1" }).click()
  expect(onPress).toHaveBeenCalledOnce()
})
