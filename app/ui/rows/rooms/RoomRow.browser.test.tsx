/*
 * Checks in a browser that a rendered room row updates its time by itself when the day changes.
 */
import { expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { render } from "@/testing/render"
import { RoomsList } from "."

test("the time of a message becomes a date at midnight", async () => {
  vi.useFakeTimers({
    now: new Date(2024, 4, 12, 23, 59),
    toFake: ["Date", "setTimeout", "clearTimeout"],
  })
  const date = new Date(2024, 4, 12, 23, 50).toString()
  render(<RoomsList.VerticalListItem id="1" name="Chess" messageDate={date} />)
  const row = page.getByTestId("list_item").element()
  expect(row.textContent).toContain("11:50")
  // Starting at 23:59:00, 61 seconds lead to 00:00:01 of the next day.
  vi.advanceTimersByTime(61_000)
  vi.useRealTimers()
  await expect.poll(() => row.textContent).toContain("5/12/2024")
})
