/*
 * Drags, fills and scrolls the rendered composer in a real browser and measures where it ends up.
 * The tests share one room, and each renders its own chat with `open`. After a gesture they wait
 * in `rest`, because the panel is still animating when the finger lifts.
 */
import { expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { putFinger } from "@/testing/fingers"
import { render } from "@/testing/render"
import { Chat } from "../testComposer"
import { openRooms } from "../testRoom"

const room = openRooms()

const field = page.getByTestId("chat_message_input")
const expand = page.getByRole("button", { name: "Make the text field" })
const scroller = () => field.element().parentElement!.parentElement!
/** The height of the composer, measured from the bottom of the window. */
const height = () => innerHeight - scroller().getBoundingClientRect().top
/**
 * Both limits leave a margin: "low" still holds for a long text, whose scroller is 100 high.
 */
const rest = async (expected: "low" | "high") => {
  await vi.waitFor(() => {
    if (expected === "low") expect(height()).toBeLessThan(200)
    else expect(height()).toBeGreaterThan(innerHeight - 30)
  })
  // Wait for the end of the animation, or the next touch misses the composer.
  let before: number
  // Two equal heights 100 ms apart mean that the panel has stopped moving.
  do {
    before = height()
    await new Promise((resolve) => setTimeout(resolve, 100))
  } while (height() !== before)
}
const open = () => render(<Chat roomId={room.roomId} topicId={room.topicId} />)

test("the composer can be dragged up over the screen and down again", async () => {
  open()
  const list = page.getByText("ROOM_CREATED").element()
  const place = list.getBoundingClientRect().top
  const up = await putFinger(field.element())
  // A fifth of the window stays below the 40 % that a collapsed panel must exceed to open, so it
  // falls back.
  await up.moveTo({ dy: -innerHeight / 5 })
  expect(height()).toBeGreaterThan(innerHeight / 5)
  await up.lift()
  await rest("low")
  const further = await putFinger(field.element())
  await further.moveTo({ dy: -innerHeight * 0.8 })
  // The box around the panel keeps its height during the drag, so the list must not move by even a
  // pixel.
  expect(list.getBoundingClientRect().top).toBe(place)
  await further.lift()
  await rest("high")

  const down = await putFinger(expand.element())
  await down.moveTo({ dy: innerHeight * 0.8 })
  await down.lift()
  await rest("low")
  await expect.poll(() => list.getBoundingClientRect().top).toBe(place)
})

test("the first letter doesn't change the height of the composer", async () => {
  open()
  await expect.element(field).toBeVisible()
  const before = height()
  await field.fill("M")
  await expect.element(expand).toBeVisible()
  expect(height()).toBe(before)
})

test("a long text scrolls with the finger and while typing", async () => {
  open()
  await field.fill("line\n".repeat(30))
  await field.click()
  // Moves the caret to the end first, so that typing has to scroll the last line into view.
  await userEvent.keyboard("{Control>}{End}{/Control}the end")
  expect(scroller().clientHeight).toBe(100)
  // The largest possible `scrollTop`, reached when the end of the text is visible.
  const bottom = scroller().scrollHeight - scroller().clientHeight
  await expect.poll(() => scroller().scrollTop).toBeGreaterThan(bottom - 5)

  const finger = await putFinger(scroller())
  await finger.moveTo({ dy: 200 })
  await finger.lift()
  await expect.poll(() => scroller().scrollTop).toBeLessThan(bottom - 100)
  // The finger scrolled the text, so the panel must not have opened.
  await rest("low")

  await expand.click()
  await rest("high")
  // In the expanded panel, Enter must empty the field and also collapse the panel.
  await userEvent.keyboard("{Enter}")
  await rest("low")
  expect((field.element() as HTMLTextAreaElement).value).toBe("")
})
