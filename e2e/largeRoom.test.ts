import type { Locator, Page } from "playwright-core"
import { expect, test } from "vitest"
import { control, createPerson, signIn } from "./people.ts"
import { takePhone } from "./phone.ts"

test("a room with 100,000 messages shows its newest ones after 100 ms of work", async () => {
  const ann = await createPerson("Ann")
  await control("history", { phone: ann.phone, rooms: 1, messages: 100_000 })
  const { context, page } = await takePhone({ viewport: { width: 360, height: 640 } })
  await page.goto("/")
  await signIn(page, ann)
  const room = page.getByTestId("list_item").filter({ hasText: "Room 1" })
  await room.click()
  const rows = page.getByTestId("messages_list").getByTestId("message_container")
  await expect.poll(() => rows.count(), { timeout: 30_000 }).toBeGreaterThan(1)
  await expectQuickOpening(page, room, "[data-testid=message_container]")
  await context.close()
})

test("a room with 5,000 members shows its info, and lists them, after 100 ms of work", async () => {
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
  await expectQuickOpening(page, name, "[data-testid=watchers_list] [role=button]")
  await members.click()
  const title = page.getByTestId("followers_members_message")
  await expect.poll(() => title.textContent(), { timeout: 30_000 }).toBe("Followers (4999)")
  await expectQuickOpening(page, members, "[data-testid=room_members] [role=button]")
  await context.close()
})

/** Goes back and opens the current screen again, until one attempt was quick. */
const expectQuickOpening = async (page: Page, link: Locator, rows: string) => {
  const client = await page.context().newCDPSession(page)
  await client.send("Performance.enable")
  /**
   * The CPU time of the page's thread in milliseconds. It doesn't include time used by other
   * processes.
   */
  const readClock = async () => {
    const { metrics } = await client.send("Performance.getMetrics")
    return metrics.find(({ name }) => name === "ThreadTime")!.value * 1000
  }
  /** The CPU time and the waiting time of each attempt. */
  const openings: { work: number; wait: number }[] = []
  const isQuick = ({ work, wait }: { work: number; wait: number }) => work < 100 && wait < 500
  // One quick attempt is enough: the browser needs some runs to optimise the code, and other
  // processes can only add to the times.
  for (let attempt = 0; attempt < 20 && !openings.some(isQuick); attempt++) {
    await page.waitForTimeout(700)
    await page.getByTestId("ARROW").last().click()
    await page.waitForTimeout(700)
    const opening = measureOpening(page, rows)
    const start = await readClock()
    await link.click()
    const wait = await opening
    openings.push({ work: (await readClock()) - start, wait })
  }
  expect(openings).toContainEqual(expect.toSatisfy(isQuick))
}

/** Measures the time from the next tap until the first rows have been painted. */
const measureOpening = (page: Page, rows: string): Promise<number> =>
  page.evaluate(
    (selector) =>
      new Promise((resolve) => {
        const isSeen = (row: Element) => {
          const { top, bottom } = row.getBoundingClientRect()
          const checks = { opacityProperty: true, visibilityProperty: true }
          return bottom > 0 && top < innerHeight && row.checkVisibility(checks)
        }
        const start = ({ timeStamp }: Event) => {
          const look = () => {
            const rows = document.querySelectorAll(selector)
            if ([...rows].filter(isSeen).length < 2) requestAnimationFrame(look)
            // In the next task, the frame has been painted.
            else setTimeout(() => resolve(performance.now() - timeStamp))
          }
          requestAnimationFrame(look)
        }
        document.addEventListener("click", start, { capture: true, once: true })
      }),
    rows,
  )
