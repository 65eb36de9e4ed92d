import { expect, test } from "vitest"
import { control, createPerson, type Person, request, signIn } from "./people.ts"
import { takePhone } from "./phone.ts"

type Room = { id: number; topics: [{ id: number }] }

test("a post is unlocked on all devices of the buyer, and a reload neither repeats nor loses a tip", async () => {
  const [creator, fan] = (await Promise.all(["Ann Lee", "Ben Weber"].map(createPerson))) as [
    Person,
    Person,
  ]
  const channel = { type: "CHANNEL", name: "Lakes", contacts: [fan.id] }
  const { id, topics } = await request<Room>(creator, "/rooms/channel", channel)
  await request(creator, `/rooms/${id}`, { paymentRule: "PAID", paidLikesOn: true }, "PATCH")
  const post = (fields: object) =>
    request(creator, `/rooms/${id}/messages`, { type: "TEXT", topicId: topics[0].id, ...fields })
  await post({ content: { message: "Sunrise" } })
  const content = { message: "The secret bay is behind the mill", preview: "The secret bay" }
  await post({ paymentRule: "PAID", viewCost: 4.5, content })
  const open = async () => {
    const { context, page } = await takePhone()
    await page.goto("/")
    await signIn(page, fan)
    await page.getByTestId("list_item").first().waitFor()
    await page.goto(`/room/${id}`)
    await page.getByText("$4.50 to view").waitFor()
    return { context, page }
  }
  // One after the other, because a new code for signing in replaces the last one.
  const phones = [await open(), await open()] as const
  const [phone, tablet] = [phones[0].page, phones[1].page]
  const sheet = phone.getByTestId("payment_sheet")
  const press = (name: string) => sheet.getByRole("button", { name, exact: true }).click()
  await phone.getByText("$4.50 to view").click()
  await press("Credit card")
  await sheet.getByRole("textbox", { name: "Card number" }).fill("4242 4242 4242 4242")
  await sheet.getByRole("textbox", { name: "MM/YY" }).fill("12/40")
  await sheet.getByLabel("CVV").fill("123")
  await sheet.getByRole("textbox", { name: "Zip code" }).fill("10001")
  await press("Pay")
  for (const page of [phone, tablet])
    await page.getByTestId("messages_list").getByText("behind the mill").waitFor()

  // The card is charged, but the phone never gets the answer.
  await phone.route("**/card-provider/confirm", async (route) => void (await route.fetch()))
  await phone.getByRole("button", { name: "Tip", exact: true }).first().click()
  await press("visa *4242")
  const charges = () => control<{ type: string; amount: number }[]>("charges", fan)
  await expect.poll(async () => (await charges()).length).toBe(2)
  await phone.reload()
  await phone.getByText("Your tip was successfully sent").waitFor()
  expect(await charges()).toMatchObject([
    { type: "payPerPost", amount: 4.5 },
    { type: "tip", amount: 3 },
  ])
  await Promise.all(phones.map(({ context }) => context.close()))
})
