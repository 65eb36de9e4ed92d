/*
 * Checks for many editors that saving one value leaves the rest of the record alone, even if the
 * editor is the first screen of a freshly opened page. The test first fills a profile, a channel,
 * its messages and a product through the API. Each row of the table then names a record to read, a
 * path to open, the edit to make and the expected difference. The edits come from small factories
 * that return a function of the page, and `compare` reduces the record before and after to the
 * values that changed.
 */
import type { Locator, Page } from "playwright-core"
import { expect, test } from "vitest"
import { choose } from "./chat.ts"
import { createPerson, createRoom, openAs, read, request, sendMessage } from "./people.ts"
import { pressAtRest } from "./phone.ts"

test("a form that is the first thing after a start changes only what the user has edited", async () => {
  const [ann, ben] = await Promise.all([createPerson("Ann Lee"), createPerson("Ben")])
  const { url } = await read<{ url: string }>(ann, "/v1/upload/perm?fileName=bay.png")
  // The record must be full of values that differ from the defaults. Otherwise a form that saves a
  // default over a value it hasn't loaded would go unnoticed.
  await request(ann, "/accounts/profile", { ...PROFILE, avatar: url, introLink: url }, "PUT")
  const { id, topics } = await createRoom(ann, "Lakes", [ben], "channel")
  await request(ann, `/rooms/${id}`, { ...ROOM, avatar: url }, "PATCH")
  const attachments = [{ ...PICTURE, url, roomId: String(id) }]
  const cup = { ...PRODUCT, roomId: id, attachments: [{ url, isMain: true }] }
  const { id: productId } = await request<{ id: number }>(ann, "/shop-products", cup)
  // Returns the path under which the new message can be read, which the table uses as its record.
  const send = async (fields: object) =>
    `/v1/rooms/${id}/messages/${(await sendMessage(ann, { id }, fields)).uuid}`

  const message = await send({ content: { message: "Meet at nien" } })
  // The paid kinds of post go through the same editor as the plain message. Their payment rule is
  // part of the record, so an edit that changed it would show up as a difference.
  const post = { paymentRule: "SUBSCRIPTION", content: { message: "The newest mpa" } }
  const postForSubscribers = await send(post)
  const content = { message: "The secret bya", blurUrl: url, attachments }
  const paidPost = await send({ ...PAID, type: "ATTACHMENT", content })
  const product = `/v1/shop-products?roomId=${id}&productId=${productId}`
  const room = `/v1/rooms/${id}`
  const profile = "/v1/accounts/profile"

  const [chat, info] = [`/room/${id}`, `/room/info/${id}`]
  // The number of the room makes the alias differ from those of other rooms: room 7 gets
  // "lakes-7".
  const alias = `lakes-${id}`

  /** The record, the first screen, what the user does there, and what then differs in the record. */
  const forms: [string, string, (page: Page) => Promise<void>, object][] = [
    [message, chat, rewrite("Meet at nien", "Meet at nine"), edited("Meet at nine")],
    [postForSubscribers, chat, rewrite("The newest mpa", "The map"), edited("The map")],
    [paidPost, chat, rewrite("The secret bya", "The bay"), edited("The bay")],
    [
      product,
      `/room/product/${id}/${topics[0].id}/${productId}`,
      changeProduct("Mug"),
      { "content.0.name": "Mug" },
    ],
    [room, info, retype(["Group name"], "Ponds"), { name: "Ponds" }],
    [room, info, retype(["Description"], "Boats"), { description: "Boats" }],
    [room, info, retype(["Monetize", "message to donors"], "Hi"), { donationMessage: "Hi" }],
    [room, info, retype(["Invite to channel"], alias), { linkAlias: alias }],
    [room, info, addCategory("Travels"), { "categories.1": "3030" }],
    [profile, "/", retype([own, "BIO"], "I paint"), { about: "I paint" }],
    [profile, "/", retype([own, "Personal Site"], "https://a.b"), { personalSite: "https://a.b" }],
    [profile, "/", retype([own, "Bank Name"], "Second", "Bank Name"), { bankName: "Second" }],
    [profile, "/", retype([own, "Fax"], "15112345670"), { fax: "+4915112345670" }],
    [
      profile,
      "/",
      retype([own, "Main Address"], "Oak St", "Street name"),
      { "addresses.0.streetName": "Oak St" },
    ],
    [
      profile,
      "/",
      retype([own, "Profile Link"], alias),
      { linkAlias: alias, personalProfileLink: expect.stringContaining(alias) },
    ],
    [profile, "/", specialize("Cardiology"), { specializationId: 1 }],
    [profile, "/", retype([own, "Username"], "Ann Roy"), { name: "Ann Roy" }],
    [
      `/v1/accounts/${ben.id}`,
      `/room/${id}/members`,
      retype(["Ben", "Set an alias"], "Benny"),
      { nameAlias: "Benny" },
    ],
  ]

  const { context, page } = await openAs(ann)
  // Only the context is needed, since it keeps Ann signed in. Each form gets a new page from it,
  // so that nothing loaded for an earlier form can help.
  await page.close()
  // The order of the rows matters. `own` looks for the name "Ann Lee", so the row that renames her
  // to "Ann Roy" must follow all rows that press it.
  for (const [record, path, edit, changes] of forms) {
    // Read anew in each round, because several rows edit the same record and the earlier changes
    // must not count again.
    const before = await read(ann, record)
    const start = await context.newPage()
    await start.goto(path)
    await edit(start)
    const findChanges = async () => compare(before, await read(ann, record))
    // Saving takes a moment, so this waits for the first difference of any kind. The message tells
    // which row is stuck.
    await expect.poll(findChanges, { message: JSON.stringify(changes) }).not.toEqual({})
    // The comparison is with the whole difference, so a second field that changed by mistake fails
    // too. Being soft, it lets the remaining rows run and reports all failures together.
    expect.soft(await findChanges()).toEqual(changes)
    await start.close()
  }
})

/**
 * Takes the last match in the document, because a name can occur more than once, for instance on a
 * screen below the current one.
 */
const button = (page: Page, name: string | RegExp): Locator =>
  page.getByRole("button", { name }).last()

/** Opens the user's own profile. */
const own = /^Ann Lee$/

/** Opens the editor of a value by pressing these buttons, and saves another text in this field. */
const retype =
  (buttons: (string | RegExp)[], text: string, field?: string) => async (page: Page) => {
    // The buttons lead from screen to screen, so their order counts: `[own, "BIO"]` opens the
    // profile and then the editor of that text.
    for (const name of buttons) await button(page, name).click()
    // Without a field name any text box matches, and Playwright refuses to fill if there are
    // several. Editors such as that of the address therefore name theirs.
    await page.getByTestId("edit_screen").getByRole("textbox", { name: field }).fill(text)
    await pressAtRest(button(page, "Save"))
  }

const specialize = (field: string) => async (page: Page) => {
  // Like `retype`, but the value is chosen from a list of radio buttons and not typed.
  for (const name of [own, "Specialization"]) await button(page, name).click()
  await page.getByRole("radio", { name: field }).click()
  await pressAtRest(button(page, "Save"))
}

const rewrite = (from: string, to: string) => async (page: Page) => {
  await choose(page, from, "Edit")
  const field = page.getByTestId("chat_message_input").last()
  // The old text must be in the field before it is replaced. If it arrived after the new one, it
  // could overwrite it.
  await expect.poll(() => field.inputValue()).toBe(from)
  await field.fill(to)
  await pressAtRest(page.getByTestId("send_button").last())
}

/** What differs in a message with another text. */
const edited = (text: string) => ({ "content.message": text, state: "EDITED" })

const changeProduct = (productName: string) => async (page: Page) => {
  await page.getByRole("textbox", { name: "Name" }).fill(productName)
  // The form has several steps. The first holds the name, and the others are passed without a
  // change, so whatever they send must equal what was stored.
  for (const name of ["Next", "Next", "Publish"]) await pressAtRest(button(page, name))
}

const addCategory = (category: string) => async (page: Page) => {
  await button(page, "Edit").click()
  await page.getByRole("checkbox", { name: category }).click()
  // The channel starts with the category "3000", so the added one appears in the record as
  // "categories.1".
  await pressAtRest(page.getByTestId("save_categories_button"))
}

/** Returns the new values of all fields that differ, except for the times. */
const compare = (before: unknown, after: unknown): object => {
  const [old, current] = [new Map(list(before)), new Map(list(after))]
  // Joins the paths of both sides, because a value can be new. With `categories` going from
  // ["3000"] to ["3000", "3030"], the path "categories.1" exists only afterwards, and the result
  // is { "categories.1": "3030" }.
  const paths = [...new Set([...old.keys(), ...current.keys()])]
  const changed = paths.filter((path) => old.get(path) !== current.get(path))
  return Object.fromEntries(changed.map((path) => [path, current.get(path)]))
}

/** Lists all values in a record with their paths. */
const list = (value: unknown, path: string[] = []): [string, unknown][] => {
  // `null` counts as a value here, although its type is "object". { content: { message: "Hi" } }
  // becomes [["content.message", "Hi"]], and places in an array become numbers in the path, as in
  // "addresses.0.streetName".
  if (typeof value !== "object" || !value) return [[path.join("."), value]]
  // The times are left out at every depth, since they can change without any edit.
  return Object.entries(value)
    .filter(([key]) => key !== "modified" && key !== "lastSeen")
    .flatMap(([key, inner]) => list(inner, [...path, key]))
}

// No value is one that a form chooses by default.

const PROFILE = {
  type: "DOCTOR",
  about: "I draw",
  fbProfile: "https://facebook.com/ann",
  personalSite: "https://old.example",
  oneOnOneAvailability: false,
  numberAvailability: true,
  specializationId: 2,
  email: "ann@mail.example",
  phone: "+4915112345678",
  fax: "+4915112345679",
  bankName: "First",
  accountNumber: "123",
  routingNumber: "456",
  achAccountType: "SAVINGS_ACCOUNT",
  taxInfo: { id: 1, productVat: 7, productTaxCode: "A1" },
  interests: ["3000"],
  addresses: [
    {
      isMain: true,
      houseNumber: "12",
      streetName: "Elm St",
      apartmentNumber: "3",
      cityName: "Salem",
      state: "OR",
      zipCode: "97301",
      country: "US",
    },
  ],
}

const ROOM = {
  description: "Boats and bays",
  donationMessage: "Thank you, dear friends",
  categories: ["3000"],
  paymentRule: "SUBSCRIPTION",
  paidLikesOn: true,
  donationsOn: true,
  isOpen: true,
}

const PAID = { paymentRule: "PAID", viewCost: 20, currency: "EUR" }

const PICTURE = { name: "bay.png", type: "MEDIA", mime: "image/png", size: 70, order: 0 }

const PRODUCT = {
  name: "Cup",
  description: "Red",
  price: 7.5,
  currency: "EUR",
  quantity: 12,
  shippingPrice: 3.2,
  shippingDescription: "By boat",
  taxCode: "A1",
  taxFeePct: 7.5,
}
