type Absent = null | undefined | false | "" | 0
type StyleList<Style> = readonly (Style | StyleList<Style> | Absent)[]

/**
 * Merges styles, the later over the earlier. A pair [style, condition] counts only when its condition
 * holds. Equal styles give the very same result, so that who is drawn with it isn't drawn again.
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

/** Merges styles and lists of them, however deep, the later over the earlier. */
export const flattenStyles = <Style extends object>(...styles: StyleList<Style>): Style =>
  Object.assign({}, ...(styles as unknown[]).flat(Number.POSITIVE_INFINITY).filter(isStyle))

const merged = new Map<string, object>()

const isStyle = (value: unknown): value is object => typeof value === "object" && value !== null

/** JSON, or nothing where it would not tell everything: functions, animated values, absent ones. */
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
