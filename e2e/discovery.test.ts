/*
 * Visits the same discovered room twice. The first visit only looks, and the room must not turn up
 * among the user's own groups; the second joins, and it must. The test doesn't create the room, so
 * one named "Slow Trains" has to exist already.
 */
import { test } from "vitest"
import { createPerson, openAs } from "./people.ts"

test("a discovered room can be previewed and joined", async () => {
  const { page } = await openAs(await createPerson("Ann"))
  const tab = (name: string) => page.getByRole("tab", { name })
  const card = page.getByTestId("discovery_card").filter({ hasText: "Slow Trains" })
  const join = page.getByRole("button", { name: "Join" })

  await tab("Discovery").click()
  await card.click()
  await page.getByText("Top bunk or bottom bunk?").waitFor()
  await join.waitFor()
  await page.getByTestId("ARROW").last().click()
  await tab("My groups").click()
  // An absent element counts as hidden, so the check below would pass on a list that hasn't loaded
  // yet. Waiting for some other group first rules that out.
  await page.getByTestId("list_item").first().waitFor()
  const room = page.getByTestId("list_item").filter({ hasText: "Slow Trains" })
  await room.waitFor({ state: "hidden" })

  await tab("Discovery").click()
  await card.click()
  await join.click()
  // The button disappears once the user has joined; leaving earlier could interrupt that.
  await join.waitFor({ state: "hidden" })
  await page.getByTestId("ARROW").last().click()
  await tab("My groups").click()
  await room.waitFor()
})
