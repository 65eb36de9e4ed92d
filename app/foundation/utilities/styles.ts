type Absent = null | undefined | false | "" | 0
type StyleList<Style> = readonly (Style | StyleList<Style> | Absent)[]

/**
 * Merges styles; later ones override earlier ones. A pair [style, condition] is only used when its
 * condition is true. Equal styles return the same object, which avoids unnecessary renders.
 */
export const separateStyles = <Style extends object>(
  ...styles: readonly (Style | readonly [Style | Absent, unknown] | readonly [] | Absent)[]
): Style => {
  const effective = styles
    .map((style) => (Array.isArray(style) ? style[1] && style[0] : style))
    .filter(isStyle)
  const key = exactText(effective)
  const known = key === undefined ? undefined : merged.get(key)
  if (known) return known as Style
  const result: Style = Object.assign({}, ...effective)
  if (key !== undefined) merged.set(key, result)
  return result
}

/** Merges styles and nested lists of styles; later ones override earlier ones. */
export const flattenStyles = <Style extends object>(...styles: StyleList<Style>): Style =>
  Object.assign({}, ...(styles as unknown[]).flat(Number.POSITIVE_INFINITY).filter(isStyle))

const merged = new Map<string, object>()

const isStyle = (value: unknown): value is object => typeof value === "object" && value !== null

/**
 * The styles as JSON. `undefined` if JSON can't represent all values, such as functions, animated
 * values and `undefined`.
 */
const exactText = (styles: readonly object[]): string | undefined => {
  let isExact = true
  const text = JSON.stringify(styles, function (this: Record<string, unknown>, key, converted) {
    const value = this[key]
    isExact &&= isPlain(value)
    return isExact ? converted : undefined
  })
  return isExact ? text : undefined
}

const isPlain = (value: unknown): boolean =>
  value === null ||
  typeof value === "string" ||
  typeof value === "boolean" ||
  Number.isFinite(value) ||
  Array.isArray(value) ||
  (typeof value === "object" && Object.getPrototypeOf(value) === Object.prototype)
