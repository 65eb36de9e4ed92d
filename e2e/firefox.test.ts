import { expect, inject, test } from "vitest"
import { Firefox, findFirefox } from "./firefox.ts"
import { createPerson, read, request, signIn } from "./people.ts"

const path = findFirefox()

test.skipIf(!path)("a user signs in, reads, writes and reloads in Firefox", async () => {
  const [ann, ben] = await Promise.all([createPerson("Ann"), createPerson("Ben")])
  const group = { name: "Weekend", contacts: [String(ann.id)] }
  const { id, topics } = await request<{ id: number; topics: [{ id: number }] }>(
    ben,
    "/rooms/group",
    group,
  )
  const say = (message: string) => {
    const text = { type: "TEXT", topicId: topics[0].id, content: { message } }
    return request(ben, `/rooms/${id}/messages`, text)
  }
  await say("I have a boat")

  const page = await Firefox.start(path!)
  try {
    await page.open(inject("address"))
    await signIn(page, ann)
    await page.getByText("Weekend").click()
    await page.getByText("I have a boat").waitFor()
    await say("It leaks")
    await page.getByText("It leaks").waitFor()
    await page.getByTestId("chat_message_input").fill("I bring a bucket")
    await page.getByTestId("send_button").click()
    const history = `/v2/rooms/${id}/messages/history`
    await expect.poll(async () => JSON.stringify(await read(ben, history))).toContain("a bucket")
    await page.reload()
    await page.getByText("I bring a bucket").waitFor()
  } finally {
    await page.close()
  }
})
