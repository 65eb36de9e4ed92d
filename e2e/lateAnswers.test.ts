/*
 * Plays one long scenario in which answers of the service are delayed or refused while the user
 * has already gone elsewhere. Direct requests prepare the data, the browser drives the screens,
 * and the room's subtitle then shows which topic is open. The steps share one page and one room,
 * so each starts where the previous one ended.
 */
import { expect, test } from "vitest"
import { choose, openRoom, rowsOf, write } from "./chat.ts"
import { control, createPerson, openAs, readMessages, request } from "./people.ts"
import { holdBack } from "./phone.ts"

test("an answer that arrives late doesn't move the user", async () => {
  const ann = await createPerson("Ann Lee")
  await control("history", { ...ann, rooms: 1, messages: 300, oldest: "The very first" })
  const { page } = await openAs(ann)
  await openRoom(page, "Room 1")

  const rooms = await request<{ id: number; name: string; topics: { id: number }[] }[]>(
    ann,
    "/rooms",
    {},
  )
  const room = rooms.find(({ name }) => name === "Room 1")!
  await request(ann, `/rooms/${room.id}/topics`, { name: "art" })
  const topicName = page.getByTestId("room_sub-title")
  const open = (name: string) => page.getByTestId("room_chat_topics").getByText(name).click()
  await write(page, "Who paints?")

  // The first comment on a message creates a topic.
  const commentOn = (text: string) =>
    rowsOf(page).filter({ hasText: text }).getByTestId("comments_button").click()
  // The hold must be in place before the click that sends the request. Its pattern ends at
  // `/topics`, so longer paths below it aren't held.
  const createTopic = await holdBack(page, /\/rooms\/\d+\/topics$/)
  await commentOn("Who paints?")
  await open("art")
  await createTopic()
  expect(await topicName.textContent()).toContain("#art")
  await open("General")
  await write(page, "Who draws?")
  await commentOn("Who draws?")
  await page.getByText("Leave a comment").waitFor()
  await page.goBack()

  await choose(page, "Who draws?", "Move")
  const move = await holdBack(page, /\/messages\/move$/)
  await page.getByTestId("send_moved_message_button").click()
  await page.goBack()
  await move()
  // The row leaves General only when the client has applied the move, so the subtitle is read
  // after that.
  await rowsOf(page).getByText("Who draws?").waitFor({ state: "detached" })
  expect(await topicName.textContent()).toContain("#General")

  // A refused request doesn't move anybody either.
  await open("General")
  await control("fault", { phone: ann.phone, request: "PUT *unfollow*", status: 403, delay: 500 })
  await page.getByRole("button", { name: "Unfollow topic" }).click()
  await page.getByRole("alertdialog").getByRole("button").click()
  expect(await topicName.textContent()).toContain("#General")

  // The highlight of the pinned message ends while another screen is open.
  const [topic] = room.topics
  // The history is newest first, so the last entry is the oldest one returned.
  const first = (await readMessages(ann, room)).at(-1)!
  await request(ann, `/rooms/${room.id}/topics/${topic!.id}/pin/${first.uuid}`, {})
  const oldest = rowsOf(page).getByText("The very first")
  await page.getByTestId("pinned_message").click()
  await oldest.waitFor()
  await page.getByTestId("room_title").click()
  await page.waitForTimeout(2500)
  await page.goBack()
  // The first tap comes after the highlight has ended, the second soon after the first. Waiting
  // until the row is detached proves that the tap brought it back.
  for (const _ of ["after the highlight", "during the highlight"]) {
    await page.getByTestId("scroll_to_newest").click()
    await oldest.waitFor({ state: "detached" })
    await page.getByTestId("pinned_message").click()
    await oldest.waitFor()
  }
})
