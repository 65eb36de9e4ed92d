/*
 * Drives a real browser client as Ann while the service changes underneath her, first over a slow
 * connection and then over none. The first half sends a file and a voice message and switches
 * topics while requests are pending. The second half leaves a message unsent in a topic that Ben
 * deletes, then opens a new page in the same browser context, which shares the stored data. At the
 * end the service's own records decide whether each message arrived once and in the right topic.
 */
import type { Page } from "playwright-core"
import { expect, test } from "vitest"
import { openRoom, recordVoice, write } from "./chat.ts"
import { createPerson, createRoom, openAs, read, readMessages, request } from "./people.ts"
import { holdBack } from "./phone.ts"

const openTopic = async (page: Page, name: string) => {
  await page.getByTestId("room_chat_topics").getByText(name, { exact: true }).click()
  // Waits for the sub-title, so that whatever a test types next belongs to the new topic and not
  // to the one being left.
  await page.getByTestId("room_sub-title").getByText(`#${name}`).waitFor()
}

test("what was sent over a bad connection arrives once, where it was sent, or says why not", async () => {
  const [ann, ben] = await Promise.all([createPerson("Ann Lee"), createPerson("Ben Weber")])
  const room = await createRoom(ben, "Weekend", [ann])
  const topics = `/rooms/${room.id}/topics`
  const [art, food] = await Promise.all(
    ["art", "food"].map((name) => request<{ id: number }>(ben, topics, { name })),
  )
  const { context, page } = await openAs(ann)
  await openRoom(page, "Weekend")
  await openTopic(page, "General")

  // A large file takes some seconds. The chat must not follow it while Ann writes something else.
  const network = await context.newCDPSession(page)
  // Throughput is in bytes per second: 150,000 bytes at 50,000 take about three seconds, long
  // enough for the steps below to overlap the upload.
  await network.send("Network.emulateNetworkConditions", {
    offline: false,
    latency: 300,
    downloadThroughput: 100_000,
    uploadThroughput: 50_000,
  })
  await page.getByTestId("clip").click()
  // The wait starts together with the click. Started afterwards, it could miss the event.
  const [picker] = await Promise.all([
    page.waitForEvent("filechooser"),
    page.getByText("Files", { exact: true }).click(),
  ])
  const buffer = Buffer.alloc(150_000, 1)
  await picker.setFiles({ name: "plan.bin", mimeType: "application/octet-stream", buffer })
  await page.getByTestId("dropdown_media_attachments").waitFor()
  // Set up before the message is written, because its #news makes the client create a topic. The
  // pattern ends at `topics`, so it matches /rooms/12/topics but not /rooms/12/topics/5.
  const createTopic = await holdBack(page, /\/rooms\/\d+\/topics$/)
  await write(page, "Here is the plan #news")
  const field = page.getByTestId("chat_message_input")
  await field.fill("Half a thought")
  await createTopic()
  await page.getByTestId("room_chat_topics").getByText("news", { exact: true }).waitFor()
  await openTopic(page, "art")
  // The text goes along.
  expect(await field.inputValue()).toBe("Half a thought")
  await field.clear()
  await recordVoice(page)

  // Without a network, Ann writes in a topic that Ben deletes, and closes the client.
  await openTopic(page, "food")
  await context.setOffline(true)
  await write(page, "Who cooks?")
  await page.getByTestId("messages_list").getByText("Who cooks?").waitFor()
  await field.fill("Half a thought")
  await request(ben, `${topics}/${food!.id}`, {}, "DELETE")
  // The text is stored after half a second.
  await page.waitForTimeout(1000)
  // Closed before the network returns, so this page can't send the message. The next page has to
  // find it in storage.
  await page.close()
  await context.setOffline(false)

  const next = await context.newPage()
  await next.goto("/")
  await openRoom(next, "Weekend")
  const unsent = next.getByTestId("message_not_sent")
  await next.getByTestId("room_chat_topics").getByLabel("All Events").first().click()
  await expect.poll(() => unsent.textContent()).toContain("was deleted")
  const restored = next.getByTestId("chat_message_input")
  await expect.poll(() => restored.inputValue()).toBe("Half a thought")

  // Sorting compares the pairs as text, so ATTACHMENT comes before VOICE whichever arrived first.
  // A duplicate, or the text for the deleted topic, would make the list longer and fail the
  // comparison.
  const readSent = async () => {
    const messages = await readMessages(ann, room)
    return messages
      .filter(({ creatorId, type }) => creatorId === ann.id && !type.endsWith("_CREATED"))
      .map(({ type, topicId }) => [type, topicId])
      .sort()
  }
  const all = await read<{ id: number; name: string }[]>(ann, `/v1${topics}`)
  const news = all.filter(({ name }) => name === "news")
  expect(news).toHaveLength(1)
  await expect.poll(readSent).toEqual([
    ["ATTACHMENT", news[0]!.id],
    ["VOICE", art!.id],
  ])
})
