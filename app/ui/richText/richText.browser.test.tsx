/*
 * Renders rich texts in a real browser and presses them with the mouse, the keyboard and long
 * presses. Mocks record where each press ends up: in the navigation, the text's own callback, the
 * share dialog or the surrounding row. The last test compares the heights of two texts instead.
 */
import { View } from "react-native"
import { expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { api, signInForAll } from "@/data/hooks/testSession"
import { bindNavigation, type Router } from "@/platform/navigation"
import { pressLong } from "@/testing/fingers"
import { render } from "@/testing/render"
import { TouchableHighlight } from "../components"
import { ParsedText, ShowMore } from "."

signInForAll()

const known = { id: "12", name: "Ann", created: new Date(), recipient: "+49151" }
const written = "ºº12$Annaºº ºº13$Bobºº: see example.com,\n#fun or ann@b.example, +49 151 234567"

test("pressing a part of a text doesn't press the surrounding row", async () => {
  api.db.save("User", known)
  const navigate = vi.fn()
  bindNavigation({ navigate, reset: vi.fn() } as Partial<Router> as Router)
  const [onPress, onPressRow] = [vi.fn(), vi.fn()]
  // Both renderings differ only in `disableCallback`, so the row's different reaction must come
  // from it.
  const draw = (isSilent: boolean) =>
    render(
      <TouchableHighlight onPress={onPressRow}>
        <ParsedText onPress={onPress} disableCallback={isSilent}>
          {written}
        </ParsedText>
      </TouchableHighlight>,
    )
  draw(false)
  // A locator searches the page again on each use, so this one also serves after the second
  // `draw`.
  const links = page.getByRole("link")
  await expect
    .poll(() => links.elements().map((link) => link.textContent))
    .toEqual(["@Ann", "@Bob", "example.com", "#fun", "ann@b.example", "+49 151 234567"])

  await links.nth(0).click()
  // A mention opens the profile and doesn't reach `onPress`, whose calls are listed below without
  // it.
  expect(navigate.mock.calls[0]?.slice(0, 2)).toEqual(["MemberProfile", { id: "12" }])
  await links.nth(2).click()
  ;(links.nth(3).element() as HTMLElement).focus()
  // Links must work from the keyboard, too, so the hashtag is focused and pressed with Enter.
  await userEvent.keyboard("{Enter}")
  await links.nth(4).click()
  await links.nth(5).click()
  // `flat` joins the arguments of all calls, so a second argument or an extra call would fail
  // here.
  expect(onPress.mock.calls.flat()).toEqual([
    { type: "URL", word: "example.com" },
    { type: "HASH", word: "#fun" },
    { type: "EMAIL", word: "ann@b.example" },
    { type: "PHONE", word: "+49 151 234567" },
  ])
  expect(onPressRow).not.toHaveBeenCalled()

  draw(true)
  expect(links.elements()).toEqual([])
  await page.getByText("@Ann").click()
  expect(onPressRow).toHaveBeenCalledOnce()
  // The one call is still that of the first rendering: the silent name didn't navigate, and its
  // press went to the row.
  expect(navigate).toHaveBeenCalledOnce()
})

test("a long press shares a link, and goes to the message for anything else", async () => {
  const share = vi.fn().mockResolvedValue(undefined)
  // Replaces the browser's share function, so that no dialog opens and the call can be counted.
  Object.assign(navigator, { share })
  const [onPressWord, onLongPressItem] = [vi.fn(), vi.fn()]
  // With 323 characters, the text is well over `maxLength`, so it starts out shortened.
  const text = `https://a.example #fun ${"and so on ".repeat(30)}`
  render(
    <View style={{ width: "100%" }}>
      <ShowMore
        value={text}
        maxLength={100}
        onPressWord={onPressWord}
        onLongPressItem={onLongPressItem}
      />
    </View>,
  )
  await pressLong(page.getByText("https://a.example"))
  expect(share).toHaveBeenCalledOnce()
  expect(onLongPressItem).not.toHaveBeenCalled()
  await pressLong(page.getByText("#fun"))
  await pressLong(page.getByText(/and so on/), { x: 5, y: 30 })
  // One call is from the hashtag, the other from the plain text.
  expect(onLongPressItem).toHaveBeenCalledTimes(2)
  expect(onPressWord).not.toHaveBeenCalled()

  await page.getByText("...Show more").click()
  await expect.element(page.getByText("Show less")).toBeVisible()
  // The text ends with a space from the last repetition, which the comparison leaves out.
  expect(document.body.textContent).toContain(text.trim())
})

test("a name doesn't make a single-line text higher", () => {
  const heightOf = (text: string) => {
    render(
      <View style={{ width: 60 }}>
        <ParsedText numberOfLines={1} testID="line">
          {text}
        </ParsedText>
      </View>,
    )
    return page.getByTestId("line").element().getBoundingClientRect().height
  }
  // Neither text fits into 60 pixels, so both must be cut off after one line.
  expect(heightOf("ºº14$Ann Marie Leeºº joined today")).toBe(heightOf("Ann Marie Lee joined today"))
})
