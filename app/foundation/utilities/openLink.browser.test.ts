/*
 * Follows short links through the lookup to the client's own scheme, and records the paths that
 * reach the router.
 */
import { expect, test } from "vitest"
import { ownLinks } from "@/platform/links"
import { checkAndOpenLink } from "./openLink"

test("a shared link opens its screen, an unknown one does nothing", async () => {
  const paths: string[] = []
  // `push` returns the new length, so the callback reports each link as handled.
  ownLinks.follow((path) => paths.push(path) > 0)
  await checkAndOpenLink("https://link.pelno.localhost/room/42")
  await checkAndOpenLink("https://link.pelno.localhost/nobody")
  expect(paths).toEqual(["pelno://room/42"])
})
