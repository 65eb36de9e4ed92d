/*
 * Types and pastes into a `PriceInput` to check which texts reach its state.
 */
import { useState } from "react"
import { expect, test } from "vitest"
import { page, userEvent } from "vitest/browser"
import { render } from "@/testing/render"
import { PriceInput } from "."

/**
 * The input shows only the `value` it is given, so a parent has to store each accepted text.
 */
const Price = () => {
  const [price, setPrice] = useState("")
  return <PriceInput title="Price" currency="EUR" value={price} onChangeText={setPrice} />
}

test("a price has two decimals after a comma or a point, and other texts are refused", async () => {
  render(<Price />)
  const field = page.getByRole("textbox")
  // "x" is refused, "12," becomes "12.", and "5" and "6" are refused as third decimals.
  await userEvent.type(field, "x12,3456")
  await expect.element(field).toHaveValue("12.34")
  await userEvent.fill(field, "199.99")
  await expect.element(field).toHaveValue("199.99")
  // Only the first comma is replaced. The result "1.234.50" doesn't match, so the old price stays.
  await userEvent.fill(field, "1.234,50")
  await expect.element(field).toHaveValue("199.99")
})
