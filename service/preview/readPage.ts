/*
 * Turns a fetched page into the data of a link preview. Content other than HTML is described by
 * its content type alone. For HTML, one pass over the text collects the meta, link and title tags,
 * and the fields are then picked from their decoded attributes. Media and icon addresses are made
 * absolute against the page's own address before they are returned.
 */
import type { Page } from "./fetchPage.ts"

export type PagePreview = {
  url: string
  contentType: string
  mediaType: string
  title?: string
  siteName?: string
  description?: string
  images: string[]
  videos: string[]
  favicons: string[]
}

/** Reads the metadata that a page offers for link previews. */
export const readPage = ({ url, type, text }: Page): PagePreview => {
  // Parameters are cut off, so "Text/HTML; charset=utf-8" becomes "text/html".
  const contentType = type.split(";")[0]?.trim().toLowerCase() ?? ""
  const [kind = ""] = contentType.split("/")
  if (contentType !== "text/html")
    return {
      url,
      contentType,
      mediaType: kind,
      images: kind === "image" ? [url] : [],
      videos: kind === "video" ? [url] : [],
      favicons: [],
    }

  const tags = readTags(text)
  const metas = tags.filter(({ tag }) => tag === "meta").map(readAttributes)
  // Contents come in the order of the page, not of `names`. `property` wins over `name`, and tags
  // with empty content are skipped.
  const all = (...names: string[]) =>
    metas.flatMap(({ property, name, content }) =>
      content && names.includes((property ?? name ?? "").toLowerCase()) ? [content] : [],
    )
  const links = tags.filter(({ tag }) => tag === "link").map(readAttributes)
  // A hyphen counts as a word boundary, so "apple-touch-icon" matches as well as "shortcut icon".
  const icons = links.flatMap(({ rel, href }) =>
    href && /\bicon\b/i.test(rel ?? "") ? [href] : [],
  )
  const title = tags.find(({ tag }) => tag === "title")
  // Relative addresses take the page as their base. What can't be parsed is dropped, and so are
  // other schemes, such as `data:`.
  const toAddresses = (found: string[]) =>
    [...new Set(found)]
      .flatMap((one) => (URL.canParse(one, url) ? [new URL(one, url).href] : []))
      .filter((address) => /^https?:/.test(address))
  return {
    url,
    contentType,
    mediaType: all("og:type")[0] ?? "website",
    title: all("og:title")[0] ?? decode(title?.textAfter() ?? "").trim(),
    siteName: all("og:site_name")[0],
    description: all("og:description", "description")[0],
    images: toAddresses(all("og:image", "og:image:url")),
    videos: toAddresses(all("og:video", "og:video:url")),
    favicons: toAddresses(icons),
  }
}

type Tag = { tag: string; attributes: string; textAfter: () => string }

/**
 * Finds the tags with metadata. Pages are untrusted, so this must take linear time even if no tag
 * is ever closed.
 */
const readTags = (text: string): Tag[] => {
  const tags: Tag[] = []
  // The lookahead leaves the character after the name unread. If it were consumed, the search for
  // ">" would start behind the one that closes "<title>".
  const start = /<(meta|link|title)(?=[\s>])/gi
  for (let match = start.exec(text); match; match = start.exec(text)) {
    const end = text.indexOf(">", start.lastIndex)
    // Without a ">" from here on, no later tag can be closed either. Going on would search the
    // rest of the text again for each of them.
    if (end < 0) break
    tags.push({
      tag: match[1]!.toLowerCase(),
      attributes: text.slice(start.lastIndex, end),
      textAfter: () => text.slice(end + 1).split("<", 1)[0]!,
    })
    // Continues at the end of the tag, so that "<meta" inside an attribute value is not taken for
    // another tag.
    start.lastIndex = end
  }
  return tags
}

/**
 * The value is optional in the pattern: otherwise a long name without one would be tried again from
 * each of its letters.
 */
const readAttributes = ({ attributes }: Tag): Record<string, string | undefined> =>
  Object.fromEntries(
    [...attributes.matchAll(/([\w:-]+)(?:\s*=\s*(?:"([^"]*)"|'([^']*)'|([^\s"'>]+)))?/g)].map(
      ([, name = "", double, single, bare]) => [
        name.toLowerCase(),
        decode(double ?? single ?? bare ?? ""),
      ],
    ),
  )

/**
 * A map finds only these names. In a plain object, "&constructor;" would find an inherited
 * function.
 */
const ENTITIES = new Map(
  Object.entries({
    amp: "&",
    lt: "<",
    gt: ">",
    quot: '"',
    apos: "'",
    nbsp: " ",
  }),
)

/**
 * Replaces in a single pass, so "&amp;lt;" becomes "&lt;" and not "<". Numbers with more digits
 * than the pattern allows stay as they are; the largest that match, 999999 and hexadecimal fffff,
 * are still valid code points.
 */
const decode = (text: string) =>
  text.replace(/&(?:#(\d{1,6})|#x([\da-f]{1,5})|(\w+));/gi, (whole, decimal, hex, name) => {
    if (name) return ENTITIES.get(name) ?? whole
    const code = decimal ? Number(decimal) : Number.parseInt(hex, 16)
    return code <= 0x10ffff ? String.fromCodePoint(code) : whole
  })
