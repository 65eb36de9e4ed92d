/*
 * Runs hooks for going back, the on-screen keyboard, menus, dates and updates in a real browser
 * page. A test draws a hook, then triggers or replaces what lies below it, such as the history,
 * the visual viewport or `Updater`. The list from `drawHook` grows with the draws and has the
 * newest result at index 0, so checks read `[0]` for the current state and the length for the
 * number of draws. Replaced functions are restored after each test.
 */
import { Pressable, Text } from "react-native"
import { afterEach, expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { Localization, Updater } from "@/foundation"
import { bindNavigation, type Router } from "@/platform/navigation"
import { drawHook } from "@/testing/drawHook"
import { render } from "@/testing/render"
import { useFormattedDate } from "./locale"
import { useBackHandler } from "./useBackHandler"
import { useKeyboard } from "./useKeyboard"
import { useMenuPopup } from "./useMenuPopup"
import { useUpdater } from "./useUpdater"

afterEach(() => {
  vi.restoreAllMocks()
})

/**
 * Retries the check every 5 ms until it stops throwing, because hooks react to events
 * asynchronously.
 */
const soon = (check: () => void) => vi.waitFor(check, { interval: 5 })

test("going back is blocked while the handler returns true", async () => {
  const back = vi.fn()
  // `Navigation.back()` in the hook ends in this mock, so its calls show whether the screen would
  // have closed.
  bindNavigation({ back, reset: () => {} } as never as Router)
  let isMandatory = true
  const handler = vi.fn(() => isMandatory)
  drawHook(() => useBackHandler(handler))
  // The handler has already run when the screen got the focus. Without clearing, that call would
  // count as a step back below.
  handler.mockClear()
  history.back()
  await soon(() => expect(handler).toHaveBeenCalledOnce())
  expect(back).not.toHaveBeenCalled()
  await new Promise((resolve) => setTimeout(resolve, 200))
  // The handler reads this variable when it is called, so the hook needs no new draw to let the
  // next step back through.
  isMandatory = false
  history.back()
  await soon(() => expect(back).toHaveBeenCalledOnce())
})

test("the on-screen keyboard is detected by the size of the visible page", async () => {
  const keyboardDidShown = vi.fn()
  const states = drawHook(() => useKeyboard({ keyboardDidShown }))
  const { height } = visualViewport!
  // A script can't resize the visual viewport, so its height is faked and the event sent by hand.
  const resize = (next: number) => {
    vi.spyOn(visualViewport!, "height", "get").mockReturnValue(next)
    visualViewport!.dispatchEvent(new Event("resize"))
  }
  // No text field has the focus yet, so a page that is 300 px shorter isn't taken for a keyboard.
  resize(height - 300)
  expect(states[0]).toEqual({ opened: false, willOpen: false, height: undefined })

  document.body.appendChild(document.createElement("input")).focus()
  resize(height - 300)
  await soon(() => expect(states[0]).toEqual({ opened: true, willOpen: false, height: 300 }))
  expect(keyboardDidShown).toHaveBeenCalledOnce()
  resize(height)
  await soon(() => expect(states[0]).toEqual({ opened: false, willOpen: false, height: 300 }))
})

/**
 * Shows the position from the menu's data as its text. The button's centre is at 100 + 40 / 2 =
 * 120 and 200 + 20 / 2 = 210.
 */
const MenuButton = () => {
  const menu = useMenuPopup()
  const { pageX, pageY } = menu.data
  return (
    <Pressable
      testID="menu_button"
      style={{ position: "fixed", left: 100, top: 200, width: 40, height: 20 } as object}
      onPress={menu.open}
    >
      <Text>{JSON.stringify({ pageX, pageY })}</Text>
    </Pressable>
  )
}

test("a menu opens at the position of the press, or at the button when opened by a key", async () => {
  render(<MenuButton />)
  const button = page.getByTestId("menu_button").element() as HTMLElement
  // The point is away from the centre, so that the two ways of opening give different results.
  button.dispatchEvent(new MouseEvent("click", { bubbles: true, clientX: 105, clientY: 207 }))
  await soon(() => expect(button.textContent).toBe('{"pageX":105,"pageY":207}'))
  button.focus()
  // A key press has no pointer position, so the centre of the button is expected.
  await userEvent.keyboard("{Enter}")
  await soon(() => expect(button.textContent).toBe('{"pageX":120,"pageY":210}'))
})

// Noon in UTC is the same day in nearly all time zones. "soon" can't be parsed, so the hook falls
// back to the text itself.
test.each([
  ["2026-03-04T12:00:00Z", "3/4/2026", "4.3.2026"],
  ["soon", "soon", "soon"],
  [undefined, undefined, undefined],
])("%s as a date", async (value, english, finnish) => {
  await Localization.setLocale("en")
  const texts = drawHook(() => useFormattedDate(value))
  expect(texts[0]).toBe(english)
  // The value stays the same here: the new text appears only because the hook follows the locale.
  await Localization.setLocale("fi")
  await soon(() => expect(texts[0]).toBe(finnish))
})

test("new version information is rendered once", async () => {
  let notify = () => {}
  vi.spyOn(Updater, "onSyncing").mockImplementation((listener) => {
    notify = listener
    return { remove: () => {} }
  })
  const info = { ...Updater.defaultUpdateInfo, syncing: true }
  // Returns a new object each time, so a hook that compared by identity would draw again after
  // each notification.
  const getInfo = vi.spyOn(Updater, "getInfo").mockImplementation(async () => ({ ...info }))
  const results = drawHook(useUpdater)
  await soon(() => expect(results).toHaveLength(2))
  notify()
  notify()
  // One call at the start and one for each of the two notifications. The draws stay at two: the
  // initial one and the one with `syncing`.
  await soon(() => expect(getInfo).toHaveBeenCalledTimes(3))
  expect(results).toHaveLength(2)
})
