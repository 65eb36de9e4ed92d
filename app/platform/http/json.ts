/** The default conversions of request bodies and replies. */

export const encodeJSON = (value: unknown): string | undefined => JSON.stringify(value)

/** Returns text that isn't JSON unchanged. */
export const decodeJSON = (body: unknown): unknown => {
  if (typeof body !== "string") return body
  try {
    return JSON.parse(body)
  } catch {
    return body
  }
}

/**
 * The complete entries at the start of a list that is still being received. The list can be a field
 * of an object.
 */
export const decodeFirstEntries = (text: string, count: number): unknown[] => {
  let [depth, listDepth, start, end, entries] = [0, 0, 0, 0, 0]
  for (const { 0: token, index } of text.matchAll(/"[^"\\]*(?:\\.[^"\\]*)*"|["[\]{}]/gs)) {
    // The text ends within a string.
    if (token === '"') break
    if (token.startsWith('"')) continue
    if (token === "[" || token === "{") {
      depth += 1
      if (token === "[" && !listDepth) [listDepth, start, end] = [depth, index + 1, index + 1]
      continue
    }
    depth -= 1
    if (depth < listDepth) break
    if (depth > listDepth) continue
    end = index + 1
    entries += 1
    if (entries === count) break
  }
  return JSON.parse(`[${text.slice(start, end)}]`)
}
