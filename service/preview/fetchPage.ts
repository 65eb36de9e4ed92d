/*
 * Fetches the start of a web page while limiting where connections go, how long they take and how
 * much text is kept. `fetchPage` checks numeric addresses itself, because Node connects to those
 * without calling `lookup`; names are checked in `lookupPublic` while connecting. A redirect calls
 * `fetchPage` again, so each hop passes the same checks.
 */
import { lookup } from "node:dns"
import { get as getHttp, type IncomingMessage, type RequestOptions } from "node:http"
import { get as getHttps } from "node:https"
import { BlockList, isIP, type LookupFunction } from "node:net"
import { badRequest } from "../http/refusal.ts"

const MOST_REDIRECTS = 3
const MOST_BYTES = 500_000
/**
 * Milliseconds for one request. Each hop starts a new timer, so three redirects can take about 20
 * seconds in total.
 */
const TIME_LIMIT = 5_000

export type Page = { url: string; type: string; text: string }

/**
 * Loads a public web page. The addresses come from users' messages, so they must never reach this
 * machine or its network, neither by name nor through a redirect.
 */
export const fetchPage = async (
  address: string,
  headers: Record<string, string>,
  redirects = MOST_REDIRECTS,
): Promise<Page> => {
  const url = URL.canParse(address) ? new URL(address) : undefined
  if (!url || !/^https?:$/.test(url.protocol)) throw badRequest("This is not a web address")
  const host = url.hostname.replace(/^\[|\]$/g, "")
  if (isIP(host) && !isPublic(host)) throw badRequest("This address is not public")

  const response = await request(url, headers)
  const { statusCode = 0, headers: answered } = response
  // `Location` may be relative, so it is resolved against the current address. Once no redirects
  // are left, the next one falls through to the status check and is refused.
  if (statusCode >= 300 && statusCode < 400 && answered.location && redirects > 0) {
    response.destroy()
    return fetchPage(new URL(answered.location, url).href, headers, redirects - 1)
  }
  if (statusCode !== 200) {
    response.destroy()
    throw badRequest(`The page answered with ${statusCode}`)
  }
  return { url: url.href, type: answered["content-type"] ?? "", text: await readStart(response) }
}

const request = (url: URL, headers: Record<string, string>) =>
  new Promise<IncomingMessage>((resolve, reject) => {
    const options: RequestOptions = {
      headers,
      lookup: lookupPublic,
      signal: AbortSignal.timeout(TIME_LIMIT),
    }
    const get = url.protocol === "https:" ? getHttps : getHttp
    get(url, options, resolve).once("error", (reason) => reject(badRequest(reason.message)))
  })

/** Checks the resolved address and connects to exactly that one: a second lookup could differ. */
const lookupPublic: LookupFunction = (host, options, callback) =>
  lookup(host, { ...options, all: true }, (error, found) => {
    const addresses = found?.filter(({ address }) => isPublic(address)) ?? []
    const first = addresses[0]
    if (error || !first) callback(error ?? new Error("This address is not public"), "", 4)
    else if (options.all) callback(null, addresses)
    else callback(null, first.address, first.family)
  })

const readStart = async (response: IncomingMessage) => {
  let text = ""
  for await (const chunk of response.setEncoding("utf8")) {
    text += chunk
    // Counts UTF-16 units after decoding, and the chunk that crosses the limit is kept, so the
    // text can be somewhat longer. Leaving the loop early also destroys the response, which stops
    // the download.
    if (text.length > MOST_BYTES) break
  }
  return text
}

const PRIVATE = new BlockList()
for (const range of [
  "0.0.0.0/8",
  "10.0.0.0/8",
  "100.64.0.0/10",
  "127.0.0.0/8",
  "169.254.0.0/16",
  "172.16.0.0/12",
  "192.0.0.0/24",
  "192.168.0.0/16",
  "198.18.0.0/15",
  "224.0.0.0/3",
]) {
  const [network = "", length] = range.split("/")
  PRIVATE.addSubnet(network, Number(length), "ipv4")
}
/** IPv6: only global addresses, without those that can embed a private IPv4 address. */
const GLOBAL = new BlockList()
GLOBAL.addSubnet("2000::", 3, "ipv6")
const WRAPPED = new BlockList()
WRAPPED.addSubnet("2002::", 16, "ipv6")

export const isPublic = (address: string): boolean =>
  isIP(address) === 4
    ? !PRIVATE.check(address, "ipv4")
    : GLOBAL.check(address, "ipv6") && !WRAPPED.check(address, "ipv6")
