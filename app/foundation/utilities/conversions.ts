/** The value, or nothing where the text is no JSON. */
export const safeJSONParse = <T = unknown>(text?: string | null): T | undefined => {
  try {
    return JSON.parse(text as string)
  } catch {
    return undefined
  }
}

/** The text, or nothing where the value has none: functions, cycles. */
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

/** The key under which to remember the result for these arguments: only the last one counts. */
export const cacheGenerateKeyFunction = (...args: unknown[]): unknown => {
  const last = args.at(-1)
  if (last instanceof Date) return last.toString()
  return typeof last === "object" && last !== null ? (last as { id?: unknown }).id : last
}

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

/** Spread onto an element, by which tests and screen readers find it. */
export const testProps = (name: string) => ({ testID: name, accessibilityLabel: name })
