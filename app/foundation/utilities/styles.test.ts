/*
 * Checks how styles are merged, with later ones winning, and how theme variables in them are
 * replaced by their values. The variables are shared state of the module, so they must be set
 * before a style is resolved.
 */
import { expect, test } from "vitest"
import { flattenStyles, separateStyles } from "./styles"
import { buildStyleVariables, getThemeValue, resolveStyleVariables } from "./styleVariables"

test("a style with a condition is only used when the condition is true", () => {
  const [red, blue]: [object, object] = [{ color: "red", flex: 1 }, { color: "blue" }]
  expect(separateStyles(red, [blue, false], undefined, [], null)).toEqual(red)
  expect(separateStyles(red, [blue, true])).toEqual({ color: "blue", flex: 1 })
  // `toBe` compares identity: equal styles must give the same object, even if the arguments were
  // created anew.
  expect(separateStyles({ flex: 1 }, [blue, true])).toBe(separateStyles({ flex: 1 }, [blue, true]))
})

// Both dates have the same JSON text, and JSON leaves out undefined values. Styles told apart by
// such text alone would get each other's result.
test("styles that only look alike as text keep their own values", () => {
  const [one, other] = [new Date(0), new Date(0)]
  expect(separateStyles({ opacity: one }).opacity).toBe(one)
  expect(separateStyles({ opacity: other }).opacity).toBe(other)
  expect(separateStyles({ color: "red" }, {})).toEqual({ color: "red" })
  // An explicit `undefined` overrides the earlier colour, unlike a missing key.
  expect(separateStyles({ color: "red" }, { color: undefined })).toEqual({ color: undefined })
})

// The nested `flex: 2` replaces 1, and the last `top: 1` replaces 0. Null and false add nothing.
test("nested lists are merged in order", () => {
  expect(flattenStyles({ flex: 1 }, [[{ flex: 2, top: 0 }], null], false, { top: 1 })).toEqual({
    flex: 2,
    top: 1,
  })
})

test("variables are replaced in nested styles too", () => {
  // This replaces the whole table, so only these two variables exist from here on.
  buildStyleVariables({ $darkColor: "#001221", $smallFontSize: 13 })
  const style = { color: "$darkColor", width: "4%", shadow: [{ size: "$smallFontSize" }] }
  expect(resolveStyleVariables(style)).toEqual({
    color: "#001221",
    width: "4%",
    shadow: [{ size: 13 }],
  })
  // An unknown variable throws an error with its name instead of passing the text on as a value.
  expect(() => getThemeValue("$unknownColor")).toThrow("$unknownColor")
})
