import { expect, test } from "vitest"
import {
  currencyFormat,
  getCurrencySign,
  getMaxLengthForPrice,
  getQuantityMonth,
  isValidCost,
} from "./money"

test.each([
  [isValidCost(0.99), false],
  [isValidCost(1), true],
  [isValidCost(1000), false],
  [getQuantityMonth("YEAR", 2), 24],
  [getQuantityMonth("MONTH", 2), 2],
  [getCurrencySign("EUR"), "€"],
  [getCurrencySign("CHF"), "$"],
  [getMaxLengthForPrice("125"), 16],
  [getMaxLengthForPrice("12."), 5],
  [getMaxLengthForPrice("12.5"), 5],
  [currencyFormat("1234.5"), "1,234.50"],
  [currencyFormat(3, "EUR"), "€3.00"],
  [currencyFormat(3, "coins"), "3.00"],
])("%s", (result, expected) => expect(result).toBe(expected))
