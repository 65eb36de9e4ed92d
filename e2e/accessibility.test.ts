/*
 * Walks through the client's main screens in a real page and runs axe on one after the other. Each
 * stop goes through `examine`, which waits for an element, injects axe, runs `findFaults` in the
 * page and files the result under the screen's name in `faults`. The stops form one journey: the
 * room has to exist before Ann signs in, and many steps start from the screen that the step before
 * left open. Faults are only collected on the way and compared at the end, so a fault on one
 * screen doesn't hide those of later ones.
 */
import { source as axe } from "axe-core"
import type { Locator } from "playwright-core"
import { expect, test } from "vitest"
import { createPerson, createRoom, request, signIn } from "./people.ts"
import { pressAtRest, takePhone } from "./phone.ts"

test("the main screens have no faults that exclude people", async () => {
  const { page } = await takePhone()
  const part = (testId: string) => page.getByTestId(testId)
  const button = (name: string) => page.getByRole("button", { name, exact: true })
  const faults: Record<string, string[]> = {}
  /** Examines the screen as soon as it shows the element. */
  const examine = async (name: string, shown: Locator) => {
    await shown.first().waitFor()
    // Screens and sheets are still moving in.
    await page.waitForTimeout(500)
    // The source is evaluated anew for each screen, because `page.goto` discards the globals of
    // the page, axe among them.
    await page.evaluate(axe)
    const found = await page.evaluate(findFaults)
    if (found.length) faults[name] = found
  }
  await page.goto("/")
  await examine("greeting", part("sign_up_button"))
  const ann = await createPerson("Ann")
  const { id, topics } = await createRoom(ann, "Pots", [], "channel")
  await request(ann, `/rooms/${id}`, { paymentRule: "SUBSCRIPTION" }, "PATCH")
  await signIn(page, ann)

  const rooms = part("list_item")
  await examine("rooms", rooms)
  for (const name of ["Discovery", "Earnings", "Settings"]) {
    const tab = page.getByRole("tab", { name })
    await tab.tap()
    await examine(name, tab)
  }

  await page.getByRole("tab", { name: "My groups" }).tap()
  await rooms.filter({ hasText: "Every Kind of Message" }).tap()
  const chat = part("messages_list")
  await examine("chat", chat.getByRole("article"))
  const offer = chat.getByRole("button", { name: "Buy" })
  await expect
    .poll(async () => {
      // Each try scrolls up by 400 pixels before it looks, so the poll itself moves through the
      // list until the offer comes into view.
      await chat.evaluate((list) => list.scrollBy(0, -400))
      return offer.isVisible()
    })
    .toBe(true)
  await examine("messages of all kinds", offer)
  const name = /^Maya Lindqvist, .+: Breakwater at Dawn, framed, \$48.00$/
  const row = await chat.getByRole("article", { name }).ariaSnapshot()
  // The name of the article has one match for each of the three alternatives. Exactly three
  // matches therefore mean that nothing inside the article repeats them to a screen reader.
  expect(row.match(/Maya Lindqvist|Breakwater|48/g)).toHaveLength(3)
  await offer.tap()
  await examine("buying", part("buying_product"))
  await page.keyboard.press("Escape")
  await chat.getByRole("button", { name: "Tip", disabled: false }).first().tap()
  const sheet = part("payment_sheet")
  await examine("payment sheet", sheet)
  await pressAtRest(sheet.getByRole("button", { name: "Credit card" }))
  await examine("card form", sheet.getByRole("textbox", { name: "Card number" }))

  const open = async (path: string, shown: Locator) => {
    await page.goto(path)
    // Ids differ between runs, so `/room/product/57/12` is filed as `/room/product/1/1`.
    await examine(path.replace(/\d+/g, "1"), shown)
  }
  const back = button("Go back")
  await open(`/room/${id}/members`, back)
  await open(`/room/product/${id}/${topics[0].id}`, part("product_screen").getByRole("textbox"))
  await open(`/room/info/${id}`, page.getByText("Monetize"))
  await page.getByText("Monetize").tap()
  await examine("monetization", page.getByText("Add option"))
  await page.getByText("Add option").tap()
  const field = (name: string) => page.getByRole("textbox", { name })
  await examine("subscription option", field("Cost"))
  await field("Subscription name").fill("Monthly")
  await field("Description").fill("Every post")
  await field("Cost").fill("8")
  for (const name of ["Save", "Submit"]) await pressAtRest(button(name))
  await page.getByText("Monthly", { exact: true }).waitFor()
  await open(`/room/subscription/${id}`, page.getByText("Monthly", { exact: true }))
  await open("/room/appointments", part("agenda"))
  await open("/room/appointments/create", back)
  await open("/room/add", back)
  await open("/room/onboarding/Main/General", button("Next"))
  expect(faults).toEqual({})
})

/** Runs in the page. The contrast isn't examined, because the colours are given. */
const findFaults = async (): Promise<string[]> => {
  // Playwright sends only the source of this function to the page, so it can't use variables of
  // the module. It finds axe as the global that the injected source has set.
  const { axe } = globalThis as unknown as { axe: typeof import("axe-core") }
  const rules = { "color-contrast": { enabled: false } }
  const { violations } = await axe.run({ rules, preload: false })
  return violations.flatMap(({ help, nodes }) => nodes.map(({ html }) => `${help}: ${html}`))
}
