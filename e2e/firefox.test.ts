/*
 * Runs two journeys in a real Firefox: a chat that must survive a reload, and a tip whose payment
 * passes through the pages of a bank. Ben acts through the API while Ann uses the browser, so
 * messages travel in both directions. Both tests are skipped where there is no Firefox.
 */
import { setTimeout as sleep } from "node:timers/promises"
import { expect, inject, test } from "vitest"
import { Firefox, findFirefox } from "./firefox.ts"
import {
  createCard,
  createPerson,
  createRoom,
  readMessages,
  request,
  say,
  signIn,
} from "./people.ts"

/**
 * Searched while the file loads, because `skipIf` needs the answer when the tests are declared.
 */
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
    // Asks as Ben, so the message must have reached the server and not just Ann's own screen.
    const readNewest = async () => (await readMessages(ben, room))[0]?.content.message
    await expect.poll(readNewest).toBe("I bring a bucket")
    await page.reload()
    await page.getByText("I bring a bucket").waitFor()
  } finally {
    await page.close()
  }
})

test.skipIf(!path)("going back works after the pages of a bank in Firefox", async () => {
  const [ann, ben] = await Promise.all([createPerson("Ann"), createPerson("Ben")])
  const room = await createRoom(ben, "Lakes", [ann], "channel")
  await request(ben, `/rooms/${room.id}`, { paidLikesOn: true }, "PATCH")
  await say(ben, room, "Sunrise")
  // The card is attached before the browser starts, so the tip can offer it by its last digits,
  // "*0044".
  const paymentMethodId = await createCard("4000 0000 0000 0044")
  await request(ann, "/v2/payments/stripe/payment-method/attach", { paymentMethodId })

  const page = await Firefox.start(path!)
  try {
    await page.open(inject("address"))
    await signIn(page, ann)
    await page.getByText("Lakes").click()
    await page.getByText("Tip").click()
    await page.getByText("*0044").waitFor()
    // The button pays only after it has been in the same place for a while.
    await sleep(1500)
    await page.getByText("*0044").click()
    // Each click brings up the next page in the frame: two that ask to wait for, then one to
    // confirm.
    for (const answer of ["wait", "wait", "confirm"]) {
      // Until the next page of the bank is there.
      await sleep(1500)
      await page.run(`document.querySelector("[value=${answer}]").click()`, true)
    }
    await page.getByText("Your tip was successfully sent").waitFor()
    await sleep(1500)
    // A single step back must lead to the list of groups, although the bank has shown several
    // pages in between.
    await page.run("history.back()")
    await page.getByText("My groups").waitFor()
  } finally {
    await page.close()
  }
})
