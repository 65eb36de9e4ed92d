import { cdp } from "vitest/browser"

type Point = { x: number; y: number }

/** For browser tests: puts one finger on the screen, by real touch events of the browser. */
export const putFinger = async (element: Element) => {
  const { left, top, width, height } = element.getBoundingClientRect()
  const start = { x: left + width / 2, y: top + height / 2 }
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

const touch = (type: "touchStart" | "touchMove" | "touchEnd", point?: Point) => {
  // The tests run in a frame that may be scaled down.
  const frame = window.frameElement?.getBoundingClientRect()
  const { left = 0, top = 0, width = innerWidth } = frame ?? {}
  const scale = width / innerWidth
  const touchPoints = point ? [{ x: left + point.x * scale, y: top + point.y * scale }] : []
  return cdp().send("Input.dispatchTouchEvent", { type, touchPoints })
}
