/*
 * Sends pictures to the client from outside while it is offline and signed out, and checks that
 * they wait for the user and reach both chosen rooms. The client is opened once with a network, so
 * that its service worker can take the share later. The shared items then have to outlast the
 * sign-in and a reload before they are sent.
 */
import type { BrowserContext, Page } from "playwright-core"
import { expect, inject, test } from "vitest"
import { createPerson, createRoom, type Person, type Room, readMessages, signIn } from "./people.ts"
import { settleHistory, takePhone } from "./phone.ts"
import { PIXEL } from "./pixel.ts"

test("pictures shared offline with the signed-out client reach two rooms after the sign-in", async () => {
  const ann = await createPerson("Ann Lee")
  const rooms = [await createRoom(ann, "Family"), await createRoom(ann, "Friends")]
  const { context, page: first } = await takePhone()
  await first.goto("/")
  // Without an active worker the form sent offline would only lead to the browser's error page.
  await first.evaluate(() => navigator.serviceWorker.ready)
  await context.setOffline(true)
  const page = await shareFromOutside(context, { text: "Our boat", pictures: [PIXEL, PIXEL] })
  await first.close()
  await page.getByTestId("sign_up_button").waitFor()
  await context.setOffline(false)
  await signIn(page, ann)

  const targets = page.getByTestId("room_forward_message_screen")
  await targets.getByText("2 media files").waitFor()
  await settleHistory(page)
  // Sharing isn't repeated after the reload, so the two files must have been kept outside the
  // page's memory.
  await page.reload()
  await targets.getByText("2 media files").waitFor()
  await targets.getByText("Family", { exact: true }).click()
  await targets.getByText("Friends", { exact: true }).click()
  await page.getByTestId("send_forwarded_message_button").click()
  await page.getByTestId("room_title").waitFor()
  for (const room of rooms) {
    // Exactly one message with both names is expected. A picture sent twice or in a message of its
    // own would fail.
    await expect
      .poll(() => readPictures(ann, room))
      .toEqual([{ text: "Our boat", names: ["photo.png", "photo.png"] }])
  }
})

/** Does what the system does when the user chooses the client in another application's share sheet. */
const shareFromOutside = async (
  context: BrowserContext,
  { text, pictures }: { text: string; pictures: readonly Buffer[] },
): Promise<Page> => {
  const page = await context.newPage()
  // This page has no address of its own, so the form needs the full one. The word share is
  // appended directly, so the address must end in a slash.
  await page.setContent(
    `<form action="${inject("address")}share" method="post" enctype="multipart/form-data">
      <input name="text"><input name="files" type="file" multiple><button>Share</button>
    </form>`,
  )
  await page.locator("[name=text]").fill(text)
  await page
    .locator("[name=files]")
    .setInputFiles(pictures.map((buffer) => ({ name: "photo.png", mimeType: "image/png", buffer })))
  await page.locator("button").click()
  return page
}

const readPictures = async (person: Person, room: Room) => {
  const messages = await readMessages(person, room)
  return messages
    .filter(({ type }) => type === "ATTACHMENT")
    .map(({ content: { message, attachments } }) => ({
      text: message,
      names: attachments?.map(({ name }) => name),
    }))
}
