import { recordClass, text, textList } from "@/platform/database"

/** The preview of a web page that is linked in a message. There is one for each language. */
export class LinkMeta extends recordClass("LinkMeta", "id", {
  /** Created by `getLinkMetaId`. */
  id: text(),
  url: text(),
  /** The kind of page, such as "website" or "video". */
  mediaType: text(),
  contentType: text(),
  /** The page's title, else its site's name, else its address. Empty if the page has no preview. */
  title: text(),
  description: text({ optional: true }),
  favicons: textList({ nullElements: true }),
  images: textList({ nullElements: true }),
  videos: textList({ nullElements: true }),
}) {}

/** Scheme and host are compared without case. The path is case-sensitive. */
export const getLinkMetaId = (address: string, locale: string): string => {
  const normalized = address.replace(/^[^:/?#]+:\/\/[^/?#]*/, (start) => start.toLowerCase())
  return btoa(String.fromCharCode(...new TextEncoder().encode(`${normalized}:${locale}`)))
}
