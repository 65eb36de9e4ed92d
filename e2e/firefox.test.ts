import { expect, inject, test } from "vitest"
import { Firefox, findFirefox } from "./firefox.ts"
import { createPerson, createRoom, readMessages, say, signIn } from "./people.ts"

const path = findFirefox()

test.skipIf(!path)("a user signs in, reads, writes and reloads in Firefox", async () => {
  const [ann, ben] = await Promise.all([createPerson("Ann"), createPerson("Ben")])
  const room = await createRoom(ben, "Weekend", [ann])
  await say(ben, room, "I have a boat")

  const page = await Firefox.start(path!)
  try {
    await page.open(inject("address"))
    await signIn(page, ann)
    await page.getByText("Weekend").click()
    await page.getByText("I have a boat").waitFor()
    await say(ben, room, "It leaks")
    await page.getByText("It leaks").waitFor()
    await page.getByTestId("chat_message_input").fill("I bring a bucket")
    await page.getByTestId("send_button").click()
    const readNewest = async () => (await readMessages(ben, room))[0]?.content.message
    await expect.poll(readNewest).toBe("I bring a bucket")
    await page.reload()
    await page.getByText("I bring a bucket").waitFor()
  } finally {
    await page.close()
  }
})
