import { pageOrigin } from "@/platform/device"
import { Http } from "@/platform/http"
import {
  type BrowserResult,
  openAddress,
  openPage,
  openSignInPage,
  ownLinks,
} from "@/platform/links"
import { API_ENDPOINT, DYNAMIC_LINK_API_KEY, DYNAMIC_LINK_DOMAIN } from "../configuration"
import { HTTPS_PROTOCOL, URI_PREFIX } from "../constants/constants"
import { setStatusBarColor } from "./colors"

export type { BrowserResult } from "@/platform/links"

// A browser opens windows only right in the user's tap: nothing here may wait before it does.

type OpenLinkOptions = {
  /** The address of the client at which a sign-in page ends. */
  redirectUrl?: string
  /** Colours the status bar of Apple's devices while the page is open. */
  preferredBarTintColor?: string
}

/** Shows a page over the client and ends when it is closed. "https://" is added where it lacks. */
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

/**
 * Opens web pages, mails, messages, calls and the client's own links, which come back to its
 * navigation. Says whether the link could be opened; nothing for an empty one.
 */
export const tryToOpenLink = async (
  link?: string | null,
  prefix = "",
): Promise<boolean | undefined> => {
  if (!link) return undefined
  const address = prefix + link
  return isOwnLink(address) ? ownLinks.open(address) : openAddress(address)
}

/** Short links lead to their place in the client, others to their page. */
export const checkAndOpenLink = async (link: string) =>
  isDynamicLinkDomain(parseAddress(link).href) ? openUniversalLink(link, false) : openLink(link)

/** Goes to the place in the client that the link names. */
export const openUniversalLink = async (link: string, isLocal = true) =>
  tryToOpenLink(await getPathFromUniversalLink(link, isLocal), URI_PREFIX)

/** "room/42" for the client's own link to it; a short link must be looked up, `isLocal` false. */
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

/** By hand, as browsers differ in what they take for the host of an unknown scheme. */
const splitOwnLink = (rest: string): [host: string, path: string] => {
  const [, host = "", path = ""] = /^([^/?#]*)([^?#]*)/.exec(rest) ?? []
  return [`${host}/`, path]
}

const parseAddress = (link: string): URL =>
  new URL(/^([a-z][a-z\d+.-]*:\/\/|(mailto|tel|sms):)/i.test(link) ? link : HTTPS_PROTOCOL + link)

/** The sign-in came back to a web address of the client: the same place as its own link. */
const toOwnLink = (result: BrowserResult): BrowserResult =>
  result.type === "success" && result.url.startsWith(`${pageOrigin}/`)
    ? { ...result, url: URI_PREFIX + result.url.slice(pageOrigin.length + 1) }
    : result

/** The service's host passes the question on, as browsers may not ask the link service itself. */
const lookUp = async (link: string): Promise<string | undefined> => {
  try {
    const { data } = await new Http().get<LinkReply>(new URL("/v1/url", API_ENDPOINT).href, {
      url: link,
      branch_key: DYNAMIC_LINK_API_KEY,
    })
    return data?.data?.$canonical_identifier
  } catch {
    return undefined
  }
}

type LinkReply = { data?: { $canonical_identifier?: string } } | undefined
