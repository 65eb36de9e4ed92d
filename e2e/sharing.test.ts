import type { BrowserContext, Page } from "playwright-core"
import { expect, inject, test } from "vitest"
import { createPerson, type Person, read, request, signIn } from "./people.ts"
import { takePhone } from "./phone.ts"
import { PIXEL } from "./pixel.ts"

test("pictures shared offline with the signed-out client reach two rooms after the sign-in", async () => {
  const ann = await createPerson("Ann Lee")
  const addRoom = (name: string) =>
    request<{ id: number }>(ann, "/rooms/group", { name, contacts: [] })
  const rooms = [await addRoom("Family"), await addRoom("Friends")]
  const { context, page: first } = await takePhone()
  await first.goto("/")
  await first.evaluate(() => navigator.serviceWorker.ready)
  await context.setOffline(true)
  const page = await shareFromOutside(context, { text: "Our boat", pictures: [PIXEL, PIXEL] })
  await first.close()
  await page.getByTestId("sign_up_button").waitFor()
  await context.setOffline(false)
  await signIn(page, ann)

  const targets = page.getByTestId("room_forward_message_screen")
  await targets.getByText("2 media files").waitFor()
  await page.reload()
  await targets.getByText("2 media files").waitFor()
  await targets.getByText("Family", { exact: true }).click()
  await targets.getByText("Friends", { exact: true }).click()
  await page.getByTestId("send_forwarded_message_button").click()
  await page.getByTestId("room_title").waitFor()
  for (const { id } of rooms) {
    await expect
      .poll(() => readPictures(ann, id), { timeout: 20_000 })
      .toEqual([{ text: "Our boat", names: ["photo.png", "photo.png"] }])
  }
  await context.close()
})

/** Does what the system does when the user chooses the client in another application's share sheet. */
const shareFromOutside = async (
  context: BrowserContext,
  { text, pictures }: { text: string; pictures: readonly Buffer[] },
): Promise<Page> => {
  const page = await context.newPage()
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

const readPictures = async (person: Person, roomId: number) => {
  const path = `/v2/rooms/${roomId}/messages/history`
  const { content } = await read<{ content: Sent[] }>(person, path)
  return content
    .filter(({ type }) => type === "ATTACHMENT")
    .map(({ content: { message, attachments } }) => ({
      text: message,
      names: attachments?.map(({ name }) => name),
    }))
}

type Sent = { type: string; content: { message?: string; attachments?: { name: string }[] } }
