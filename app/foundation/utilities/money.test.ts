/*
 * Checks price limits, months and currency formats in one table, whose calls already run while the
 * table is built.
 */
import { expect, test } from "vitest"
import { currencyFormat, getCurrencySign, getQuantityMonth, isValidCost } from "./money"

// "coins" isn't a three-letter code, so it is formatted with two decimals and no sign instead of
// throwing.
test.each([
  [isValidCost(0.99), false],
  [isValidCost(1), true],
  [isValidCost(1000), false],
  [getQuantityMonth("YEAR", 2), 24],
  [getQuantityMonth("MONTH", 2), 2],
  [getCurrencySign("EUR"), "€"],
  [getCurrencySign("CHF"), "$"],
  [currencyFormat("1234.5"), "1,234.50"],
  [currencyFormat(3, "EUR"), "€3.00"],
  [currencyFormat(300, "JPY"), "¥300"],
  [currencyFormat(3, "coins"), "3.00"],
])("%s", (result, expected) => expect(result).toBe(expected))
