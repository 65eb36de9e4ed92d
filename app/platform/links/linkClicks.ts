/** What the link service reports about a link that the user has followed. */
export type LinkClick = { error?: unknown; params?: Readonly<Record<string, unknown>> }

/**
 * The query parameter with the click's data as JSON, which the link service adds to the client's
 * address.
 */
const PARAMETER = "link_click"

/** Read at the start, because screens change the page's address later. */
const openedAt = globalThis.location ? new URL(location.href) : undefined

/** The address that opened the client, if it refers to a screen. */
export const getInitialLink = (): string | undefined => openedAt && toLink(openedAt)

/** Whether `onLinkClick` will report a click. */
export const hasLinkClick = (): boolean => Boolean(openedAt?.searchParams.has(PARAMETER))

const toLink = ({ pathname, href }: URL) => (pathname === "/" ? undefined : href)

/**
 * Each click opens a new page, so there is at most one to report. Every new listener receives it,
 * also after a reload. Returns a function that ends the subscription.
 */
export const onLinkClick = (listener: (click: LinkClick) => void): (() => void) => {
  const text = openedAt?.searchParams.get(PARAMETER)
  const timer = text ? setTimeout(() => listener(readClick(text))) : undefined
  return () => clearTimeout(timer)
}

const readClick = (text: string): LinkClick => {
  try {
    return { params: JSON.parse(text) }
  } catch (error) {
    return { error }
  }
}
