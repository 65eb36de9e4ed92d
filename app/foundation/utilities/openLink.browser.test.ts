import { expect, test } from "vitest"
import { ownLinks } from "@/platform/links"
import { checkAndOpenLink } from "./openLink"

test("a shared link leads to its place in the client, an unknown one nowhere", async () => {
  const paths: string[] = []
  ownLinks.follow((path) => paths.push(path) > 0)
  await checkAndOpenLink("https://link.pelno.localhost/room/42")
  await checkAndOpenLink("https://link.pelno.localhost/nobody")
  expect(paths).toEqual(["pelno://room/42"])
})
