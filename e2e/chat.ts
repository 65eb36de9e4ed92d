import type { Locator, Page } from "playwright-core"
import { expect } from "vitest"
import { pressAtRest, pressLong } from "./phone.ts"

/** Opens a room from the list of rooms. */
export const openRoom = (page: Page, name: string): Promise<void> =>
  page
    .getByTestId("list_item")
    .filter({ has: page.getByText(name, { exact: true }) })
    .click()

/** Writes in the open chat, and sends it. */
export const write = async (page: Page, text: string): Promise<void> => {
  await page.getByTestId("chat_message_input").fill(text)
  await page.getByTestId("send_button").click()
}

/** Records a voice message of a second, and sends it. */
export const recordVoice = async (page: Page): Promise<void> => {
  const microphone = await page.getByTestId("microphone_button").boundingBox()
  await page.mouse.move(microphone!.x + 15, microphone!.y + 15)
  await page.mouse.down()
  await page.getByText(/^00:0[1-9],/).waitFor()
  await page.mouse.up()
}

export const rowsOf = (page: Page): Locator =>
  page.getByTestId("messages_list").getByTestId("message_container")

/** Opens the menu of a message by a long press, and chooses an action. */
export const choose = async (page: Page, message: string, action: string): Promise<void> => {
  const text = rowsOf(page).filter({ hasText: message }).last().getByText(message)
  await standStill(text)
  await pressLong(text)
  await pressAtRest(page.getByTestId("menu_popup").getByRole("button", { name: action }))
}

/** Waits until the list has scrolled to the newest message: scrolling ends a long press. */
const standStill = async (text: Locator) => {
  let before: string | undefined
  await expect
    .poll(
      async () => {
        const last = before
        before = JSON.stringify(await text.boundingBox())
        return before === last
      },
      { interval: 500 },
    )
    .toBe(true)
}
