import type { Locator, Page } from "playwright-core"
import { expect, test } from "vitest"
import { control, createPerson, signIn } from "./people.ts"
import { takePhone } from "./phone.ts"

test("a room with 100,000 messages opens with little work", async () => {
  const ann = await createPerson("Ann")
  await control("history", { phone: ann.phone, rooms: 1, messages: 100_000 })
  const { page } = await takePhone({ viewport: { width: 360, height: 640 } })
  await page.goto("/")
  const finishWork = await countWork(page)
  await signIn(page, ann)
  const room = page.getByTestId("list_item").filter({ hasText: "Room 1" })
  await room.click()
  const rows = page.getByTestId("messages_list").getByTestId("message_container")
  await expect.poll(() => rows.count(), { timeout: 30_000 }).toBeGreaterThan(1)
  await expectLittleWork(finishWork, () => reopen(page, room))
})

test("with 5,000 members, writing, the room's info and the list of members need little work", async () => {
  const ann = await createPerson("Ann")
  await control("group", { phone: ann.phone, members: 5000 })
  const { page } = await takePhone({ viewport: { width: 360, height: 640 } })
  await page.goto("/")
  const finishWork = await countWork(page)
  await signIn(page, ann)
  await page.getByTestId("list_item").filter({ hasText: "Large group" }).click()
  const name = page.getByTestId("room_title").getByText("Large group")
  await page.getByTestId("chat_message_input").fill(`${"A long text about #soup. ".repeat(300)}\n`)
  await expectLittleWork(finishWork, () => page.keyboard.type("Hi @ann #a"))
  await name.click()
  const members = page.getByTestId("watchers_list").getByText("Members")
  await members.waitFor()
  await expectLittleWork(finishWork, () => reopen(page, name))
  await members.click()
  const title = page.getByTestId("followers_members_message")
  await expect.poll(() => title.textContent(), { timeout: 30_000 }).toBe("Followers (4999)")
  await expectLittleWork(finishWork, () => reopen(page, members))
})

/** Goes back and opens the current screen again. */
const reopen = async (page: Page, link: Locator) => {
  await page.getByTestId("ARROW").last().click()
  await link.click()
}

/**
 * Returns a function that waits until the client is idle, and returns how often its functions,
 * branches and loops ran since the last call. Unlike times, that doesn't depend on the machine.
 */
const countWork = async (page: Page) => {
  const client = await page.context().newCDPSession(page)
  await client.send("Profiler.enable")
  await client.send("Profiler.startPreciseCoverage", { callCount: true, detailed: true })
  return async () => {
    for (let all = 0; ; ) {
      await page.waitForTimeout(500)
      const { result } = await client.send("Profiler.takePreciseCoverage")
      const parts = result.flatMap(({ functions }) => functions.flatMap(({ ranges }) => ranges))
      const runs = parts.reduce((sum, { count }) => sum + count, 0)
      all += runs
      if (runs < 10_000) return all
    }
  }
}

/**
 * Repeats an action until it needs little work: the client may be busy with something else now and
 * then.
 */
const expectLittleWork = (finishWork: () => Promise<number>, action: () => Promise<void>) => {
  const measure = async () => {
    await finishWork()
    await action()
    return finishWork()
  }
  // A small room needs about a million as well.
  return expect.poll(measure, { timeout: 60_000 }).toBeLessThan(2_000_000)
}
