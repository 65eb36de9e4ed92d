/*
 * Plays the whole life of a channel on three phones at once. Ann creates it and adds topics, Ben
 * joins by the shared address, and Cleo by an invitation. Ann's actions must then show on the open
 * screens of the others without a reload, and Ben's leaving on hers. The steps can't be reordered:
 * each phone stays on the screen where its last step ended, and the next step starts there.
 */
import type { Page } from "playwright-core"
import { expect, test } from "vitest"
import { createPerson, openAs } from "./people.ts"
import { pressAtRest, pressLong } from "./phone.ts"
import { PIXEL } from "./pixel.ts"

const NAME = "Boats & Lakes"

test("a channel from its creation to its end, with an admin who leaves and a member who is banned", async () => {
  const people = await Promise.all(["Ann Lee", "Ben Weber", "Cleo Roy"].map(createPerson))
  // The arrow function passes the person alone. Given directly to `map`, `openAs` would get the
  // index as its options.
  const phones = await Promise.all(people.map((person) => openAs(person)))
  const [ann, ben, cleo] = phones.map(({ page }) => page) as [Page, Page, Page]

  await createChannel(ann)
  await addTopic(ann, "Boats")
  await addTopic(ann, "Lakes")

  await openMenu(ann, "Channel info")
  await press(ann, "Share")
  const invitation = (await ann.getByRole("alertdialog").textContent()) ?? ""
  await press(ann, "OK")
  // Keeps only the path, such as `/room/57`, so that Ben opens the room on the server under test,
  // whatever host the invitation names.
  const [, path = ""] = /https:\/\/[^/]+(\/room\/\d+)/.exec(invitation) ?? []
  await ben.goto(path)
  await ben.getByTestId("room_title").getByText(NAME).waitFor()
  await ben.getByTestId("room_chat_topics").getByText("Boats").waitFor()
  await press(ben, "Join")

  await press(ann, "Add")
  await ann.getByRole("searchbox").fill(people[2]!.phone)
  await ann.getByTestId("Cleo Roy").click()
  await confirm(ann, "Continue")
  const invited = cleo.getByText("Ann Lee invites you to the channel").locator("..")
  await invited.getByRole("button", { name: "Peek" }).click()
  await press(cleo, "Join")

  await ann.getByText("Members", { exact: true }).click()
  const composer = ben.getByTestId("chat_message_input")
  // As a plain member of a channel, Ben can't write. The input has to appear in his open chat once
  // Ann makes him an admin.
  expect(await composer.isVisible()).toBe(false)
  await manage(ann, "Ben Weber", "Make Admin")
  await composer.waitFor()
  await press(cleo, "Community tips")
  // Cleo has the payment sheet open when she is banned, so the notice has to reach her even there.
  await cleo.getByTestId("payment_sheet").waitFor()
  await manage(ann, "Cleo Roy", "Ban")
  await cleo.getByRole("alertdialog").getByText(NAME).waitFor()
  await press(cleo, "OK")
  await expectGone(cleo)

  await openMenu(ben, "Channel info")
  await press(ben, "Leave channel")
  await confirm(ben, "Yes")
  await expectGone(ben)
  // Ann's list of members has been open all along, so Ben's row must vanish by itself.
  await ann.getByTestId("Ben Weber").waitFor({ state: "detached" })

  await ann.goBack()
  await press(ann, "Close channel")
  await confirm(ann, "Yes")
  await expectGone(ann)
})

/**
 * Playwright refuses to click when several elements match, hence `first`.
 */
const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true }).first()
const press = (page: Page, name: string) => button(page, name).click()
/** For buttons that publish or delete, and the last ones of forms. */
const confirm = (page: Page, name: string) => pressAtRest(button(page, name))

const createChannel = async (page: Page) => {
  await press(page, "Create")
  await confirm(page, "Continue")
  const picture = page.getByTestId("avatar").last()
  // The wait for the file chooser has to begin before the click, or the event could be missed.
  const [picker] = await Promise.all([page.waitForEvent("filechooser"), picture.click()])
  await picker.setFiles({ name: "boat.png", mimeType: "image/png", buffer: PIXEL })
  await press(page, "Save")
  await page.getByTestId("room_name_input").fill(NAME)
  await press(page, "Choose a category for your group")
  await page.getByRole("checkbox", { name: "Travels" }).click()
  // The label counts the chosen categories, so this also checks that exactly one is selected.
  await confirm(page, "Save 1 subcategory")
  await page.getByText("Entertainment: Travels").waitFor()
  await confirm(page, "Continue")
  await confirm(page, "Create")
  await page.getByTestId("room_title").getByText(NAME).waitFor()
}

/** Chooses an entry of the menu in the chat. */
const openMenu = async (page: Page, entry: string) => {
  await page.getByTestId("menu_popup_button").click()
  await page.getByTestId("menu_popup").getByText(entry).click()
}

const addTopic = async (page: Page, name: string) => {
  await openMenu(page, "Topic list")
  await page.getByTestId("add_new_topic").click()
  await page.getByTestId("topic_name").fill(name)
  await confirm(page, "Next")
  // The new topic must be open before the caller goes on, because the next step may use the menu
  // of this chat.
  await page.getByTestId("room_sub-title").getByText(`#${name}`).waitFor()
}

/** Chooses an action in the card of a member, which a long press opens. */
const manage = async (page: Page, member: string, action: string) => {
  await pressLong(page.getByTestId("room_members").getByTestId(member))
  await press(page, action)
}

/** Waits for the list of rooms, which must no longer contain the channel. */
const expectGone = async (page: Page) => {
  // The heading comes first: on a page that is still changing, a count of 0 would prove nothing.
  await page.getByRole("heading", { name: "My groups" }).waitFor()
  await expect.poll(() => page.getByText(NAME).count()).toBe(0)
}
