/*
 * Checks which referrer is found in a link, with one row for each link and the expected id.
 */
import { expect, test } from "vitest"
import { URI_PREFIX } from "@/foundation"
import { referrerIdFromLink } from "./origin"

// "%E0" is an incomplete UTF-8 sequence, which `decodeURIComponent` rejects. "/more" fails because
// the id must be the last part of the path.
test.each([
  ["https://pelno.example/welcome?referrer=a%26b&x=1", "a&b"],
  [`${URI_PREFIX}room/members/profile/42`, "42"],
  [`${URI_PREFIX}room/members/direct/42/`, "42"],
  ["https://pelno.example/room/members/profile/4%2F2", "4/2"],
  ["room/members/direct/42", "42"],
  ["https://pelno.example/room/members/profile/42/more", undefined],
  ["https://pelno.example/room/members/profile/%E0", undefined],
  [`${URI_PREFIX}room/42`, undefined],
  ["", undefined],
  [undefined, undefined],
])("the referrer of %s is %s", async (link, expected) => {
  expect(await referrerIdFromLink(link)).toBe(expected)
})
