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

/** What a page tells of itself to whoever links to it. */
export const readPage = ({ url, type, text }: Page): PagePreview => {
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

  const metas = readTags(text, "meta")
  const all = (...names: string[]) =>
    metas.flatMap(({ property, name, content }) =>
      content && names.includes((property ?? name ?? "").toLowerCase()) ? [content] : [],
    )
  const icons = readTags(text, "link").flatMap(({ rel, href }) =>
    href && /\bicon\b/i.test(rel ?? "") ? [href] : [],
  )
  const toAddresses = (found: string[]) =>
    [...new Set(found)]
      .flatMap((one) => (URL.canParse(one, url) ? [new URL(one, url).href] : []))
      .filter((address) => /^https?:/.test(address))
  return {
    url,
    contentType,
    mediaType: all("og:type")[0] ?? "website",
    title: all("og:title")[0] ?? decode(/<title[^>]*>([^<]*)/i.exec(text)?.[1] ?? "").trim(),
    siteName: all("og:site_name")[0],
    description: all("og:description", "description")[0],
    images: toAddresses(all("og:image", "og:image:url")),
    videos: toAddresses(all("og:video", "og:video:url")),
    favicons: toAddresses(icons),
  }
}

/** The attributes of every such tag. */
const readTags = (text: string, tag: string): Record<string, string | undefined>[] =>
  [...text.matchAll(new RegExp(`<${tag}\\s([^>]*)>`, "gi"))].map(([, attributes = ""]) =>
    Object.fromEntries(
      [...attributes.matchAll(/([\w:-]+)\s*=\s*(?:"([^"]*)"|'([^']*)'|([^\s"'>]+))/g)].map(
        ([, name = "", double, single, bare]) => [
          name.toLowerCase(),
          decode(double ?? single ?? bare ?? ""),
        ],
      ),
    ),
  )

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

const decode = (text: string) =>
  text.replace(/&(?:#(\d{1,6})|#x([\da-f]{1,5})|(\w+));/gi, (whole, decimal, hex, name) => {
    if (name) return ENTITIES.get(name) ?? whole
    const code = decimal ? Number(decimal) : Number.parseInt(hex, 16)
    return code <= 0x10ffff ? String.fromCodePoint(code) : whole
  })
