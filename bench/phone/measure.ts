import { setTimeout as pause } from "node:timers/promises"
import type { CDPSession, Locator, Page } from "playwright-core"

export type Phone = { page: Page; client: CDPSession }

/** Times in milliseconds. */
export type Times = {
  /** What the user waits for. */
  wait: number
  /**
   * The CPU time of the page's thread meanwhile. Unlike `wait`, it hardly changes when other
   * processes are busy.
   */
  work: number
}

/** Slows down the CPU for the page, so that it is like that of a mid-range phone. */
export const slowDown = async (page: Page): Promise<Phone> => {
  const client = await page.context().newCDPSession(page)
  await client.send("Emulation.setCPUThrottlingRate", { rate: 4 })
  await client.send("Performance.enable")
  return { page, client }
}

const readClock = async ({ client }: Phone): Promise<number> => {
  const { metrics } = await client.send("Performance.getMetrics")
  return metrics.find(({ name }) => name === "ThreadTime")!.value * 1000
}

const measure = async (phone: Phone, act: () => Promise<number>): Promise<Times> => {
  const start = await readClock(phone)
  const wait = await act()
  return { wait, work: (await readClock(phone)) - start }
}

/** From the start of the navigation until an element of the selector has been painted. */
export const measureLoading = async (
  phone: Phone,
  load: () => Promise<unknown>,
  selector: string,
): Promise<Times> => {
  await load()
  await waitForNext(phone.page, undefined, selector)
  const wait = await readWait(phone.page)
  // The clock starts with the page.
  return { wait, work: await readClock(phone) }
}

/** From a tap on the link until `count` elements of the selector have been painted. */
export const measureTap = async (
  phone: Phone,
  link: Locator,
  selector: string,
  count = 1,
): Promise<Times> => {
  const tap = await prepareTap(phone.page, link)
  await waitForNext(phone.page, "click", selector, count)
  return measure(phone, async () => {
    await tap()
    return readWait(phone.page)
  })
}

/** From a key press until an element of the selector has been painted. */
export const measureKey = async (phone: Phone, key: string, selector: string): Promise<Times> => {
  await waitForNext(phone.page, "keydown", selector)
  return measure(phone, async () => {
    await phone.page.keyboard.press(key)
    return readWait(phone.page)
  })
}

/** Finds the place of the link first, because that is work for the page too. */
const prepareTap = async (page: Page, link: Locator) => {
  await link.scrollIntoViewIfNeeded()
  const { x, y, width, height } = (await link.boundingBox())!
  return () => page.touchscreen.tap(x + width / 2, y + height / 2)
}

/**
 * Begins to measure the time from the next event of this type, or from the start of the page, until
 * `count` elements of the selector have been painted. `readWait` returns it.
 */
const waitForNext = (
  page: Page,
  event: "click" | "keydown" | undefined,
  selector: string,
  count = 1,
) =>
  page.evaluate(
    ([event, selector, count]) => {
      const isSeen = (element: Element) => {
        const { top, bottom, left, right } = element.getBoundingClientRect()
        const isInside = bottom > 0 && top < innerHeight && right > 0 && left < innerWidth
        return isInside && element.checkVisibility({ visibilityProperty: true })
      }
      const wait = new Promise<number>((resolve) => {
        const begin = ({ timeStamp }: { timeStamp: number }) => {
          const look = () => {
            const seen = [...document.querySelectorAll(selector)].filter(isSeen)
            if (seen.length < count) requestAnimationFrame(look)
            else {
              // In the next task, the frame has been painted. Tasks of the page come after it.
              const priority = "user-blocking"
              scheduler.postTask(() => resolve(performance.now() - timeStamp), { priority })
            }
          }
          requestAnimationFrame(look)
        }
        if (event) document.addEventListener(event, begin, { capture: true, once: true })
        else begin({ timeStamp: 0 })
      })
      Object.assign(window, { wait })
    },
    [event, selector, count] as const,
  )

const readWait = (page: Page): Promise<number> =>
  page.evaluate(() => (window as unknown as { wait: Promise<number> }).wait)

/** For how long the page can't react to other taps, in the three seconds after a tap. */
export const measureBlocking = async (phone: Phone, link: Locator): Promise<Times> => {
  const { page } = phone
  const tap = await prepareTap(page, link)
  const tasks = await page.evaluateHandle(() => {
    const durations: number[] = []
    new PerformanceObserver((list) => {
      durations.push(...list.getEntries().map(({ duration }) => duration))
    }).observe({ type: "longtask" })
    return durations
  })
  return measure(phone, async () => {
    await tap()
    await page.waitForTimeout(3000)
    return (await tasks.jsonValue()).reduce((sum, duration) => sum + duration, 0)
  })
}

export type Fling = {
  /** The duration of each frame in ms. */
  frames: number[]
  /** For how much of the time no row was visible, in percent. */
  white: number
  /** The CPU time of the page's thread in ms. */
  work: number
}

/** Moves a list with several quick swipes. `rows` is the selector of its rows. */
export const measureFling = async (
  phone: Phone,
  rows: string,
  direction: "up" | "down",
): Promise<Fling> => {
  const { page, client } = phone
  const recording = await page.evaluateHandle((rows) => {
    let list = [...document.querySelectorAll(rows)].findLast((row) =>
      row.checkVisibility({ visibilityProperty: true }),
    )!
    while (!/auto|scroll/.test(getComputedStyle(list).overflowY)) list = list.parentElement!
    const frames: { start: number; offset: number; painted: number; rows: [number, number][] }[] =
      []
    const recording = { frames, height: list.clientHeight, isOver: false }
    const record = () => {
      if (recording.isOver) return
      const frame = { start: performance.now(), offset: list.scrollTop }
      // In the next task, the frame has been painted.
      setTimeout(() => {
        const { top } = list.getBoundingClientRect()
        const places = [...list.querySelectorAll(rows)].map((row): [number, number] => {
          const place = row.getBoundingClientRect()
          return [place.top - top + list.scrollTop, place.bottom - top + list.scrollTop]
        })
        frames.push({ ...frame, painted: performance.now(), rows: places })
      })
      requestAnimationFrame(record)
    }
    requestAnimationFrame(record)
    return recording
  }, rows)

  const start = await readClock(phone)
  for (let time = 0; time < 6; time++) {
    await swipe(client, direction === "up" ? 60 : -60)
    await page.waitForTimeout(300)
  }
  await page.waitForTimeout(1500)
  const work = (await readClock(phone)) - start
  await recording.evaluate((recording) => {
    recording.isOver = true
  })
  return { ...evaluateFling(await recording.jsonValue()), work }
}

/** Moves a finger this many points in each frame, and lifts it while it moves. */
const swipe = async (client: CDPSession, speed: number) => {
  const touch = (type: "touchStart" | "touchMove" | "touchEnd", ...heights: number[]) =>
    client.send("Input.dispatchTouchEvent", {
      type,
      touchPoints: heights.map((y) => ({ x: 200, y })),
    })
  const start = performance.now()
  const middle = 400
  const moves = [touch("touchStart", middle - 3 * speed)]
  for (let frame = 1; frame <= 7; frame++) {
    await pause(start + frame * 16 - performance.now())
    // Don't wait for the page: a finger doesn't either.
    moves.push(touch("touchMove", middle + (frame - 3) * speed))
  }
  moves.push(touch("touchEnd"))
  await Promise.all(moves)
}

type Recording = {
  frames: {
    start: number
    /** The scroll position at the start. */
    offset: number
    painted: number
    /** The top and the bottom of each row. */
    rows: [number, number][]
  }[]
  height: number
}

/**
 * The browser goes on scrolling while the page works, and then shows what the page has painted
 * last.
 */
const evaluateFling = ({ frames, height }: Recording): Omit<Fling, "work"> => {
  const moving = frames.filter(
    ({ offset }, index) => index > 0 && offset !== frames[index - 1]!.offset,
  )
  let [white, all] = [0, 0]
  for (const [index, next] of moving.entries()) {
    const last = moving[index - 1]
    if (!last) continue
    const speed = (next.offset - last.offset) / (next.start - last.start)
    for (let time = last.painted; time < next.painted; time += 4) {
      const top = last.offset + speed * (time - last.start)
      const isSeen = last.rows.some(([start, end]) => end > top && start < top + height)
      all += 1
      if (!isSeen) white += 1
    }
  }
  const durations = moving.slice(1).map(({ start }, index) => start - moving[index]!.start)
  return { frames: durations, white: (100 * white) / all }
}
