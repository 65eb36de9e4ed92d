import { cdp, type Locator } from "vitest/browser"

type Point = { x: number; y: number }

/**
 * For browser tests: puts one finger on the middle of an element or on a point of the page, by real
 * touch events of the browser.
 */
export const putFinger = async (target: Element | Point) => {
  const start = target instanceof Element ? middleOf(target) : target
  await touch("touchStart", start)
  let place = start
  return {
    /** Moves in small steps, like a real finger. */
    moveTo: async ({ dx = 0, dy = 0 }: { dx?: number; dy?: number }) => {
      const [from, to] = [place, { x: start.x + dx, y: start.y + dy }]
      for (let step = 1; step <= STEPS; step++) {
        const part = step / STEPS
        place = { x: from.x + (to.x - from.x) * part, y: from.y + (to.y - from.y) * part }
        await touch("touchMove", place)
        await new Promise(requestAnimationFrame)
      }
    },
    lift: () => touch("touchEnd"),
  }
}

const STEPS = 10

/**
 * For browser tests: holds an element with the mouse until a long press has begun. `click` with a
 * delay isn't enough on a busy machine: if the page notices the mouse late, the press is too short.
 */
export const pressLong = async (target: Locator, position?: Point): Promise<void> => {
  await target.hover({ position })
  const { left, top, width, height } = target.element().getBoundingClientRect()
  const { x, y } = position ?? { x: width / 2, y: height / 2 }
  const point = {
    ...inBrowser({ x: left + x, y: top + y }),
    button: "left",
    clickCount: 1,
  } as const
  await cdp().send("Input.dispatchMouseEvent", { type: "mousePressed", ...point })
  // The timers of a page end in order, so the shorter one of the long press ends before.
  await new Promise((resolve) => setTimeout(resolve, 600))
  await cdp().send("Input.dispatchMouseEvent", { type: "mouseReleased", ...point })
}

const middleOf = (element: Element): Point => {
  const { left, top, width, height } = element.getBoundingClientRect()
  return { x: left + width / 2, y: top + height / 2 }
}

const touch = (type: "touchStart" | "touchMove" | "touchEnd", point?: Point) =>
  cdp().send("Input.dispatchTouchEvent", {
    type,
    touchPoints: point ? [{ ...inBrowser(point), ...FINGERTIP }] : [],
  })

/** The tests run in a frame that may be scaled down. */
const inBrowser = ({ x, y }: Point): Point => {
  const frame = window.frameElement?.getBoundingClientRect()
  const { left = 0, top = 0, width = innerWidth } = frame ?? {}
  const scale = width / innerWidth
  return { x: left + x * scale, y: top + y * scale }
}

/** The size of a fingertip. The browser also presses a button that the finger only touches. */
const FINGERTIP = { radiusX: 12, radiusY: 12 }
