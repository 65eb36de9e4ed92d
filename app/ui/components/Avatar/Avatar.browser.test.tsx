/*
 * Renders avatars in a real browser and checks what they show and which presses they report. A
 * table covers the choice between picture, initials, title and icon; separate tests cover long
 * presses and a picture that fails to load.
 */
import { expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { pressLong } from "@/testing/fingers"
import { render } from "@/testing/render"
import { Icon } from "../../icons"
import { Avatar, type AvatarProps } from "."

/**
 * A picture inside the address itself, so that loading it needs no network.
 */
const uri = "data:image/svg+xml,<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'/>"

// Each row has a name, the props, and the expected text with the number of pictures and status
// dots.
test.each<[string, AvatarProps, { text: string; pictures: number; dots: number }]>([
  ["a picture", { source: { uri }, status: "online" }, { text: "", pictures: 1, dots: 1 }],
  [
    "initials if there is no picture",
    { source: { uri: "" } },
    { text: "AL", pictures: 0, dots: 0 },
  ],
  ["the whole title", { fullTitle: true }, { text: "Ann Lee", pictures: 0, dots: 0 }],
  ["nothing while loading", { source: { uri }, loading: true }, { text: "", pictures: 0, dots: 0 }],
  [
    "only the icon",
    { icon: <Icon name="home" />, source: { uri }, status: "online", isVerified: true },
    { text: "", pictures: 0, dots: 0 },
  ],
])("shows %s", (_, props, { text, pictures, dots }) => {
  render(<Avatar title="Ann Lee" {...props} />)
  // This text includes the initials even though they are hidden from screen readers.
  expect(document.body.textContent?.trim()).toBe(text)
  expect(document.querySelectorAll("img")).toHaveLength(pictures)
  expect(page.getByLabelText("Online").all()).toHaveLength(dots)
})

test("a long press doesn't trigger `onPress`", async () => {
  const [onPress, onLongPress] = [vi.fn(), vi.fn()]
  render(<Avatar title="Ann Lee" onPress={onPress} onLongPress={onLongPress} />)
  await pressLong(page.getByRole("button"))
  expect(onLongPress).toHaveBeenCalledOnce()
  expect(onPress).not.toHaveBeenCalled()
  // Proves that a short press does arrive, so the check before it can't pass merely because
  // presses are never reported.
  await page.getByRole("button").click()
  expect(onPress).toHaveBeenCalledOnce()
})

test("the initials take the place of a picture that can't be loaded", async () => {
  render(<Avatar title="Ann Lee" source={{ uri: "data:image/png,broken" }} />)
  // Waits, because the browser reports the broken picture only after the first render.
  await expect.element(page.getByText("AL")).toBeVisible()
})
