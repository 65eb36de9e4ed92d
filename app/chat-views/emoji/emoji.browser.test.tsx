/*
 * Runs the picker in a browser and checks both what it draws and what it leaves in `Storage`. The
 * stored list outlives a render, so it's cleared before each test; within a test, `render(null)`
 * removes the picker, and the next one must read the list again.
 */
import { beforeEach, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { Storage } from "@/foundation"
import { render } from "@/testing/render"
import { Emoji } from "."

const KEY = "RECENT_EMOJIES"
const stored = async () =>
  JSON.parse((await Storage.getItem(KEY)) ?? "[]").map(({ char }: { char: string }) => char)
const emoji = (name: string) => page.getByRole("button", { name, exact: true })

beforeEach(() => Storage.removeItem(KEY))

test("recent emoji keep their order and aren't repeated", async () => {
  const onPress = vi.fn()
  render(<Emoji onPress={onPress} />)
  await emoji("😀").click()
  await emoji("😁").click()
  await emoji("😀").click()
  // The third press repeats an emoji, yet it's still reported. Only the stored list ignores it.
  expect(onPress.mock.lastCall).toEqual([
    { char: "😀", name: "grinning face", category: "Smileys & People" },
  ])
  await expect.poll(stored).toEqual(["😀", "😁"])
  render(null)
  render(<Emoji />)
  await page.getByRole("tab", { name: "Recently used" }).click()
  await expect.element(emoji("😁")).toBeVisible()
})

test("a full or invalid list of recent emoji doesn't break the picker", async () => {
  // Exactly as many as the list may hold, so the next pick must not be added.
  const full = Array.from({ length: 25 }, (_, at) => ({ char: String(at), name: "", category: "" }))
  await Storage.setItem(KEY, JSON.stringify(full))
  render(<Emoji />)
  await page.getByRole("tab", { name: "Recently used" }).click()
  await expect.element(page.getByText("24")).toBeVisible()
  await page.getByRole("tab", { name: "Food and drink" }).click()
  await emoji("🍇").click()
  expect(await stored()).toHaveLength(25)

  // Invalid JSON counts as an empty list, which the next pick overwrites.
  await Storage.setItem(KEY, "{")
  render(null)
  render(<Emoji />)
  await emoji("😀").click()
  await expect.poll(stored).toEqual(["😀"])
})

test("a search covers all categories", async () => {
  render(<Emoji />)
  // The smileys tab is still open, so the cat can only come from the search.
  await page.getByRole("searchbox").fill("BLACK cat")
  await expect.element(emoji("🐈‍⬛")).toBeVisible()
  await page.getByRole("searchbox").fill("")
  await expect.poll(() => emoji("🐈‍⬛").query()).toBeNull()
})
