import { expect, test } from "vitest"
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
  const result = page.getByText(/^(No results|Messages \(1\))$/)
  // Search again until the device has stored the whole history.
  for (const text of Array(20).fill(["MARZIPAN", "marzipan"]).flat()) {
    await field.fill(text)
    await result.waitFor({ state: "detached" })
    await result.waitFor()
    if (await found.isVisible()) break
  }
  await found.click()
  const message = page.getByTestId("message_container").filter({ hasText: oldest })
  const isVisible = (top = 0) => top > 0 && top < 844
  await expect.poll(async () => (await message.boundingBox())?.y).toSatisfy(isVisible)
})
