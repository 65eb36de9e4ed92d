/** The variables of a theme, such as "$primaryColor", with their values. Sizes are numbers. */
type StyleVariables = Readonly<Record<`$${string}`, string | number>>

/** Sets the variables of the current theme. Must be called before the first style is created. */
export const buildStyleVariables = (table: StyleVariables): void => {
  variables = table
}

/** Returns the value of a variable. All other texts are returned unchanged. */
export const getThemeValue = <Name extends string>(name: Name): ThemeValue<Name> => {
  const value = name.startsWith("$") ? variables[name as `$${string}`] : name
  if (value === undefined) throw new Error(`The theme has no variable "${name}"`)
  return value as ThemeValue<Name>
}

/** No screen uses this. */
export const getThemeSize = getThemeValue

/** Replaces the variables in a style by their values, also in nested lists and objects. */
export const resolveStyleVariables = <T>(style: T): T => {
  if (typeof style === "string") return getThemeValue(style) as T
  if (Array.isArray(style)) return style.map(resolveStyleVariables) as T
  if (!style || Object.getPrototypeOf(style) !== Object.prototype) return style
  return Object.fromEntries(
    Object.entries(style).map(([key, value]) => [key, resolveStyleVariables(value)]),
  ) as T
}

type ThemeValue<Name extends string> = Name extends `$${string}Size`
  ? number
  : Name extends `$${string}Color${string}`
    ? string
    : string | number

let variables: StyleVariables = {}
