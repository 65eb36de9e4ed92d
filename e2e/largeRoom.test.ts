import type { Page } from "playwright-core"
import { expect, test } from "vitest"
import { control, createPerson, signIn } from "./people.ts"
import { takePhone } from "./phone.ts"

test("a room with 100,000 messages shows its newest ones within 100 ms of the tap", async () => {
  const ann = await createPerson("Ann")
  await control("history", { phone: ann.phone, rooms: 1, messages: 100_000 })
  const { context, page } = await takePhone({ viewport: { width: 360, height: 640 } })
  await page.goto("/")
  await signIn(page, ann)
  const room = page.getByTestId("list_item").filter({ hasText: "Room 1" })
  await room.click()
  const rows = page.getByTestId("messages_list").getByTestId("message_container")
  await expect.poll(() => rows.count(), { timeout: 30_000 }).toBeGreaterThan(1)

  // Other work on the machine can only add to a time, so the best one counts.
  const times: number[] = []
  for (let turn = 0; turn < 5; turn++) {
    await page.waitForTimeout(700)
    await page.getByTestId("ARROW").last().click()
    await page.waitForTimeout(700)
    const time = measureOpening(page)
    await room.click()
    times.push(await time)
  }
  expect(Math.min(...times), `all: ${times.join(", ")}`).toBeLessThan(100)
  await context.close()
})

/** From the next tap until the messages that fill the screen have been painted. */
const measureOpening = (page: Page): Promise<number> =>
  page.evaluate(
    () =>
      new Promise((resolve) => {
        const isSeen = (row: Element) => {
          const { top, bottom } = row.getBoundingClientRect()
          const checks = { opacityProperty: true, visibilityProperty: true }
          return bottom > 0 && top < innerHeight && row.checkVisibility(checks)
        }
        const start = ({ timeStamp }: Event) => {
          const look = () => {
            const rows = document.querySelectorAll("[data-testid=message_container]")
            if ([...rows].filter(isSeen).length < 2) requestAnimationFrame(look)
            // By the next task, the frame is on the screen.
            else setTimeout(() => resolve(performance.now() - timeStamp))
          }
          requestAnimationFrame(look)
        }
        document.addEventListener("click", start, { capture: true, once: true })
      }),
  )
