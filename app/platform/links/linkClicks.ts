/** What the link service tells of somebody who followed one of its links. */
export type LinkClick = { error?: unknown; params?: Readonly<Record<string, unknown>> }

/** The service leads to the client with the click's parameters in here, as JSON. */
const PARAMETER = "link_click"

/** Screens change the page's address later. */
const openedAt = globalThis.location ? new URL(location.href) : undefined

/** The address that opened the client, if it leads to a place in it. */
export const getInitialLink = (): string | undefined => openedAt && toLink(openedAt)

/** The address that the page shows now, if it leads to a place in the client. */
export const getCurrentLink = (): string | undefined => toLink(new URL(location.href))

const toLink = ({ pathname, href }: URL) => (pathname === "/" ? undefined : href)

/**
 * Each click opens a page of its own, so there is one at most. Every new listener hears of it, and
 * so does the reloaded page. Gives the function that ends the subscription.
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
