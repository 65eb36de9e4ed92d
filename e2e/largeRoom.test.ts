import type { Locator, Page } from "playwright-core"
import { expect, test } from "vitest"
import { control, createPerson, signIn } from "./people.ts"
import { takePhone } from "./phone.ts"

test("a room with 100,000 messages opens with little work", async () => {
  const ann = await createPerson("Ann")
  await control("history", { phone: ann.phone, rooms: 1, messages: 100_000 })
  const { context, page } = await takePhone({ viewport: { width: 360, height: 640 } })
  await page.goto("/")
  await signIn(page, ann)
  const room = page.getByTestId("list_item").filter({ hasText: "Room 1" })
  await room.click()
  const rows = page.getByTestId("messages_list").getByTestId("message_container")
  await expect.poll(() => rows.count(), { timeout: 30_000 }).toBeGreaterThan(1)
  await expectLittleWork(page, room, rows)
  await context.close()
})

test("a room with 5,000 members shows its info, and lists them, with little work", async () => {
  const ann = await createPerson("Ann")
  const { id } = await control<{ id: number }>("group", { phone: ann.phone, members: 5000 })
  const { context, page } = await takePhone({ viewport: { width: 360, height: 640 } })
  await page.goto("/")
  await signIn(page, ann)
  await page.getByTestId("list_item").first().waitFor()
  await page.goto(`/room/${id}`)
  const name = page.getByTestId("room_title").getByText("Large group")
  await name.click()
  const members = page.getByTestId("watchers_list").getByText("Members")
  await members.waitFor()
  await expectLittleWork(page, name, page.getByTestId("watchers_list").getByRole("button"))
  await members.click()
  const title = page.getByTestId("followers_members_message")
  await expect.poll(() => title.textContent(), { timeout: 30_000 }).toBe("Followers (4999)")
  await expectLittleWork(page, members, page.getByTestId("room_members").getByRole("button"))
  await context.close()
})

/**
 * Goes back and opens the current screen again. Counts how often all functions, branches and loops
 * of the client run, because that doesn't depend on the speed of the machine. A small room needs
 * about 100,000 runs, and reading or drawing each message or member of a large one would need
 * more than a million.
 */
const expectLittleWork = async (page: Page, link: Locator, rows: Locator) => {
  await page.getByTestId("ARROW").last().click()
  // Wait until nothing moves any more, here and below.
  await page.waitForTimeout(1000)
  await page.coverage.startJSCoverage()
  await link.click()
  await expect.poll(() => rows.count()).toBeGreaterThan(1)
  await page.waitForTimeout(1000)
  const scripts = await page.coverage.stopJSCoverage()
  const parts = scripts.flatMap(({ functions }) => functions.flatMap(({ ranges }) => ranges))
  expect(parts.reduce((runs, { count }) => runs + count, 0)).toBeLessThan(400_000)
}
