/*
 * Steps a timer through fake seconds and compares the texts that it shows with the expected
 * sequence.
 */
import { flushSync } from "react-dom"
import { afterEach, beforeEach, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { render } from "@/testing/render"
import { Timer, type TimerProps } from "./Timer"

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const draw = (props: TimerProps) => {
  const onFinish = vi.fn()
  render(<Timer {...props} onFinish={onFinish} />)
  const shown = [text()]
  // The cap of 9 texts ends the loop even if `onFinish` is never called.
  while (!onFinish.mock.calls.length && shown.length < 9) {
    // `flushSync` renders the new state before the next line reads the text.
    flushSync(() => vi.advanceTimersByTime(1000))
    shown.push(text())
  }
  return shown
}
const text = () => page.getByRole("timer").element().textContent

// The last text repeats, because `onFinish` comes one step after the limit: limit 1 gives 00:00,
// 00:01 and 00:01.
test.each<[string, TimerProps, string[]]>([
  ["down to 0", { limit: 2, isCountDown: true }, ["00:02", "00:01", "00:00", "00:00"]],
  ["up to its limit", { limit: 1 }, ["00:00", "00:01", "00:01"]],
  ["for no time without a limit", {}, ["00:00", "00:00"]],
])("runs %s, and calls `onFinish` one second after the end", (_, props, shown) => {
  expect(draw(props)).toEqual(shown)
})
