/*
 * Turns the link of a new room into a short film with its QR code, stores it at the path for the
 * camera and presses the scan button. The film is written before the page opens, so the scanner
 * finds the right code.
 */
import { writeFileSync } from "node:fs"
import { encodeQR } from "qr"
import { test } from "vitest"
import { createPerson, createRoom, openAs, read } from "./people.ts"
import { cameraFilm } from "./phone.ts"

test("scanning the QR code of a room opens the room", async () => {
  const ann = await createPerson("Ann Lee")
  const { id } = await createRoom(ann, "Band")
  const { chatLink } = await read<{ chatLink: string }>(ann, `/v1/public/links/room?roomId=${id}`)
  writeFileSync(cameraFilm, filmCode(chatLink))
  const { page } = await openAs(ann)
  await page.getByRole("button", { name: "Scan QR Code" }).click()
  await page.getByTestId("room_title").getByText("Band").waitFor()
})

/** A film of 1280 by 720 pixels that shows a QR code on a grey ground. */
const filmCode = (text: string): Buffer => {
  const [width, height] = [1280, 720]
  const rows = encodeQR(text, "raw", { ecc: "quartile" })
  const brightness = Buffer.alloc(width * height, 120)
  // Each dot of the code is 12 pixels wide. From top 100, at most 51 rows fit into the height: 100
  // + 51 * 12 = 712.
  const [dot, left, top] = [12, 400, 100]
  for (const [y, row] of rows.entries()) {
    for (const [x, isDark] of row.entries()) {
      for (let line = 0; line < dot; line++) {
        // For x = 2, y = 1 and line = 3 this is (100 + 12 + 3) * 1280 + 400 + 24 = 147624.
        const start = (top + y * dot + line) * width + left + x * dot
        brightness.fill(isDark ? 20 : 230, start, start + dot)
      }
    }
  }
  // Both colour planes together have half as many bytes as there are pixels, and 128 means no
  // colour.
  const colour = Buffer.alloc((width * height) / 2, 128)
  const frame = Buffer.concat([Buffer.from("FRAME\n"), brightness, colour])
  const header = Buffer.from(`YUV4MPEG2 W${width} H${height} F30:1 Ip A1:1 C420jpeg\n`)
  return Buffer.concat([header, frame, frame])
}
