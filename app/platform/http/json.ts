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
