/*
 * Drives `SwipeableRow` with simulated fingers and the keyboard, and reads the result from the
 * page: where a row's text starts, which actions exist and how far a container has scrolled. The
 * tests cover opening and closing, and who wins when a list, pages or a slider want the same
 * gesture. Positions are polled, because rows need time to arrive.
 */
import { useState } from "react"
import { ScrollView } from "react-native"
import { expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { Slider } from "@/platform/inputs"
import { putFinger } from "@/testing/fingers"
import { render } from "@/testing/render"
import { Text } from "../Text"
import { TouchableOpacity } from "../Touchable"
import { SwipeableRow, type SwipeableRowProps } from "."

const [onPressRow, onLongPressRow, onMute] = [vi.fn(), vi.fn(), vi.fn()]
/**
 * Neither action sets a width. The tests expect both together to take 110, so an open row has its
 * left edge at -110.
 */
const rightActions: SwipeableRowProps["rightActions"] = [
  { key: "INFO", icon: { name: "info-filled", accessibilityLabel: "Info" } },
  { key: "MUTE", icon: { name: "volume-on-filled", accessibilityLabel: "Mute" }, onPress: onMute },
]

/**
 * 30 rows of 60 make 1800, enough to scroll. Before any scrolling, a finger at y = 30 hits the
 * middle of Room 0 and one at y = 90 that of Room 1.
 */
const draw = (props?: SwipeableRowProps) =>
  render(
    <ScrollView testID="list">
      {Array.from({ length: 30 }, (_, index) => `Room ${index}`).map((name) => (
        <SwipeableRow key={name} rightActions={rightActions} {...props}>
          <TouchableOpacity
            onPress={onPressRow}
            onLongPress={onLongPressRow}
            // On a busy computer, the simulated finger can rest for a while before it moves.
            delayLongPress={2000}
            style={{ height: 60, backgroundColor: "#fff" }}
          >
            <Text>{name}</Text>
          </TouchableOpacity>
        </SwipeableRow>
      ))}
    </ScrollView>,
  )

type Point = [x: number, y: number]

/**
 * Takes points on the screen, but `moveTo` gets offsets from the starting point, not from the
 * previous one. From [300, 30] to [200, 32] is dx = -100 and dy = 2.
 */
const drag = async ([x, y]: Point, ...to: Point[]) => {
  const finger = await putFinger({ x, y })
  for (const [endX, endY] of to) await finger.moveTo({ dx: endX - x, dy: endY - y })
  await finger.lift()
}
/**
 * The match is exact, because "Room 1" is also the start of "Room 10".
 */
const left = (name: string) =>
  page.getByText(name, { exact: true }).element().getBoundingClientRect().left
const action = (name: string) => page.getByRole("button", { name })

test("a swipe reveals the actions, presses nothing, and closes the previously opened row", async () => {
  draw()
  await drag([300, 30], [200, 32])
  await expect.poll(() => left("Room 0")).toBe(-110)
  // Opening Room 1 must close Room 0 without another touch.
  await drag([300, 90], [200, 92])
  await expect.poll(() => [left("Room 0"), left("Room 1")]).toEqual([0, -110])

  await action("Mute").click()
  expect(onMute).toHaveBeenCalledExactlyOnceWith(rightActions?.[1])
  await expect.poll(() => left("Room 1")).toBe(0)
  await expect.element(action("Mute")).not.toBeInTheDocument()

  // 40 points are too few to open the row, so it goes back. The 100 points after it are enough.
  await drag([300, 30], [260, 30])
  await expect.poll(() => left("Room 0")).toBe(0)
  await drag([300, 30], [200, 30])
  await expect.poll(() => left("Room 0")).toBe(-110)
  // The open row is shifted by -110, so a point 200 from its left edge is at 90 on the screen. A
  // press there closes the row but must not count as a press on it.
  await page.getByText("Room 0", { exact: true }).click({ force: true, position: { x: 200, y: 5 } })
  await expect.poll(() => left("Room 0")).toBe(0)
  expect(onPressRow).not.toHaveBeenCalled()
  expect(onLongPressRow).not.toHaveBeenCalled()

  await drag([300, 30], [200, 30])
  await expect.poll(() => left("Room 0")).toBe(-110)
  // Unlike the open row, another row does react to the press, which also closes the open one.
  await page.getByText("Room 3", { exact: true }).click()
  expect(onPressRow).toHaveBeenCalledOnce()
  await expect.poll(() => left("Room 0")).toBe(0)
})

test("a row doesn't move when the user scrolls the list or starts outside of `hitSlop`", async () => {
  // Filled through `onMount`, so that the callback below can close every row.
  const rows: { close: () => void }[] = []
  // As in lists where the swipe itself is the action.
  const onSwipeableRightWillOpen = vi.fn(() => {
    for (const { close } of rows) close()
  })
  draw({
    hitSlop: { width: 100, right: 0 },
    onMount: (row) => rows.push(row),
    onSwipeableRightWillOpen,
  })
  // Goes up first and then far to the left. Once the list scrolls, the sideways part must not move
  // the row.
  await drag([350, 500], [340, 400], [100, 380])
  expect(page.getByTestId("list").element().scrollTop).toBeGreaterThan(50)
  // Starts left of the 100 points at the right edge where `hitSlop` accepts a finger. The next
  // drag starts at 350, inside of them.
  await drag([250, 30], [100, 30])
  expect(onSwipeableRightWillOpen).not.toHaveBeenCalled()
  await drag([350, 630], [200, 630])
  expect(onSwipeableRightWillOpen).toHaveBeenCalledOnce()
  // The callback has closed all rows while this one was about to open, so no actions may remain.
  await expect.element(action("Mute")).not.toBeInTheDocument()
})

test("a swipe that starts outside of `hitSlop` scrolls the surrounding pages", async () => {
  render(
    <ScrollView horizontal pagingEnabled testID="pages">
      <SwipeableRow rightActions={rightActions} hitSlop={{ width: 100, right: 0 }}>
        <Text style={{ width: innerWidth, height: 60 }}>Room 0</Text>
      </SwipeableRow>
      <Text style={{ width: innerWidth }}>Next page</Text>
    </ScrollView>,
  )
  const pages = page.getByTestId("pages").element()
  // Starts 20 from the right edge, within `hitSlop`: the row opens and the pages stay.
  await drag([innerWidth - 20, 30], [innerWidth - 150, 30])
  await expect.element(action("Mute")).toBeVisible()
  expect(pages.scrollLeft).toBe(0)
  // Starts outside of `hitSlop`, which must not prevent closing a row that is already open.
  await drag([100, 30], [230, 30])
  await expect.element(action("Mute")).not.toBeInTheDocument()
  // Starts 130 from the edge, 30 outside of the zone. The row is closed, so the pages take the
  // swipe and snap to the second one.
  await drag([innerWidth - 130, 30], [20, 30])
  await expect.poll(() => pages.scrollLeft).toBe(innerWidth)
})

/**
 * Keeps the value in state, since a controlled slider needs it passed back for the knob to follow
 * the finger.
 */
const Track = () => {
  const [value, onChange] = useState(0)
  return <Slider value={value} onChange={onChange} maximum={100} color="red" restColor="gray" />
}

test("on a slider, a finger moves the knob or scrolls the list, but never the row", async () => {
  render(
    <ScrollView testID="list">
      <SwipeableRow rightActions={rightActions}>
        <Track />
      </SwipeableRow>
      <Text style={{ height: 2000 }}>More</Text>
    </ScrollView>,
  )
  const slider = page.getByRole("slider").element() as HTMLInputElement
  for (const way of [{ dx: 100 }, { dx: -100 }]) {
    const finger = await putFinger(slider)
    await finger.moveTo(way)
    await finger.lift()
    // The range is 0 to 100, so a drag to the right must end above 50 and one to the left below
    // it.
    expect(Math.sign(Number(slider.value) - 50)).toBe(Math.sign(way.dx))
  }
  await expect.element(action("Mute")).not.toBeInTheDocument()
  // Remembers the value as text, to show that the vertical drag of 120 points leaves the knob
  // alone.
  const { value } = slider
  await drag([innerWidth / 2, 20], [innerWidth / 2, -100])
  expect(page.getByTestId("list").element().scrollTop).toBeGreaterThan(50)
  await expect.poll(() => slider.value).toBe(value)
})

test("the actions can be opened and closed with the keyboard", async () => {
  draw()
  // The arrow points the way the row moves: left uncovers the actions on the right.
  await userEvent.keyboard("{Tab}{ArrowLeft}")
  await expect.poll(() => left("Room 0")).toBe(-110)
  await userEvent.keyboard("{Tab}{Tab}")
  await expect.element(action("Mute")).toHaveFocus()
  // The focus is on an action at this point, not on the row's content, and Escape must still close
  // the row.
  await userEvent.keyboard("{Escape}")
  await expect.poll(() => left("Room 0")).toBe(0)
})
