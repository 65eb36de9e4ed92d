import type { Locator, Page } from "playwright-core"

/** Times in milliseconds. */
export type Opening = {
  /** The CPU time of the page's thread. It doesn't include time used by other processes. */
  work: number
  /** The time from the tap until the first rows have been painted. */
  wait: number
}

/**
 * Goes back and opens the current screen again with a tap on `link`, several times: the browser
 * needs some runs to optimise the code. `rows` is the selector of the rows that the screen shows.
 */
export const measureOpenings = async (
  page: Page,
  link: Locator,
  rows: string,
  times: number,
): Promise<Opening[]> => {
  const client = await page.context().newCDPSession(page)
  await client.send("Performance.enable")
  const readClock = async () => {
    const { metrics } = await client.send("Performance.getMetrics")
    return metrics.find(({ name }) => name === "ThreadTime")!.value * 1000
  }
  const openings: Opening[] = []
  for (let attempt = 0; attempt < times; attempt++) {
    await page.waitForTimeout(700)
    await page.getByTestId("ARROW").last().click()
    await page.waitForTimeout(700)
    const opening = waitForRows(page, rows)
    const start = await readClock()
    await link.click()
    const wait = await opening
    openings.push({ work: (await readClock()) - start, wait })
  }
  return openings
}

/** Measures the time from the next tap until the first rows have been painted. */
const waitForRows = (page: Page, rows: string): Promise<number> =>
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
