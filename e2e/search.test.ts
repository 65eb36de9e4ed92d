/*
 * Gives a user one room with 8784 messages and looks for a word from the oldest one. The room is
 * opened first, then the search is repeated until it finds the message, and the hit must open with
 * that message in view.
 */
import { expect, test, vi } from "vitest"
import { openRoom, rowsOf } from "./chat.ts"
import { control, createPerson, openAs } from "./people.ts"

test("a message from a year ago is found by one word and opened in its place", async () => {
  const ann = await createPerson("Ann")
  const oldest = "The Wi-Fi password is marzipan"
  await control("history", { phone: ann.phone, rooms: 1, messages: 366 * 24, oldest })
  const { page } = await openAs(ann)
  // The history of a room is stored when the room is first opened.
  await openRoom(page, "Room 1")
  await rowsOf(page).first().waitFor()
  await page.getByTestId("ARROW").last().click()

  const field = page.getByRole("searchbox")
  await field.click()
  const found = page.getByTestId("search_list").getByTestId("list_item")
  // Search again until the device has stored the whole history.
  const texts = ["MARZIPAN", "marzipan"]
  const search = async () => {
    // Reversing changes the array itself, so the attempts alternate between marzipan and MARZIPAN.
    // The text of the field differs each time, which starts a new search.
    await field.fill(texts.reverse()[0]!)
    await found.click({ timeout: 5000 })
  }
  await vi.waitFor(search, { timeout: 60_000 })
  const message = page.getByTestId("message_container").filter({ hasText: oldest })
  // A message that isn't drawn has no position, and the default of 0 then counts as not visible.
  const isVisible = (top = 0) => top > 0 && top < 844
  await expect.poll(async () => (await message.boundingBox())?.y).toSatisfy(isVisible)
})
