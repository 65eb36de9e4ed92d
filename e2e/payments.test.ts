/*
 * Plays purchases in channels from both sides: direct requests prepare most rooms, posts and
 * offers, and the fans then pay through the payment sheet. Each test compares what the screens say
 * with the charges recorded for the person, so a payment that is lost or made twice shows up. The
 * first card payment of a fan has to fill in the form; later ones pick the saved card, which makes
 * the order of the purchases matter.
 */
import type { Page } from "playwright-core"
import { expect, test } from "vitest"
import { openRoom } from "./chat.ts"
import {
  control,
  createPerson,
  createRoom,
  openAs,
  type Person,
  request,
  say,
  sendMessage,
} from "./people.ts"
import { payByCard, pressAtRest, settleHistory } from "./phone.ts"

/**
 * The tests compare this list with `toMatchObject`, which ignores extra fields of a charge but not
 * extra charges: the number and the order must match.
 */
const charges = (person: Person) => control<{ type: string; amount: number }[]>("charges", person)

/** The last button of that name, because a closed screen is removed only after the next paint. */
const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true }).last()
const press = (page: Page, name: string) => button(page, name).click()

/** Chooses how to pay. A saved card is charged at once. */
const choose = (page: Page, method: string) =>
  pressAtRest(page.getByTestId("payment_sheet").getByRole("button", { name: method, exact: true }))

/**
 * Looks only among the messages, so the same words on a sheet or in a title don't count. Part of a
 * text is enough.
 */
const inChat = (page: Page, text: string) => page.getByTestId("messages_list").getByText(text)

const openInfo = async (page: Page) => {
  await page.getByTestId("menu_popup_button").click()
  await page.getByTestId("menu_popup").getByText("Channel info").click()
}

// The channel makes both posts and tips cost something, so one fan can pay for each in turn.
test("a post is unlocked on all devices of the buyer, and a reload neither repeats nor loses a tip", async () => {
  const [creator, fan] = await Promise.all([createPerson("Ann Lee"), createPerson("Ben Weber")])
  const room = await createRoom(creator, "Lakes", [fan], "channel")
  const rules = { paymentRule: "PAID", paidLikesOn: true }
  await request(creator, `/rooms/${room.id}`, rules, "PATCH")
  await say(creator, room, "Sunrise")
  // The words "behind the mill" are only in the full message and not in the preview, so seeing
  // them proves that the post is unlocked.
  const content = { message: "The secret bay is behind the mill", preview: "The secret bay" }
  await sendMessage(creator, room, { paymentRule: "PAID", viewCost: 4.5, content })
  const open = async () => {
    const { page } = await openAs(fan)
    await page.goto(`/room/${room.id}`)
    await page.getByText("$4.50 to view").waitFor()
    return page
  }
  // One after the other, because a new code for signing in replaces the last one.
  const [phone, tablet] = [await open(), await open()]
  await phone.getByText("$4.50 to view").click()
  await choose(phone, "Credit card")
  await payByCard(phone)
  // The tablet has done nothing since it opened the room, so it must learn of the purchase by
  // itself.
  for (const page of [phone, tablet]) await inChat(page, "behind the mill").waitFor()

  // The card is charged, but the phone never gets the answer.
  await phone.route("**/card-provider/confirm", async (route) => void (await route.fetch()))
  await phone.getByRole("button", { name: "Tip", exact: true }).first().click()
  await choose(phone, "visa *4242")
  // Waits for the second charge before the reload. Otherwise the page could be gone before the tip
  // was charged, and the test would check a different case.
  await expect.poll(async () => (await charges(fan)).length).toBe(2)
  await settleHistory(phone)
  await phone.reload()
  await phone.getByText("Your tip was successfully sent").waitFor()
  // Exactly two charges: a third would mean that the reload paid the tip again.
  expect(await charges(fan)).toMatchObject([
    { type: "payPerPost", amount: 4.5 },
    { type: "tip", amount: 3 },
  ])
})

test("after the pages of a bank, going back leads from the chat to the rooms", async () => {
  const [creator, fan] = await Promise.all([createPerson("Ann Lee"), createPerson("Ben Weber")])
  const room = await createRoom(creator, "Lakes", [fan], "channel")
  await request(creator, `/rooms/${room.id}`, { paidLikesOn: true }, "PATCH")
  await say(creator, room, "Sunrise")
  const { page } = await openAs(fan)
  await openRoom(page, "Lakes")
  await press(page, "Tip")
  await choose(page, "Credit card")
  await payByCard(page, "4000 0000 0000 0044")
  // The frame is looked up anew for each click, so this keeps working while the bank's pages
  // replace each other.
  const bank = page.frameLocator("iframe")
  for (const answer of ["Ask again", "Ask again", "Confirm"])
    await bank.getByRole("button", { name: answer }).click()
  await page.getByText("Your tip was successfully sent").waitFor()
  // A single step back must lead to the rooms, so the client first gets time to remove the entries
  // of closed screens.
  await settleHistory(page)
  await page.goBack()
  await page.getByRole("tab", { name: "Settings" }).waitFor()
})

test("a visitor buys a product, joins the room with it, and keeps a subscription after leaving", async () => {
  const [creator, fan] = await Promise.all([createPerson("Ann Lee"), createPerson("Ben Weber")])
  // The fan isn't among the members, and comes in only by buying.
  const room = await createRoom(creator, "Cups", [], "channel")
  const roomId = room.id
  const rules = { paymentRule: "SUBSCRIPTION", isOpen: true }
  await request(creator, `/rooms/${roomId}`, rules, "PATCH")
  const cup = { roomId, name: "Cup", description: "Red", price: 7 }
  const { id: productId } = await request<{ id: number }>(creator, "/shop-products", cup)
  const offer = { type: "SHOP_PRODUCT", content: { productId: String(productId) } }
  await sendMessage(creator, room, offer)
  // With 7 free days, subscribing succeeds without a charge at first.
  await request(creator, "/subscriptions/stripe/products-prices", {
    product: { roomId, name: "Monthly", description: "Every post" },
    price: { price: 6, interval: "MONTH", intervalCount: 1, trialPeriodDays: 7 },
  })

  const { page } = await openAs(fan)
  await page.goto(`/room/${roomId}`)
  await page.getByTestId("buy_button").click()
  await pressAtRest(button(page, "Confirm order"))
  await choose(page, "Credit card")
  await payByCard(page)
  await page.getByText("Your payment of $7.00 was processed").waitFor()
  await press(page, "Subscribe")
  await page.getByTestId("pay_subscription_button").click()
  await page.getByText("The first 7 days are free.").waitFor()
  // The card was saved by the purchase of the cup, so no form is filled in here.
  await choose(page, "visa *4242")
  await page.getByText("You have successfully subscribed to Cups").waitFor()
  // Only the cup has been charged, as the trial of the subscription still runs.
  expect(await charges(fan)).toMatchObject([{ type: "Product", amount: 7 }])

  // Leaves through the service while the page still shows the room. The subscription must then be
  // found in the settings, since the room is no longer the way to it.
  await request(fan, `/rooms/${roomId}/leave`, {})
  await settleHistory(page)
  await page.goto("/")
  await page.getByRole("tab", { name: "Settings" }).click()
  await page.getByText("My subscriptions").click()
  await page.getByTestId("settings_my_subscriptions").getByText("Cups").click()
  await press(page, "Cancel subscription")
  await pressAtRest(button(page, "Yes"))
  await page.getByText("Your subscription will be canceled").waitFor()
})

// The fans' roles are decided by a race, so the code after it speaks of a winner and a loser
// instead of Ben and Cleo.
test("two fans want the last product, and one of them subscribes until the plan expires", async () => {
  const [creator, ben, cleo] = await Promise.all([
    createPerson("Ann Lee"),
    createPerson("Ben Weber"),
    createPerson("Cleo Roy"),
  ])
  const room = await createRoom(creator, "Pots", [ben, cleo], "channel")
  const roomId = room.id
  const rules = { paymentRule: "SUBSCRIPTION", paidLikesOn: true }
  await request(creator, `/rooms/${roomId}`, rules, "PATCH")
  // The full texts share no words with their previews, so a locked post can't be mistaken for an
  // unlocked one.
  const [glaze, kiln] = ["Iron and patience", "Nine hours at 1200 degrees"]
  await sendMessage(creator, room, {
    paymentRule: "SUBSCRIPTION",
    content: { message: glaze, preview: "My glaze" },
  })
  await sendMessage(creator, room, {
    paymentRule: "PAID",
    viewCost: 4.5,
    content: { message: kiln, preview: "My kiln" },
  })
  // With one piece in stock, only one of the two orders can go on to the payment.
  const bowl = { roomId, name: "Bowl", description: "Blue", price: 12.5, quantity: 1 }
  const { id: productId } = await request<{ id: number }>(creator, "/shop-products", bowl)
  const offer = { type: "SHOP_PRODUCT", content: { productId: String(productId) } }
  await sendMessage(creator, room, offer)
  // Signing in at the same time works here because these are three different users, each with a
  // code of their own.
  const phones = await Promise.all([openAs(creator), openAs(ben), openAs(cleo)])
  const [seller, ...fans] = phones.map(({ page }) => page) as [Page, Page, Page]

  await seller.goto(`/room/${roomId}`)
  await openInfo(seller)
  await seller.getByText("Monetize").click()
  await seller.getByText("Add option").click()
  const field = (name: string) => seller.getByRole("textbox", { name })
  await field("Subscription name").fill("Monthly")
  await field("Description").fill("Every post")
  await field("Cost").fill("8")
  await press(seller, "Set discount")
  // 25 percent off 8 leaves 6, the amount that the subscriber is charged below.
  await field("Value").fill("25")
  await press(seller, "No end date")
  await pressAtRest(button(seller, "Save"))
  await pressAtRest(button(seller, "Submit"))
  await seller.getByText("Monthly", { exact: true }).waitFor()
  await press(seller, "Go back")
  // Waits for the screen below before going back again: `press` takes the last button of that
  // name, which could still belong to the screen that is closing.
  await seller.getByRole("button", { name: "Monetize" }).waitFor()
  await press(seller, "Go back")
  await inChat(seller, "Bowl").waitFor()
  await press(seller, "Go back")
  await seller.getByRole("tab", { name: "Earnings" }).click()
  // The seller's page stays on the earnings and isn't reloaded, so each call also checks that a
  // new payment reaches the open screen. The amounts are running totals.
  const earn = (amount: string) =>
    seller.getByTestId("balance").filter({ hasText: amount }).waitFor()

  await Promise.all(
    fans.map(async (page) => {
      await page.goto(`/room/${roomId}`)
      await page.getByTestId("buy_button").click()
      await pressAtRest(button(page, "Confirm order"))
    }),
  )
  const refuse = async (page: Page) => {
    await page.getByText("Somebody is paying for this product").waitFor()
    return page
  }
  // The first page that shows the refusal is the loser's. The wait on the other page goes on and
  // fails later, which does no harm because the race is already decided. If nobody is refused, the
  // race itself fails.
  const loser = await Promise.race(fans.map(refuse))
  const winner = fans.find((page) => page !== loser)!
  await choose(winner, "Credit card")
  await payByCard(winner)
  await winner.getByText("Your payment of $12.50 was processed").waitFor()
  await loser.getByRole("button", { name: "Sold" }).waitFor()
  await earn("12.50")

  await winner.getByRole("button", { name: "Tip", exact: true }).first().click()
  await choose(winner, "visa *4242")
  // 12.50 for the bowl and 3 for the tip.
  await earn("15.50")
  await winner.getByText("$4.50 to view").click()
  await choose(winner, "visa *4242")
  await inChat(winner, kiln).waitFor()
  // The post adds 4.50 to the 15.50.
  await earn("20.00")

  await loser.getByTestId("buying_product").getByRole("button", { name: "Close" }).click()
  await press(loser, "Subscribe")
  await loser.getByText("25% discount").waitFor()
  await loser.getByTestId("pay_subscription_button").click()
  await choose(loser, "Credit card")
  await payByCard(loser, "4000 0000 0000 0002")
  await loser.getByText("Your card was declined").waitFor()
  // After the refusal the form is still open, so it is filled in again without choosing a method.
  await payByCard(loser)
  await inChat(loser, glaze).waitFor()
  // 20.00 and the discounted 6: the declined attempt has added nothing.
  await earn("26.00")

  await openInfo(loser)
  await loser.getByText("Subscription Management").click()
  await press(loser, "Cancel subscription")
  await pressAtRest(button(loser, "Yes"))
  await loser.getByText("Your subscription will be canceled").waitFor()
  // `fans` has Ben's page first. If that page lost the race, Ben is the subscriber and Cleo the
  // buyer, otherwise the reverse.
  const [subscriber, buyer] = loser === fans[0] ? [ben, cleo] : [cleo, ben]
  await control("end-period", { phone: subscriber.phone, roomId })
  // The info screen stays open while the period ends, so the notice has to vanish without a
  // reload.
  await loser.getByText("Your subscription will be canceled").waitFor({ state: "detached" })
  await press(loser, "Go back")
  await loser.getByText("Subscription Management").waitFor()
  await press(loser, "Go back")
  // The preview must be back first, because `count` doesn't wait: it would also be 0 while the
  // chat is still loading.
  await inChat(loser, "My glaze").waitFor()
  expect(await inChat(loser, glaze).count()).toBe(0)
  expect(await charges(subscriber)).toMatchObject([{ type: "subscription", amount: 6 }])
  // In the order of payment: together 20, which with the subscriber's 6 makes the 26.00 that the
  // seller saw.
  expect(await charges(buyer)).toMatchObject([
    { type: "Product", amount: 12.5 },
    { type: "tip", amount: 3 },
    { type: "payPerPost", amount: 4.5 },
  ])
})
