import { ignoreUnreachable } from "@/platform/analytics"
import { pageOrigin } from "@/platform/device"
import { Http } from "@/platform/http"
import {
  type BrowserResult,
  openAddress,
  openPage,
  openSignInPage,
  ownLinks,
} from "@/platform/links"
import { Navigation } from "@/platform/navigation"
import { failureAlert } from "../alerts/failureAlert"
import { API_ENDPOINT, DYNAMIC_LINK_API_KEY, DYNAMIC_LINK_DOMAIN } from "../configuration"
import { HTTPS_PROTOCOL, URI_PREFIX } from "../constants/constants"
import { setStatusBarColor } from "./colors"
import { getThemeValue } from "./styleVariables"

export type { BrowserResult } from "@/platform/links"

// Browsers only open windows directly in the user's tap, so there must be no `await` before that.

type OpenLinkOptions = {
  /** The address of the client to which a sign-in page redirects. */
  redirectUrl?: string
  /** The colour of the status bar on iOS while the page is open. */
  preferredBarTintColor?: string
}

/**
 * Shows a page over the client. Resolves when it is closed. Adds "https://" if there is no scheme.
 */
export const openLink = async (
  link: string,
  { redirectUrl, preferredBarTintColor }: OpenLinkOptions = {},
): Promise<BrowserResult | boolean | undefined> => {
  const address = parseAddress(link)
  if (!/^https?:$/.test(address.protocol)) return tryToOpenLink(address.href)
  const resetStatusBar = setStatusBarColor(preferredBarTintColor)
  try {
    if (!redirectUrl) return await openPage(address.href)
    return toOwnLink(await openSignInPage(address.href, redirectUrl))
  } catch {
    return tryToOpenLink(address.href)
  } finally {
    resetStatusBar()
  }
}

/** Opens a page of ours, with the status bar in the colour of the client. */
export const openOwnPage = (address: string): void => {
  openLink(address, { preferredBarTintColor: String(getThemeValue("$primaryColor")) }).catch(
    failureAlert,
  )
}

/**
 * For links that other users have entered: opens only web pages, and rejects any other address.
 * Another scheme could run a script in the client or start an application.
 */
export const openWebPage = async (link: string) => {
  const { protocol } = parseAddress(link)
  if (!/^https?:$/.test(protocol)) throw new Error(`Not a web page: ${protocol}`)
  return openLink(link)
}

/**
 * Opens web pages, mails, messages, calls and links with the client's own scheme, which are passed
 * to the router. Returns whether the link could be opened, or `undefined` if it is empty.
 */
export const tryToOpenLink = async (
  link?: string | null,
  prefix = "",
): Promise<boolean | undefined> => {
  if (!link) return undefined
  const address = prefix + link
  return isOwnLink(address) ? ownLinks.open(address) : openAddress(address)
}

/** Opens short links of the client on their screen, and all others as a web page. */
export const checkAndOpenLink = async (link: string) => {
  if (!isDynamicLinkDomain(parseAddress(link).href)) return openLink(link)
  const isStillHere = Navigation.rememberPlace()
  const path = await getPathFromUniversalLink(link, false)
  return isStillHere() ? tryToOpenLink(path, URI_PREFIX) : true
}

/** Opens the screen that the link refers to. */
export const openUniversalLink = async (link: string, isLocal = true) =>
  tryToOpenLink(await getPathFromUniversalLink(link, isLocal), URI_PREFIX)

/**
 * Returns the path that a link refers to, such as "room/42". With `isLocal` false, a short link is
 * looked up at the link service.
 */
export const getPathFromUniversalLink = async (
  link: string,
  isLocal = true,
): Promise<string | undefined> => {
  if (!isLocal) return lookUp(link)
  const [host, path] = isOwnLink(link)
    ? splitOwnLink(link.slice(URI_PREFIX.length))
    : ["", new URL(link).pathname]
  return host + path.replace(/^\//, "").replace(/\/$/, "")
}

export const isDynamicLinkDomain = (address?: string | null): boolean =>
  Boolean(address) && URL.canParse(address!) && new URL(address!).host === DYNAMIC_LINK_DOMAIN

const isOwnLink = (link: string) => link.toLowerCase().startsWith(URI_PREFIX.toLowerCase())

/** Doesn't use `URL`, because browsers disagree about the host of an unknown scheme. */
const splitOwnLink = (rest: string): [host: string, path: string] => {
  const [, host = "", path = ""] = /^([^/?#]*)([^?#]*)/.exec(rest) ?? []
  return [`${host}/`, path]
}

const parseAddress = (link: string): URL =>
  new URL(/^([a-z][a-z\d+.-]*:\/\/|(mailto|tel|sms):)/i.test(link) ? link : HTTPS_PROTOCOL + link)

/**
 * A sign-in returns a web address of the client. Converts it to a link with the client's own
 * scheme.
 */
const toOwnLink = (result: BrowserResult): BrowserResult =>
  result.type === "success" && result.url.startsWith(`${pageOrigin}/`)
    ? { ...result, url: URI_PREFIX + result.url.slice(pageOrigin.length + 1) }
    : result

/** Browsers can't access the link service directly, so the service forwards the request. */
const lookUp = async (link: string): Promise<string | undefined> => {
  try {
    const { data } = await new Http().get<LinkReply>(new URL("/v1/url", API_ENDPOINT).href, {
      url: link,
      branch_key: DYNAMIC_LINK_API_KEY,
    })
    return data?.data?.$canonical_identifier
  } catch (error) {
    ignoreUnreachable("look up a short link")(error)
    return undefined
  }
}

type LinkReply = { data?: { $canonical_identifier?: string } } | undefined
