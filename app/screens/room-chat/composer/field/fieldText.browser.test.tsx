/*
 * Checks that the coloured text covers the field's own text letter by letter, by comparing two
 * pictures of the same page. A temporary stylesheet makes one of the two layers transparent for
 * each picture, so the pictures differ just where letters have moved. The cases cover what easily
 * shifts letters: wrapping, both writing directions, emoji and words that are too long for a line.
 */
import { expect, test } from "vitest"
import { page } from "vitest/browser"
import { signInForAll } from "@/data/hooks/testSession"
import { render } from "@/testing/render"
import { Input } from "@/ui"
import { FieldText } from "./FieldText"
import { showStored } from "./shownText"

signInForAll()

/**
 * Must match the font size and line height in `FieldText`, or the two layers can't coincide.
 */
const look = { fontSize: "$bigFontSize", lineHeight: 22, paddingVertical: 0 } as const

/** Takes a picture that shows only the field's own letters, or only those of `FieldText`. */
const takePicture = async (isOwn: boolean) => {
  const style = document.head.appendChild(document.createElement("style"))
  style.textContent = `
    * { text-decoration: none !important; background: none !important; caret-color: #fff !important }
    textarea { color: ${isOwn ? "#000" : "#fff0"} !important }
    [aria-hidden], [aria-hidden] * { color: ${isOwn ? "#fff0" : "#000"} !important }`
  const base64 = await page.screenshot({ save: false })
  // Must go before the next picture, which adds its own rules for the opposite layer.
  style.remove()
  const picture = new Image()
  picture.src = `data:image/png;base64,${base64}`
  // The size of the picture isn't known until it is decoded, and the canvas needs it.
  await picture.decode()
  const canvas = new OffscreenCanvas(picture.width, picture.height)
  const context = canvas.getContext("2d")!
  context.drawImage(picture, 0, 0)
  return context.getImageData(0, 0, picture.width, picture.height).data
}

test.each([
  ["names and topics", "ºº1$Ann Leeºº has a #question for ºº2$Bobºº, and a #second one, as ever"],
  [
    "links and numbers",
    "See https://example.com/a-long-path?b=1 or ann@b.example or +49 151 234567",
  ],
  ["Arabic with a topic", "مرحبا #سؤال لكم جميعا ºº1$Annºº شكرا"],
  ["a Hebrew name among English", "Hello ºº1$דנה לויºº, how are you? (1) #שלום עולם"],
  ["lines in both directions", "Hello!\nשלום, מה שלומך?\n\n  indented   twice  \n"],
  ["emoji", "👩‍👩‍👧 ºº1$Annºº 🇫🇮 #fun 👍🏽 and a family once more 👨‍👩‍👧‍👦 at the end of the line"],
  ["a word that is longer than a line", `${"Donaudampfschiff".repeat(8)} #x ${"好".repeat(60)}`],
])("the coloured text lies exactly on the text of the field: %s", async (_, stored) => {
  // A narrow page makes the long cases wrap, so line breaks are compared too.
  await page.viewport(360, 300)
  render(
    <Input multiline value={showStored(stored).text} containerStyle={{ flex: 1 }} inputStyle={look}>
      <FieldText value={stored} />
    </Input>,
  )
  // Taken one after the other, since both change the styles of the same document.
  const [own, drawn] = [await takePicture(true), await takePicture(false)]
  // The data has four values per pixel, so a black pixel counts three times: red, green and blue
  // are 0, but its opacity is 255.
  const ink = own.filter((value) => value < 100).length
  // Makes sure that text was drawn at all, as two blank pictures would be equal.
  expect(ink).toBeGreaterThan(500)
  // Positions are rounded where one styled part of the text ends and the next begins.
  const differing = own.filter((value, index) => Math.abs(value - drawn[index]!) > 60).length
  // With 3000 dark values, fewer than 150 may differ clearly.
  expect(differing / ink).toBeLessThan(0.05)
})
