/*
 * Tests how the touchables look and react in a real browser: the pressed style, the pale state
 * while a promise is pending, long presses and guarded buttons. Some tests dispatch mouse or touch
 * events by hand to control their timing, while others use the browser's own clicks and keys.
 * `target` looks up the single button anew on each call, so every test renders just one.
 */
import { afterEach, expect, onTestFinished, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { setTimeAtRest } from "@/platform/inputs"
import { pressLong, putFinger } from "@/testing/fingers"
import { render } from "@/testing/render"
import { Text, TouchableHighlight, TouchableOpacity } from ".."

afterEach(() => {
  vi.restoreAllMocks()
})

const target = () => page.getByRole("button").element()
const touch = (type: string) =>
  target().dispatchEvent(
    new MouseEvent(type, { bubbles: true, buttons: 1, clientX: 9, clientY: 9 }),
  )
const nextFrame = () => new Promise(requestAnimationFrame)

test.each([
  ["highlight", TouchableHighlight],
  ["opacity", TouchableOpacity],
])("%s shows the press within one frame", async (_, Touchable) => {
  render(
    <Touchable onPress={() => {}}>
      <Text>Room</Text>
    </Touchable>,
  )
  touch("mousedown")
  await nextFrame()
  await nextFrame()
  // Both defaults, 0.85 and 0.4, lie below 0.9. The pressed style has no transition; with the
  // usual 150 ms the highlight would still be fading from 1 here.
  expect(Number(getComputedStyle(target()).opacity)).toBeLessThan(0.9)
  touch("mouseup")
  await expect.poll(() => getComputedStyle(target()).opacity).toBe("1")
})

test("an element only looks pressed once the finger rests on it", async () => {
  render(
    <TouchableOpacity onPress={() => {}} style={{ height: 200 }}>
      <Text>Room</Text>
    </TouchableOpacity>,
  )
  const opacity = () => Number(getComputedStyle(target()).opacity)
  const quick = await putFinger(target())
  // A finger that has just landed may be starting to scroll, so nothing may change yet.
  await nextFrame()
  expect(opacity()).toBe(1)
  await quick.lift()
  await expect.poll(opacity).toBe(1)
  const resting = await putFinger(target())
  await expect.poll(opacity).toBeLessThan(0.9)
  await resting.lift()
})

test("an element is pale until the promise of its first press has ended", async () => {
  const opacity = () => getComputedStyle(target()).opacity
  let end = () => {}
  const onPress = vi.fn(async () => {})
  // Only the first press gets a promise that stays open until `end` is called; later ones resolve
  // at once.
  onPress.mockImplementationOnce(() => new Promise((resolve) => (end = resolve)))
  render(
    <TouchableOpacity onPress={onPress}>
      <Text>Comment</Text>
    </TouchableOpacity>,
  )
  await page.getByRole("button").click()
  await expect.poll(opacity).toBe("0.5")
  ;(target() as HTMLElement).focus()
  // This second press ends immediately, and must not end the pale state that belongs to the first.
  await userEvent.keyboard("{Enter}")
  expect(onPress).toHaveBeenCalledTimes(2)
  // Twice the length of the 150 ms transition, so that a wrong return to full opacity would be
  // visible by now.
  await new Promise((resolve) => setTimeout(resolve, 300))
  expect(opacity()).toBe("0.5")
  end()
  await expect.poll(opacity).toBe("1")
})

test("a long press vibrates and doesn't trigger `onPress`", async () => {
  const vibrate = vi.spyOn(navigator, "vibrate").mockReturnValue(true)
  // The expectation inside the handler checks the order: the vibration comes before `onLongPress`.
  const [onPress, onLongPress] = [vi.fn(), vi.fn(() => expect(vibrate).toHaveBeenCalledOnce())]
  render(
    <TouchableHighlight onPress={onPress} onLongPress={onLongPress}>
      <Text>Room</Text>
    </TouchableHighlight>,
  )
  await pressLong(page.getByRole("button"))
  expect(onLongPress).toHaveBeenCalledOnce()
  expect(onPress).not.toHaveBeenCalled()

  ;(target() as HTMLElement).focus()
  // The long press must not swallow the next ordinary press.
  await userEvent.keyboard(" ")
  expect(onPress).toHaveBeenCalledOnce()
})

test("a finger that has moved before it rests doesn't press long", async () => {
  const onLongPress = vi.fn()
  render(
    <TouchableHighlight onLongPress={onLongPress}>
      <Text>Room</Text>
    </TouchableHighlight>,
  )
  // Real touches would arrive too late on a busy machine.
  const moveFinger = (type: string, pageY: number) => {
    const changedTouches = [new Touch({ identifier: 1, target: target(), pageX: 9, pageY })]
    // `touches` lists the fingers still on the screen, so it is empty when the only one is lifted.
    const touches = type === "touchend" ? [] : changedTouches
    target().dispatchEvent(new TouchEvent(type, { bubbles: true, touches, changedTouches }))
  }
  moveFinger("touchstart", 9)
  // Moves the finger by 31 pixels before a long press is due.
  moveFinger("touchmove", 40)
  await new Promise((resolve) => setTimeout(resolve, 600))
  moveFinger("touchend", 40)
  expect(onLongPress).not.toHaveBeenCalled()
  moveFinger("touchstart", 9)
  // The counterpart: the same finger without a move does press long, so the silence above comes
  // from the move.
  await vi.waitFor(() => expect(onLongPress).toHaveBeenCalledOnce())
  moveFinger("touchend", 9)
})

test("a guarded button ignores presses right after it has appeared or moved", async () => {
  setTimeAtRest(500)
  // The setting outlasts the test, so it is put back even if an expectation fails.
  onTestFinished(() => setTimeAtRest(0))
  const onPress = vi.fn()
  render(<Payment onPress={onPress} />)
  // Tries the mouse and the keyboard, since the guard has to stop both.
  const press = async () => {
    await page.getByRole("button").click()
    ;(target() as HTMLElement).focus()
    await userEvent.keyboard("{Enter}")
  }
  await press()
  expect(onPress).not.toHaveBeenCalled()
  await rest()
  await page.getByRole("button").click()
  expect(onPress).toHaveBeenCalledOnce()

  // The margin moves the button down by 100, which starts the wait again although it had already
  // been usable.
  render(<Payment onPress={onPress} above={100} />)
  await press()
  expect(onPress).toHaveBeenCalledOnce()
  await rest()
  await page.getByRole("button").click()
  expect(onPress).toHaveBeenCalledTimes(2)
})

const Payment = ({ onPress, above = 0 }: { onPress: () => void; above?: number }) => (
  <TouchableHighlight isGuarded onPress={onPress} style={{ marginTop: above }}>
    <Text>Pay</Text>
  </TouchableHighlight>
)

/**
 * Longer than the 500 ms set above, with some reserve for a slow machine.
 */
const rest = () => new Promise((resolve) => setTimeout(resolve, 700))
