/*
 * Runs two clients side by side in one room and checks that both end with the same rows as the
 * stored history. Each action is made on one page and then awaited on both through the helper for
 * seeing texts, so later steps can rely on earlier messages. At the end, the rows sorted by their
 * place on the screen are compared with the texts of the stored messages. A second test records a
 * film inside the page and looks at the attachment that is stored for it.
 */
import type { Page } from "playwright-core"
import { expect, test } from "vitest"
import { choose, openRoom, recordVoice, rowsOf, write } from "./chat.ts"
import { createPerson, createRoom, openAs, type Person, type Room, readMessages } from "./people.ts"
import { pressAtRest } from "./phone.ts"
import { PIXEL } from "./pixel.ts"

const enter = async (person: Person, viewport: { width: number; height: number }, room: string) => {
  const { context, page } = await openAs(person, { viewport })
  await openRoom(page, room)
  return { context, page, field: page.getByTestId("chat_message_input") }
}

test("two people in one room end with the same history, whatever happens in between", async () => {
  const [ann, ben] = await Promise.all([createPerson("Ann Lee"), createPerson("Ben Weber")])
  const room = await createRoom(ben, "Weekend", [ann])
  await createRoom(ben, "Office", [ann])
  const [hers, his] = await Promise.all([
    enter(ann, { width: 360, height: 640 }, "Weekend"),
    enter(ben, { width: 430, height: 932 }, "Weekend"),
  ])
  const both = [hers.page, his.page]
  // Takes the last match, because a text can occur more than once and waiting on several matches
  // is an error.
  const see = async (...texts: string[]) => {
    for (const page of both) {
      for (const text of texts) await rowsOf(page).getByText(text).last().waitFor()
    }
  }

  // Each user's own two messages keep their order, but the users write at the same time, so the
  // order between them is open. That is why the end of the test compares with the stored order and
  // not with a fixed list.
  await Promise.all([
    write(hers.page, "Who is coming?").then(() => write(hers.page, "I bring cake")),
    write(his.page, "I have a boat").then(() => write(his.page, "It leaks")),
  ])
  await see("Who is coming?", "I bring cake", "I have a boat", "It leaks")

  await choose(hers.page, "It leaks", "Reply")
  // The quote must be there before the next text is written, or that text could go out as a plain
  // message.
  await hers.page.getByTestId("action_message_container").getByText("It leaks").waitFor()
  await write(hers.page, "Then I bring a bucket")
  await see("Then I bring a bucket")
  await choose(his.page, "I have a boat", "Edit")
  // Editing begins when the old text is in the input. Writing earlier could send a new message, or
  // the old text could overwrite the new one.
  await expect.poll(() => his.field.inputValue()).toBe("I have a boat")
  await write(his.page, "I have a red boat")
  await see("I have a red boat")

  await choose(hers.page, "I have a red boat", "React")
  await hers.page.getByRole("dialog").getByText("😍").click()
  await see("😍")
  await choose(hers.page, "Who is coming?", "Delete")
  // Nothing waits for the deletion here. The comparison of the whole lists at the end covers it.
  await pressAtRest(hers.page.getByRole("alertdialog").getByRole("button", { name: "Delete" }))

  // Typed key by key, so that the client gets the events of each character and can offer members
  // after the @.
  await hers.field.pressSequentially("Thanks @ben")
  await hers.page.getByTestId("members_list").getByText("Ben Weber").click()
  await hers.page.getByTestId("send_button").click()
  await see("@Ben Weber")

  await recordVoice(his.page)
  // Matches the start of any duration below ten seconds, such as 0:01, since the exact length of
  // the recording isn't fixed.
  await see("0:0")

  await hers.page.getByTestId("clip").click()
  const [picker] = await Promise.all([
    hers.page.waitForEvent("filechooser"),
    hers.page.getByText("Photo or Video").click(),
  ])
  await picker.setFiles(
    ["boat.png", "lake.png"].map((name) => ({ name, mimeType: "image/png", buffer: PIXEL })),
  )
  await hers.page.getByTestId("add_button").click()
  await write(hers.page, "Look at that lake")
  await see("Look at that lake")
  await his.page.getByRole("button", { name: "lake.png" }).waitFor()

  await write(hers.page, "Who cooks? #food")
  await hers.page.getByTestId("room_sub-title").getByText("#food").waitFor()
  await his.page.getByTestId("room_chat_topics").getByText("food").click()
  await see("Who cooks? #food")
  await choose(his.page, "Who cooks? #food", "Forward")
  const targets = his.page.getByTestId("room_forward_message_screen")
  await targets.getByText("Office").click()
  await his.page.getByTestId("send_forwarded_message_button").click()
  await his.page.getByTestId("room_title").getByText("Office").waitFor()
  // Ben's page is in the other room now and Ann's still in the first, so this finds the copy on
  // his page and the original on hers.
  await see("Who cooks? #food")

  await his.page.getByTestId("ARROW").last().click()
  await openRoom(his.page, "Weekend")
  await his.context.setOffline(true)
  await write(his.page, "I can, says the train")
  await write(hers.page, "Not me")
  await write(hers.page, "Soup?")
  // Ben comes back only after both of Ann's messages are stored. His client then has to fetch what
  // it missed as well as send what he wrote offline.
  await expect.poll(() => readHistory(ann, room)).toContain("Soup?")
  await his.context.setOffline(false)
  await see("I can, says the train", "Not me", "Soup?")
  // After the reload the messages have to come from storage or the service, not from the memory of
  // the page.
  await hers.page.reload()
  await see("I can, says the train", "Not me", "Soup?")

  const written = await readHistory(ann, room)
  for (const page of both) {
    // Ben chose a topic earlier, and a list limited to one topic could lack rows.
    await page.getByTestId("room_chat_topics").getByLabel("All Events").first().click()
    // High enough to show all messages at once.
    await page.setViewportSize({ width: 400, height: 3000 })
    // A row holds more than the message, so each text only has to be contained, but the number of
    // rows and their order must be equal.
    await expect
      .poll(() => shownBy(page))
      .toEqual(written.map((text) => expect.stringContaining(text)))
  }
  await rowsOf(his.page).filter({ hasText: "bucket" }).getByTestId("message_quote").waitFor()
})

test("a transparent video becomes an MP4, which every phone can play", async () => {
  const ann = await createPerson("Ann Lee")
  const room = await createRoom(ann, "Stickers")
  const { page } = await enter(ann, { width: 390, height: 844 }, "Stickers")
  const film = await page.evaluate(recordTransparent)
  await page.getByTestId("clip").click()
  const [picker] = await Promise.all([
    page.waitForEvent("filechooser"),
    page.getByText("Photo or Video").click(),
  ])
  // The film crossed from the page as plain numbers and becomes bytes again here.
  const file = { name: "wave.webm", mimeType: "video/webm", buffer: Buffer.from(film) }
  await picker.setFiles(file)
  await page.getByTestId("add_button").click()
  await page.getByTestId("send_button").click()
  // The newest message comes first. While there is none, the result is undefined and the poll goes
  // on.
  await expect
    .poll(async () => (await readMessages(ann, room))[0]?.content.attachments)
    .toMatchObject([{ name: "wave.mp4" }])
})

/** Runs in the page. The canvas is transparent around the square. */
const recordTransparent = async (): Promise<number[]> => {
  // The function is sent to the page as source text, so it can't use anything declared outside it,
  // and its result must be plain data.
  const canvas = Object.assign(document.createElement("canvas"), { width: 320, height: 240 })
  const context = canvas.getContext("2d")!
  const recorder = new MediaRecorder(canvas.captureStream(), { mimeType: "video/webm;codecs=vp8" })
  const recorded = new Promise<Blob>((resolve) => {
    // Without an interval passed to start, the recorder delivers the whole film in one piece after
    // stop, so the first event is enough.
    recorder.ondataavailable = ({ data }) => resolve(data)
  })
  recorder.start()
  for (let frame = 0; frame < 30; frame++) {
    context.clearRect(0, 0, 320, 240)
    // The square moves by one pixel a frame, from 0 to 29, so the canvas changes and the stream
    // gets new pictures.
    context.fillRect(frame, 50, 100, 100)
    await new Promise(requestAnimationFrame)
  }
  recorder.stop()
  return [...new Uint8Array(await (await recorded).arrayBuffer())]
}

/** The texts of the rows, from top to bottom. */
const shownBy = (page: Page): Promise<string[]> =>
  rowsOf(page).evaluateAll((rows) =>
    rows
      .map((row) => ({ text: row.textContent, top: row.getBoundingClientRect().top }))
      .sort((one, other) => one.top - other.top)
      .map(({ text }) => text),
  )

/**
 * The messages of users in the room, oldest first. Returns a text that each message's row must
 * contain.
 */
const readHistory = async (person: Person, room: Room) => {
  const messages = await readMessages(person, room)
  return messages
    .filter(({ type }) => !type.endsWith("_CREATED"))
    .map(({ content: { message } }) => message?.replace(/ºº\d+\$(.+?)ºº/g, "@$1") ?? "0:0")
    .reverse()
}
