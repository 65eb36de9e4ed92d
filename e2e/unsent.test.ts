import type { Page } from "playwright-core"
import { expect, test } from "vitest"
import { createPerson, read, request, signIn } from "./people.ts"
import { takePhone } from "./phone.ts"

const openRoom = async (page: Page) => {
  await page.getByTestId("list_item").filter({ hasText: "Weekend" }).click()
  await page.getByTestId("chat_message_input").waitFor()
}

const openTopic = async (page: Page, name: string) => {
  await page.getByTestId("room_chat_topics").getByText(name, { exact: true }).click()
  await page.getByTestId("room_sub-title").getByText(`#${name}`).waitFor()
}

const write = async (page: Page, text: string) => {
  await page.getByTestId("chat_message_input").fill(text)
  await page.getByTestId("send_button").click()
}

const record = async (page: Page) => {
  const microphone = await page.getByTestId("microphone_button").boundingBox()
  await page.mouse.move(microphone!.x + 15, microphone!.y + 15)
  await page.mouse.down()
  await page.getByText("Slide to cancel").waitFor()
  await page.waitForTimeout(1000)
  await page.mouse.up()
}

test("what was sent over a bad connection arrives once, where it was sent, or says why not", async () => {
  const [ann, ben] = await Promise.all([createPerson("Ann Lee"), createPerson("Ben Weber")])
  const room = await request<{ id: number }>(ben, "/rooms/group", {
    name: "Weekend",
    contacts: [String(ann.id)],
  })
  const topics = `/rooms/${room.id}/topics`
  const [art, food] = await Promise.all(
    ["art", "food"].map((name) => request<{ id: number }>(ben, topics, { name })),
  )
  const { context, page } = await takePhone()
  await page.goto("/")
  await signIn(page, ann)
  await openRoom(page)
  await openTopic(page, "General")

  // A large file takes some seconds. The chat must not follow it while Ann writes something else.
  const network = await context.newCDPSession(page)
  await network.send("Network.emulateNetworkConditions", {
    offline: false,
    latency: 300,
    downloadThroughput: 100_000,
    uploadThroughput: 50_000,
  })
  await page.getByTestId("clip").click()
  const [picker] = await Promise.all([
    page.waitForEvent("filechooser"),
    page.getByText("Files", { exact: true }).click(),
  ])
  const buffer = Buffer.alloc(150_000, 1)
  await picker.setFiles({ name: "plan.bin", mimeType: "application/octet-stream", buffer })
  await page.getByTestId("dropdown_media_attachments").waitFor()
  await write(page, "Here is the plan #news")
  await page.getByTestId("chat_message_input").fill("Half a thought")
  await page.getByTestId("room_chat_topics").getByText("news", { exact: true }).waitFor()
  await openTopic(page, "art")
  expect(await page.getByTestId("chat_message_input").inputValue()).toBe("")
  await record(page)

  // Without a network, Ann writes in a topic that Ben deletes, and closes the client.
  await openTopic(page, "food")
  await context.setOffline(true)
  await write(page, "Who cooks?")
  await page.getByTestId("messages_list").getByText("Who cooks?").waitFor()
  await request(ben, `${topics}/${food!.id}`, {}, "DELETE")
  await page.close()
  await context.setOffline(false)

  const next = await context.newPage()
  await next.goto("/")
  await openRoom(next)
  const unsent = next.getByTestId("message_not_sent")
  await next.getByTestId("room_chat_topics").getByLabel("All Events").first().click()
  await expect.poll(() => unsent.textContent(), { timeout: 20_000 }).toContain("was deleted")
  await openTopic(next, "General")
  expect(await next.getByTestId("chat_message_input").inputValue()).toBe("Half a thought")

  const path = `/v2/rooms/${room.id}/messages/history`
  const readSent = async () => {
    const { content } = await read<{ content: Sent[] }>(ann, path)
    return content
      .filter(({ creatorId, type }) => creatorId === ann.id && !type.endsWith("_CREATED"))
      .map(({ type, topicId }) => [type, topicId])
      .sort()
  }
  const all = await read<{ id: number; name: string }[]>(ann, `/v1${topics}`)
  const news = all.filter(({ name }) => name === "news")
  expect(news).toHaveLength(1)
  await expect.poll(readSent, { timeout: 20_000 }).toEqual([
    ["ATTACHMENT", news[0]!.id],
    ["VOICE", art!.id],
  ])
  await context.close()
})

type Sent = { type: string; topicId: number; creatorId: number }
