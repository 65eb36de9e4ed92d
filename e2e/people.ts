import type { BrowserContextOptions, Locator, Page } from "playwright-core"
import { inject } from "vitest"
import { pressAtRest, settleHistory, takePhone } from "./phone.ts"

const address = inject("address")

export type Person = { id: number; phone: string; name: string; token: string }

export type Room = { id: number; topics: [{ id: number }] }

/** Calls a control of the local service. `service/control` describes them. */
export const control = async <Answer = unknown>(name: string, body: object): Promise<Answer> =>
  (await send(`/control/${name}`, { method: "POST", body: JSON.stringify(body) })) as Answer

/** Creates a user with a name, whom no other test uses. */
export const createPerson = (name: string): Promise<Person> =>
  control("sign-in", { phone: `+49151${Math.random().toFixed(8).slice(2)}`, name })

// What users do on other devices:

/** Sends a request of this user. Most are of the first version, which the path leaves out. */
export const request = async <Answer>(
  { token }: Person,
  path: string,
  body: object,
  method = "POST",
): Promise<Answer> =>
  (await send(path.startsWith("/v2/") ? `/api${path}` : `/api/v1${path}`, {
    method,
    body: JSON.stringify(body),
    headers: { Authorization: `Basic ${token}` },
  })) as Answer

/** Reads data from the service as this user. */
export const read = async <Answer>({ token }: Person, path: string): Promise<Answer> =>
  (await send(`/api${path}`, { headers: { Authorization: `Basic ${token}` } })) as Answer

export const createRoom = (
  creator: Person,
  name: string,
  others: Person[] = [],
  kind: "group" | "channel" = "group",
): Promise<Room> =>
  request(creator, `/rooms/${kind}`, { name, contacts: others.map(({ id }) => id) })

/** Writes a text in the room, in its first topic unless `fields` names another one. */
export const say = (
  author: Person,
  room: Pick<Room, "id">,
  message: string,
  fields: object = {},
): Promise<Message> => sendMessage(author, room, { content: { message }, ...fields })

/** Sends a message of any kind. It is a text if the fields contain no `type`. */
export const sendMessage = (
  author: Person,
  { id }: Pick<Room, "id">,
  fields: object,
): Promise<Message> => request(author, `/rooms/${id}/messages`, { type: "TEXT", ...fields })

/** The messages of a room as the service has stored them, newest first. */
export const readMessages = async (
  reader: Person,
  { id }: Pick<Room, "id">,
): Promise<Message[]> => {
  const path = `/v2/rooms/${id}/messages/history`
  return (await read<{ content: Message[] }>(reader, path)).content
}

export type Message = {
  uuid: string
  type: string
  creatorId: number
  topicId: number
  content: { message?: string; attachments?: { name: string }[] }
}

/** Registers a card at the card provider and returns its id. */
export const createCard = async (number = "4242 4242 4242 4242"): Promise<string> => {
  const card = await post<{ id: string }>("/card-provider/payment-methods", { number })
  return card.id
}

/** The path and the body say what the user pays for. */
export const pay = async (person: Person, path: string, body: object): Promise<void> => {
  const payment = await request<{ clientSecret: string }>(
    person,
    `/v2/payments/stripe/pay${path}`,
    body,
  )
  const paymentMethodId = await createCard()
  await post("/card-provider/confirm", { clientSecret: payment.clientSecret, paymentMethodId })
}

const post = async <Answer>(path: string, body: object): Promise<Answer> =>
  (await send(path, { method: "POST", body: JSON.stringify(body) })) as Answer

const send = async (path: string, options: RequestInit): Promise<unknown> => {
  const reply = await fetch(new URL(path, address), options)
  const text = await reply.text()
  if (!reply.ok) throw new Error(`${path}: ${reply.status} ${text}`)
  return text ? JSON.parse(text) : undefined
}

// What they do on their phone:

/** A new phone on which this user has signed in. It shows the list of rooms. */
export const openAs = async (person: Person, options?: BrowserContextOptions) => {
  const phone = await takePhone(options)
  await phone.page.goto("/")
  await signIn(phone.page, person)
  await phone.page.getByTestId("list_item").first().waitFor()
  await settleHistory(phone.page)
  return phone
}

/** Signs in through the screens, starting at the greeting. */
export const signIn = async (page: Screens, { phone }: Person): Promise<void> => {
  const part = (testId: string) => page.getByTestId(testId)
  await part("sign_up_button").click()
  await part("phone_container_input").fill(phone)
  await part("go_button").click()
  await part("code_input").waitFor()
  await part("code_input").fill((await control<{ code: string }>("code", { phone })).code)
  await part("next_button").click()
}

/** What signing in needs of a page, so that it works in any browser. */
export type Screens = {
  getByTestId: (testId: string) => Pick<Locator, "click" | "fill" | "waitFor">
}

/** Lists the accounts of the phone. */
export const openSwitcher = async (page: Page): Promise<void> => {
  await page.getByRole("tab", { name: "Settings" }).tap()
  await page.getByRole("button", { name: "Switch account" }).tap()
}

export const addAccount = async (page: Page, person: Person): Promise<void> => {
  await openSwitcher(page)
  await page.getByRole("button", { name: "Add account" }).tap()
  await pressAtRest(page.getByRole("button", { name: "OK", exact: true }))
  await signIn(page, person)
}
