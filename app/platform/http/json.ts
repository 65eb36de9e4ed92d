/** The steps every body and every reply goes through unless a call brings its own. */

export const encodeJSON = (value: unknown): string | undefined => JSON.stringify(value)

/** A text that isn't JSON stays as it is. */
export const decodeJSON = (body: unknown): unknown => {
  if (typeof body !== "string") return body
  try {
    return JSON.parse(body)
  } catch {
    return body
  }
}
