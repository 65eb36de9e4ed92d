/** One of the things that another application has shared at once. */
export type SharedItem = {
  /** "media" for a file of any kind. Texts and links have a type that begins with "text". */
  type: string
  /** The text, or the key of the file. */
  value: string
}

/** Encodes the items for the path of a link. */
export const writeSharePayload = (items: readonly SharedItem[]): string =>
  encodeURIComponent(btoa(escapeText(JSON.stringify(items))))

/** Returns an empty list if the text isn't a payload. */
export const readSharePayload = (data = ""): SharedItem[] => {
  try {
    const items: unknown = JSON.parse(unescapeText(atob(decodeURIComponent(data))))
    return Array.isArray(items) ? items.filter((item) => typeof item?.value === "string") : []
  } catch {
    return []
  }
}

/** Base64 only takes ASCII, so "é" becomes "%E9" and "€" becomes "%u20AC". */
const escapeText = (text: string) =>
  text.replace(/[^\w@*+\-./]/g, (character) => {
    const code = character.charCodeAt(0).toString(16).toUpperCase()
    return code.length > 2 ? `%u${code.padStart(4, "0")}` : `%${code.padStart(2, "0")}`
  })

const unescapeText = (text: string) =>
  text.replace(/%u([\da-f]{4})|%([\da-f]{2})/gi, (_, long, short) =>
    String.fromCharCode(Number.parseInt(long ?? short, 16)),
  )
