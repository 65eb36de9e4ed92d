/*
 * Checks where links lead: to a page over the client, to the system, to a sign-in page or to a
 * place in the client itself. The functions that would leave the client are replaced, while
 * `ownLinks` stays real, so tests follow it to see which links arrive. Recipients and query
 * strings are checked by the exact addresses they produce.
 */
import { beforeEach, expect, test, vi } from "vitest"
import * as platform from "@/platform/links"
import { OpenAppType, openApp } from "./openApp"
import { checkAndOpenLink, getPathFromUniversalLink, openLink, tryToOpenLink } from "./openLink"
import { convertObjectToQueryString, getUrlParam } from "./queryStrings"

// The sign-in mock appends a code to the redirect address, as if the user had signed in.
vi.mock("@/platform/links", async (original) => ({
  ...(await original<typeof platform>()),
  openAddress: vi.fn(() => true),
  openPage: vi.fn(async () => ({ type: "cancel" })),
  openSignInPage: vi.fn(async (_, url) => ({ type: "success", url: `${url}?code=7` })),
}))
const { openAddress, openPage, openSignInPage } = vi.mocked(platform)

beforeEach(() => vi.clearAllMocks())

/**
 * Collects the own links that are reported while `link` is opened. `push` returns the new length,
 * so the callback returns true.
 */
const opened = async (link: string) => {
  const paths: string[] = []
  const end = platform.ownLinks.follow((path) => paths.push(path) > 0)
  await checkAndOpenLink(link)
  end()
  return paths
}

test("a missing scheme is added to a page's address, and scripts are refused", async () => {
  await openLink("a.example/b")
  expect(openPage).toHaveBeenLastCalledWith("https://a.example/b")
  await expect(openLink("javascript:alert(1)")).rejects.toThrow()
  // This link goes to `openAddress`, so `openPage` keeps its single call from the first link.
  await openLink("mailto:ann@a.example")
  expect(openAddress).toHaveBeenLastCalledWith("mailto:ann@a.example")
  expect(openPage).toHaveBeenCalledOnce()
})

test("a page that can't be shown over the client is opened by the browser", async () => {
  // Throws synchronously and only once. `openLink` must catch this and fall back to `openAddress`.
  openPage.mockImplementationOnce(() => {
    throw new Error("blocked")
  })
  expect(await openLink("https://a.example")).toBe(true)
  expect(openAddress).toHaveBeenCalledWith("https://a.example/")
})

test("a sign-in returns a link with the client's own scheme", async () => {
  // The sign-in page gets this address unchanged. In the result, the scheme and host are replaced,
  // while the path and the added query stay.
  const redirectUrl = "http://localhost/auth/zek/verify"
  const result = await openLink("https://id.example/signup", { redirectUrl })
  expect(result).toEqual({ type: "success", url: "pelno://auth/zek/verify?code=7" })
  expect(openSignInPage).toHaveBeenCalledWith("https://id.example/signup", redirectUrl)
})

test("own links stay in the client", async () => {
  expect(await opened("https://elsewhere.example")).toEqual([])
  const open = vi.fn(() => true)
  const end = platform.ownLinks.follow(open)
  expect(await tryToOpenLink("room/42", "pelno://")).toBe(true)
  // Without a link, the prefix alone isn't opened, so `open` has just the one call from above.
  expect(await tryToOpenLink("", "pelno://")).toBeUndefined()
  end()
  expect(open.mock.calls).toEqual([["pelno://room/42"]])
  expect(openAddress).not.toHaveBeenCalled()
})

// The scheme matches in any case. The query and a slash at the end aren't part of the place.
test.each([
  ["pelno://room/42/", "room/42"],
  ["PELNO://room/42?x=1", "room/42"],
  ["https://link.pelno.localhost/abc", "abc"],
])("place in the client of %s", async (link, expected) => {
  expect(await getPathFromUniversalLink(link)).toBe(expected)
})

// Invalid recipients are left out, and the others are joined by commas. "?" and "=" in an e-mail
// address are escaped, so they can't start a query with more fields. Phone numbers lose spaces and
// brackets, and calls ignore the body.
test.each([
  [OpenAppType.EMAIL, ["ann@a.example", "ann"], "mailto:ann@a.example?body=a%20b&subject="],
  [OpenAppType.EMAIL, ["a?bcc=x@y.com"], "mailto:a%3Fbcc%3Dx@y.com?body=a%20b&subject="],
  [OpenAppType.SMS, ["+12133734253", "Ann"], "sms:+12133734253?body=a%20b"],
  [OpenAppType.TEL, ["+12133734253", "+43 1 534530"], "tel:+12133734253,+431534530"],
  [OpenAppType.TEL, ["(415) 555-2671"], "tel:4155552671"],
])("%s to %j", async (type, recipients, expected) => {
  await openApp(type, { recipients, body: "a b" })
  expect(openAddress).toHaveBeenCalledWith(expected)
})

// The promise rejects with `undefined` instead of an error. A number without "+" is refused for an
// SMS, although the table above accepts one for a call.
test("nothing opens without a valid recipient", async () => {
  await expect(openApp(OpenAppType.EMAIL, { recipients: [""] })).rejects.toBeUndefined()
  await expect(openApp(OpenAppType.SMS, { recipients: ["2133734253"] })).rejects.toBeUndefined()
  expect(openAddress).not.toHaveBeenCalled()
})

test("query strings", () => {
  // `undefined` values are left out, but `null` is written as text. The list becomes "1,2", whose
  // comma is encoded as %2C.
  const record = { page: 2, x: undefined, q: "a b", none: null, ids: [1, 2] }
  expect(convertObjectToQueryString(record)).toBe("?page=2&q=a+b&none=null&ids=1%2C2")
  expect(convertObjectToQueryString({ q: "a" }, "&")).toBe("&q=a")
  expect(convertObjectToQueryString()).toBe("")
  // The first of two equal names wins, and "+" is read as a space. An empty value counts as
  // missing.
  expect(getUrlParam("https://a.example/?q=a+b&q=c&r=", "q")).toBe("a b")
  expect(getUrlParam("https://a.example/?r=", "r")).toBeUndefined()
  expect(getUrlParam("https://a.example", "q")).toBeUndefined()
})
