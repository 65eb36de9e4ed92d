import { beforeEach, expect, test, vi } from "vitest"
import { STORAGE_KEY_LAST_BRANCH_LINK, Storage, URI_PREFIX } from "@/foundation"
import type { LinkClick } from "@/platform/links"
import { UniversalLink } from "./UniversalLink"

let report: (click: LinkClick) => void
vi.mock("@/platform/links", async (original) => ({
  ...(await original<object>()),
  onLinkClick: (listener: typeof report) => {
    report = listener
    return () => {}
  },
}))

const click = {
  "+clicked_branch_link": true,
  "~id": "7",
  "+click_timestamp": 1700000000,
  $canonical_identifier: "room/42",
  "~campaign": "spring",
}
const { $canonical_identifier: _, ...leadingNowhere } = click

beforeEach(() => Storage.removeItem(STORAGE_KEY_LAST_BRANCH_LINK))

test.each<[name: string, clicks: LinkClick[], expected: unknown[][]]>([
  ["a click opens its target", [{ params: click }], [[`${URI_PREFIX}room/42`, "spring"]]],
  [
    "a click that the browser reports twice",
    [{ params: click }, { params: click }],
    [[expect.anything(), "spring"]],
  ],
  [
    "the same click from a preview page",
    [{ params: click }, { params: { ...click, "~referring_link": "https://a.example/?deepview" } }],
    [expect.anything(), expect.anything()],
  ],
  [
    "not a click of the link service",
    [{ params: { ...click, "+clicked_branch_link": false } }, { error: "offline", params: click }],
    [],
  ],
  ["a link without a target", [{ params: leadingNowhere }], []],
])("%s", async (_name, clicks, expected) => {
  const listener = vi.fn()
  UniversalLink.onLink(listener)
  for (const one of clicks) {
    report(one)
    await new Promise((resolve) => setTimeout(resolve, 50))
  }
  expect(listener.mock.calls).toEqual(expected)
})
