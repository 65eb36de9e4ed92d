/*
 * Checks the computed colours of the button for several looks, and that a busy or disabled button
 * neither reacts nor changes its size.
 */
import { expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { render } from "@/testing/render"
import { Button, type ButtonProps } from "./Button"

const button = () => page.getByRole("button", { name: "Pay" })

// Each row holds a name, the props, the expected background and the expected text colour.
// "constructor" is a property that every plain object inherits, so it proves that the colour
// lookup ignores inherited names.
test.each<[string, ButtonProps, string, string]>([
  ["primary", { color: "primary" }, "rgb(216, 27, 93)", "rgb(255, 255, 255)"],
  ["unknown colour", { color: "constructor" }, "rgb(142, 142, 147)", "rgb(255, 255, 255)"],
  [
    "light background with dark text",
    { color: "comment" },
    "rgb(244, 242, 245)",
    "rgb(79, 55, 82)",
  ],
  ["clear", { color: "primary", type: "clear" }, "rgba(0, 0, 0, 0)", "rgb(216, 27, 93)"],
  [
    "the caller's style",
    {
      color: "primary",
      buttonStyle: { backgroundColor: "$darkColor" },
      titleStyle: { color: "red" },
    },
    "rgb(0, 18, 33)",
    "rgb(255, 0, 0)",
  ],
])("%s", async (_, look, background, text) => {
  render(<Button title="Pay" {...look} />)
  await expect.element(button()).toHaveStyle({ backgroundColor: background })
  await expect.element(page.getByText("Pay")).toHaveStyle({ color: text })
})

test("ignores presses while its action runs or it is disabled, and keeps its size", async () => {
  const pay = vi.fn()
  // A string lets `toBe` compare position and size by value.
  const size = () => JSON.stringify(button().element().getBoundingClientRect())
  render(<Button title="Pay" onPress={pay} />)
  const before = size()
  await button().click()
  expect(pay).toHaveBeenCalledOnce()
  for (const state of [{ loading: true }, { disabled: true }]) {
    render(<Button title="Pay" onPress={pay} {...state} />)
    expect(size()).toBe(before)
    // Forced, because an ordinary click would wait for a disabled button to become enabled.
    await button().click({ force: true })
  }
  expect(pay).toHaveBeenCalledOnce()
})
