/*
 * Takes three accounts on one phone from being added to being logged out. All steps act on the
 * same page, and each relies on the accounts and the network state that the former ones left. The
 * middle part logs out an account that still has an unsent message, which needs the phone to be
 * offline from before the message is written until the logout is confirmed.
 */
import type { Page } from "playwright-core"
import { expect, test } from "vitest"
import { addAccount, createPerson, createRoom, openAs, openSwitcher, say } from "./people.ts"
import { pressAtRest, settleHistory } from "./phone.ts"

const button = (page: Page, name: string | RegExp) =>
  page.getByRole("button", { name, exact: true })

/**
 * Returns without waiting for an outcome, because that depends on the account: a question about
 * unsent messages, or the next screen.
 */
const beginLogOut = async (page: Page, account: string) => {
  await pressAtRest(page.getByRole("tab", { name: "Settings" }))
  await page.getByTestId("log_out_button").tap()
  const sheet = page.getByRole("dialog", { name: "Log out" })
  await sheet.getByText(account).tap()
  await sheet.getByRole("button", { name: "Log out" }).tap()
}

test("several accounts on one phone", async () => {
  const [ann, ben, cat] = await Promise.all([
    createPerson("Ann"),
    createPerson("Ben"),
    createPerson("Cat"),
  ])
  const { context, page } = await openAs(ben)
  await addAccount(page, cat)
  await addAccount(page, ann)

  // Ben opens his account again.
  const account = page.getByRole("radio", { name: "Ben" })
  await say(cat, await createRoom(cat, "Weekend", [ben]), "Who is coming?")
  await openSwitcher(page)
  await account.tap()
  await page.getByText("Who is coming?").tap()

  // What Ben can't send now is not lost without a question.
  await context.setOffline(true)
  await page.getByTestId("chat_message_input").fill("I am")
  await page.getByTestId("send_button").tap()
  await page.goBack()
  await beginLogOut(page, "Ben")
  const question = page.getByRole("alertdialog", { name: "Unsent messages" })
  await question.getByRole("button", { name: "Cancel" }).tap()
  // The question can come a second time only if "Cancel" has kept both the account and its
  // message.
  await beginLogOut(page, "Ben")
  await pressAtRest(question.getByRole("button", { name: "Log out" }))

  // The next account opens as soon as there is a network.
  await page.getByText("Waiting for network").waitFor()
  await context.setOffline(false)
  await openSwitcher(page)
  await expect.poll(() => page.getByRole("radio").allInnerTexts()).toHaveLength(2)
  expect(await account.count()).toBe(0)
  await button(page, "Close").tap()

  await beginLogOut(page, "All accounts")
  await page.getByTestId("sign_up_button").waitFor()
  await settleHistory(page)
  // After a reload, the client has only what it stored, so this shows that the logout lasts.
  await page.reload()
  await page.getByTestId("sign_up_button").waitFor()
})
