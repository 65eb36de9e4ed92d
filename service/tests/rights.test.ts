/*
 * Checks the rights of five people, from the creator to a stranger, in a closed group and an open
 * channel. `beforeAll` starts one service, builds both rooms and stores their ids in `names`. The
 * table then sends each request as everybody in turn and compares who got status 200. The tests
 * after it cover direct rooms, socket frames and hidden data with the same people. The rows of the
 * table build on one another, so their order matters.
 */
import { afterAll, beforeAll, expect, test } from "vitest"
import { startService } from "./startService.ts"

type Person = Awaited<ReturnType<Awaited<ReturnType<typeof startService>>["signIn"]>>

let service: Awaited<ReturnType<typeof startService>>
let people: Record<"creator" | "admin" | "member" | "banned" | "stranger", Person>
/** In the requests below, `$name` stands for one of these. */
const names: Record<string, string> = {}

beforeAll(async () => {
  service = await startService()
  // The names are matched to the variables by position, so both lists must change together.
  // `Promise.all` keeps that order whichever sign-in ends first.
  const [creator, admin, member, banned, stranger] = await Promise.all(
    ["Creator", "Admin", "Member", "Banned", "Stranger"].map((name) => service.signIn(name)),
  )
  // The order of these keys is the order in which the table must list the allowed people.
  people = { creator, admin, member, banned, stranger } as typeof people
  const contacts = [people.admin.id, people.member.id, people.banned.id]

  for (const [kind, isOpen] of Object.entries({ group: false, channel: true })) {
    const fields = { type: kind.toUpperCase(), name: kind, contacts, isOpen }
    const room = await people.creator.get(`POST /v1/rooms/${kind}`, fields)
    const topicId = room.topics[0].id
    await people.creator.get(`POST /v1/rooms/${room.id}/admins`, { accounts: [people.admin.id] })
    await people.creator.get(`POST /v1/rooms/${room.id}/members/${people.banned.id}/ban`, {})
    const { uuid } = await people.creator.get(`POST /v1/rooms/${room.id}/messages`, text(topicId))
    Object.assign(names, { [kind]: room.id, [`${kind}Topic`]: topicId, [`${kind}Message`]: uuid })
  }
  const locked = await people.creator.get(`POST /v1/rooms/${names.group}/topics`, {
    name: "Locked",
  })
  await people.creator.get(`POST /v1/rooms/${names.group}/topics/${locked.id}/lock`)
  names.locked = locked.id
  names.memberId = String(people.member.id)
})
afterAll(() => service.stop())

const text = (topicId: unknown) => ({ type: "TEXT", topicId, content: { message: "Hello" } })

// The second entry lists who must get 200 and is empty if nobody may. One row makes the member an
// admin and the next takes that back, before the rows for inviting and for deleting messages,
// which expect an ordinary member to be refused.
test.each<[request: string, allowed: string, body?: object]>([
  ["GET /v1/rooms/$group", "creator admin member"],
  ["GET /v1/rooms/$channel", "creator admin member stranger"],
  ["GET /v2/rooms/$group/messages/history", "creator admin member"],
  ["GET /v1/rooms/$group/messages/$groupMessage", "creator admin member"],
  ["GET /v1/rooms/$channel/messages/$groupMessage", ""],
  ["POST /v1/rooms/$group/messages", "creator admin member", text("$groupTopic")],
  ["POST /v1/rooms/$group/messages", "creator admin", text("$locked")],
  ["POST /v1/rooms/$channel/messages", "creator admin", text("$channelTopic")],
  ["POST /v1/rooms/$group/messages", "", { ...text("$groupTopic"), type: "PAYMENT_RECEIPT" }],
  ["PUT /v1/rooms/$group/messages/$groupMessage", "creator", text("$groupTopic")],
  [
    "POST /v1/rooms/$group/messages/$groupMessage/reactions",
    "creator admin member",
    { content: "x" },
  ],
  ["GET /v2/rooms/$group/messages/$groupTopic/$groupMessage/views", "creator admin member"],
  ["POST /v1/rooms/$group/topics/$groupTopic/lock", "creator admin"],
  ["POST /v1/rooms/$group/topics/$groupTopic/unlock", "creator admin"],
  ["POST /v1/rooms/$group/topics/$groupTopic/pin/$groupMessage", "creator admin"],
  ["PATCH /v1/rooms/$group", "creator admin", { name: "New name" }],
  ["PATCH /v1/rooms/$group", "creator", { isPublic: true }],
  ["POST /v1/rooms/$group/admins", "creator", { accounts: ["$memberId"] }],
  ["DELETE /v1/rooms/$group/admins", "creator", { accounts: ["$memberId"] }],
  ["POST /v1/rooms/$group/invite", "creator admin", { contacts: ["+4915100000000"] }],
  ["POST /v1/rooms/$group/join", "creator admin member"],
  ["GET /v1/accounts/profile", "creator admin member banned stranger"],
  // The last ones, as they end the message and the room.
  ["DELETE /v1/rooms/$group/messages", "creator admin", { messageUuids: ["$groupMessage"] }],
  ["POST /v1/rooms/$group/close", "creator"],
])("%s is for: %s", async (request, allowed, body) => {
  // `$groupMessage` is matched as a whole, because `\w+` takes as many characters as it can. An
  // unknown name gives an empty string.
  const fill = (value: string) => value.replace(/\$(\w+)/g, (_, name) => names[name] ?? "")
  const answered: string[] = []
  // The mightiest comes last: a success may take away what the others ask for.
  for (const [name, person] of Object.entries(people).reverse()) {
    // The body is filled as text and parsed again, so `text("$locked")` is sent with the topic's
    // id, as a string.
    const sent = body && JSON.parse(fill(JSON.stringify(body)))
    const { status, data } = await person.ask(fill(request), sent)
    // Since the loop runs backwards, each success is put in front. For the invitation, "admin"
    // comes first and "creator" is put before it, which gives "creator admin".
    if (status === 200) answered.unshift(name)
    else expect(data.message).toBeTruthy()
  }
  expect(answered.join(" ")).toBe(allowed)
})

test("who left a direct room can't be written to until they open it again", async () => {
  const { member, stranger } = people
  const open = (person: Person, other: Person) =>
    person.get("POST /v1/rooms/direct", { type: "DIRECT", contacts: [String(other.id)] })
  const { id } = await open(stranger, member)
  const write = async () => (await stranger.ask(`POST /v1/rooms/${id}/messages`, text(""))).status
  expect(await write()).toBe(200)
  await member.get(`POST /v1/rooms/${id}/leave`)
  expect(await write()).toBe(403)
  // Leaving blocks the other person, and the member's list must hold nobody else.
  expect(await member.get("GET /v1/notifications/preferences/blocked/users")).toEqual([stranger.id])
  // The member gets the old room back under the same id, and the stranger can write again.
  expect((await open(member, stranger)).id).toBe(id)
  expect(await write()).toBe(200)
})

test("a refused frame is answered by a receipt", async () => {
  const socket = await people.stranger.connect()
  const message = { ...text(names.channelTopic), roomId: names.channel }
  // The last argument is the id of the request, by which the receipt names the frame it refuses.
  socket.send("MESSAGE_ADDED", "MESSAGE", message, "4234567812345678")
  expect(await socket.next("STATUS")).toMatchObject({
    contentType: "RECEIPT",
    requestId: "4234567812345678",
    data: { status: "ERROR" },
  })
})

test("paid posts, private numbers and another's bank account stay hidden", async () => {
  const { admin, member } = people
  const paid = { ...text(names.channelTopic), paymentRule: "PAID", viewCost: 3 }
  const content = { preview: "A secret", message: "The secret" }
  const post = { ...paid, content }
  const { uuid } = await people.creator.get(`POST /v1/rooms/${names.channel}/messages`, post)
  const read = async (person: Person) =>
    (await person.get(`GET /v1/rooms/${names.channel}/messages/${uuid}`)).content
  // For the member the `message` must be missing, not just masked, or `toEqual` would fail.
  expect(await read(member)).toEqual({ preview: "A secret" })
  expect(await read(admin)).toEqual(content)

  await admin.get("PUT /v1/accounts/profile", { bankName: "Bank", type: "SUPER_ADMIN" })
  const seen = await member.get(`GET /v1/accounts/${admin.id}`)
  expect(seen).toMatchObject({ name: "Admin", authOrigin: "", type: "USER" })
  expect(seen.bankName).toBeUndefined()
  // From here on the admin's number is visible to the member, so this has to follow the check for
  // the empty `authOrigin`.
  await member.get("POST /v1/accounts", { contacts: [admin.phone] })
  expect(await member.get(`GET /v1/accounts/${admin.id}`)).toMatchObject({
    authOrigin: admin.phone,
  })
})
