/*
 * Takes a user from signing in to muting a room without a single click or tap. `reach` walks to an
 * element with Tab or Shift+Tab, and `press` adds Enter, so a control that can't get the focus
 * fails the test. Between the steps it checks where the focus lands after a screen or dialog opens
 * or closes, because the next key starts from there.
 */
import type { Locator } from "playwright-core"
import { expect, test } from "vitest"
import { control, createPerson, createRoom, say } from "./people.ts"
import { takePhone } from "./phone.ts"

/** Presses the key until the element has the focus. */
const reach = async (target: Locator, key = "Tab") => {
  await target.waitFor()
  // The limit turns a control that can't be reached, or a trap for the focus, into an error
  // instead of an endless loop. The focus is checked before each key, so an element that already
  // has it needs none.
  for (let presses = 0; presses < 80; presses++) {
    if (await target.evaluate((element) => element === document.activeElement)) return
    await target.page().keyboard.press(key)
  }
  throw new Error(`${key} doesn't reach ${target}`)
}

test("a user signs in, writes, reacts and mutes a room with the keyboard alone", async () => {
  const [ann, ben] = await Promise.all([createPerson("Ann Lee"), createPerson("Ben Weber")])
  const room = await createRoom(ben, "Weekend", [ann])
  await say(ben, room, "Who has a boat?")

  const { page } = await takePhone({ hasTouch: false, isMobile: false })
  const part = (testId: string) => page.getByTestId(testId)
  const press = async (target: Locator, key?: string) => {
    await reach(target, key)
    await page.keyboard.press("Enter")
  }
  // Polls, because the focus may move only after the screen has been drawn.
  const hasFocus = (target: Locator) =>
    expect.poll(() => target.evaluate((element) => element === document.activeElement)).toBe(true)
  await page.goto("/")
  await press(part("sign_up_button"))
  await reach(part("phone_container_input"))
  await page.keyboard.type(ann.phone)
  await press(part("go_button"))
  const code = part("code_input")
  await hasFocus(code)
  const sent = (await control<{ code: string }>("code", ann)).code
  // Always a wrong code: "1111", unless that is the one that was sent, and then "2222".
  await page.keyboard.type(sent === "1111" ? "2222" : "1111")
  await part("error_message").waitFor()
  // The field must keep the focus after the error, since the right code is typed without moving
  // there again.
  await hasFocus(code)
  await page.keyboard.type(sent)
  await press(part("next_button"))

  const row = part("list_item").filter({ hasText: "Weekend" })
  await press(row)
  await page.locator("main:focus").waitFor()
  const field = part("chat_message_input")
  await reach(field)
  await page.keyboard.type("@Be")
  // The suggestions come before the field in the order of the focus, hence the way back.
  await press(part("members_list").getByRole("button", { name: "Ben Weber" }), "Shift+Tab")
  await hasFocus(field)
  await page.keyboard.type("I have one")
  await page.keyboard.press("Enter")
  const chat = part("messages_list")
  await chat.getByText("I have one").waitFor()
  await chat.getByRole("img", { name: "Delivered" }).waitFor()
  await say(ben, room, "See you at the lake")
  await expect.poll(() => part("new_messages").textContent()).toBe("Ben Weber: See you at the lake")

  const question = chat.getByRole("article", { name: /^Ben Weber, .+: Who has a boat\?/ })
  await press(question, "Shift+Tab")
  await press(page.getByRole("dialog").getByRole("button", { name: "React", exact: true }))
  const picker = page.getByRole("dialog", { name: "React" })
  await reach(picker.getByRole("button", { name: "😀", exact: true }))
  // The arrow moves on from 😀 within the picker, so Enter chooses the emoji that has the focus
  // then.
  await page.keyboard.press("ArrowRight")
  await page.keyboard.press("Enter")
  await question.getByRole("button", { name: "1", pressed: true }).waitFor()
  // Both dialogs are closed now, and the focus must be back on the message from which they were
  // opened.
  await hasFocus(question)

  await press(part("room_chat_screen").getByRole("button", { name: "More actions" }), "Shift+Tab")
  await press(page.getByRole("dialog").getByRole("button", { name: "Mute group" }))
  await press(page.getByRole("button", { name: "Go back" }), "Shift+Tab")
  // Leaving the room must return the focus to the row that opened it, not to the top of the list.
  await hasFocus(row)
  await row.getByRole("img", { name: "Muted" }).waitFor()
})
