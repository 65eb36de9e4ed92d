/** Returns `undefined` if the text isn't valid JSON. */
export const safeJSONParse = <T = unknown>(text?: string | null): T | undefined => {
  try {
    return JSON.parse(text as string)
  } catch {
    return undefined
  }
}

/** Returns `undefined` for values without a JSON form, such as functions and cyclic objects. */
export const safeJSONStringify = (value: unknown): string | undefined => {
  try {
    return JSON.stringify(value)
  } catch {
    return undefined
  }
}

type ListItem = { id?: string | number | null; invitationId?: string | number | null }

/** The key of a list's item. */
export const keyExtractor = (item: string | ListItem): string => {
  if (typeof item === "string") return item
  return [item.id, item.invitationId].map((id) => String(id ?? "")).find(Boolean) ?? "NOID"
}

/**
 * The cache key for a call with these arguments. Only the last argument is considered.
 * No screen uses this.
 */
export const cacheGenerateKeyFunction = (...args: unknown[]): unknown => {
  const last = args.at(-1)
  if (last instanceof Date) return last.toString()
  return typeof last === "object" && last !== null ? (last as { id?: unknown }).id : last
}

/** No screen uses this. */
export const renameKeys = (
  names: Readonly<Record<string, string>>,
  record: Readonly<Record<string, unknown>>,
): Record<string, unknown> =>
  Object.fromEntries(
    Object.entries(record).map(([key, value]) => [
      Object.hasOwn(names, key) ? names[key] : key,
      value,
    ]),
  )

/** Props by which tests and screen readers find an element. */
export const testProps = (name: string) => ({ testID: name, accessibilityLabel: name })
