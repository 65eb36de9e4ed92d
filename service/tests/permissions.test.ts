/*
 * Checks over HTTP and sockets who may do what in rooms, and what each user gets to see. One
 * service serves all tests, and `beforeAll` signs in a person for each role and builds a closed
 * group and an open channel with them. Their ids go into `names`, from which the table of requests
 * fills its placeholders. The tests share this state and run in order, so later ones see what
 * earlier ones have changed, and several create a room of their own. A person's `get` returns the
 * data of an answer, while `ask` returns the status too, which suits requests that are to be
 * refused.
 */
import { afterAll, beforeAll, expect, test } from "vitest"
import { startService } from "./startService.ts"

type Person = Awaited<ReturnType<Awaited<ReturnType<typeof startService>>["signIn"]>>

/**
 * The order matters: the pairs from `Promise.all` keep it however long each sign-in takes, so the
 * keys of `people` have it too, and the table must list the allowed roles in it.
 */
const ROLES = ["creator", "assistant", "admin", "member", "banned", "stranger"] as const

let service: Awaited<ReturnType<typeof startService>>
let people: Record<(typeof ROLES)[number], Person>
/** Values for the placeholders `$name` in the requests below. `$role` is the role being tested. */
const names: Record<string, string> = {}

beforeAll(async () => {
  service = await startService()
  const signedIn = await Promise.all(ROLES.map(async (role) => [role, await service.signIn(role)]))
  people = Object.fromEntries(signedIn)
  const { admin, assistant, member, banned } = people
  const contacts = [admin.id, assistant.id, member.id, banned.id]

  for (const [kind, isOpen] of Object.entries({ group: false, channel: true })) {
    const fields = { type: kind.toUpperCase(), name: kind, contacts, isOpen }
    const room = await people.creator.get(`POST /v1/rooms/${kind}`, fields)
    const topicId = room.topics[0].id
    await people.creator.get(`POST /v1/rooms/${room.id}/admins`, { accounts: [people.admin.id] })
    const assistants = { accounts: [people.assistant.id] }
    await people.creator.get(`POST /v1/rooms/${room.id}/assistants`, assistants)
    await people.creator.get(`POST /v1/rooms/${room.id}/members/${people.banned.id}/ban`, {})
    const { uuid } = await people.creator.get(`POST /v1/rooms/${room.id}/messages`, text(topicId))
    Object.assign(names, { [kind]: room.id, [`${kind}Topic`]: topicId, [`${kind}Message`]: uuid })
  }
  const locked = await people.creator.get(`POST /v1/rooms/${names.group}/topics`, {
    name: "Locked",
  })
  await people.creator.get(`POST /v1/rooms/${names.group}/topics/${locked.id}/lock`)
  names.locked = locked.id
  // The member creates this topic, so the table can tell the rights of a topic's author from those
  // of a plain member: the member may rename and delete `$memberTopic`, but nobody may delete
  // `$groupTopic`.
  const own = await people.member.get(`POST /v1/rooms/${names.group}/topics`, { name: "Own" })
  names.memberTopic = own.id
  names.memberId = String(people.member.id)
})
afterAll(() => service.stop())

/**
 * Has to stand above the table, which calls it while the module loads. `beforeAll` can use it from
 * further up, since its callback runs later.
 */
const text = (topicId: unknown) => ({ type: "TEXT", topicId, content: { message: "Hello" } })

// Each row holds a request, the roles that must get status 200, and perhaps a body. An empty
// string means that everybody is refused. Placeholders are needed, because the table is built
// before `beforeAll` has any ids. The rows depend on each other: the creator makes the member an
// admin in one row and takes that back in the next, without which the member would enter the later
// rows as an admin.
test.each<[request: string, allowed: string, body?: object]>([
  ["GET /v1/rooms/$group", "creator assistant admin member"],
  ["GET /v1/rooms/$channel", "creator assistant admin member stranger"],
  ["GET /v1/public/links/room?roomId=$channel", "creator assistant admin member stranger"],
  ["GET /v2/rooms/$group/messages/history", "creator assistant admin member"],
  ["GET /v1/rooms/$group/messages/$groupMessage", "creator assistant admin member"],
  ["GET /v1/rooms/$channel/messages/$groupMessage", ""],
  ["POST /v1/rooms/$group/messages", "creator assistant admin member", text("$groupTopic")],
  ["POST /v1/rooms/$group/messages", "creator assistant admin", text("$locked")],
  ["POST /v1/rooms/$channel/messages", "creator assistant admin", text("$channelTopic")],
  ["POST /v1/rooms/$group/messages", "", { ...text("$groupTopic"), type: "PAYMENT_RECEIPT" }],
  ["PUT /v1/rooms/$group/messages/$groupMessage", "creator assistant", text("$groupTopic")],
  [
    "POST /v1/rooms/$group/messages/$groupMessage/reactions",
    "creator assistant admin member",
    { content: "x" },
  ],
  [
    "GET /v2/rooms/$group/messages/$groupTopic/$groupMessage/views",
    "creator assistant admin member",
  ],
  ["POST /v1/rooms/$group/topics/$groupTopic/lock", "creator admin"],
  ["POST /v1/rooms/$group/topics/$groupTopic/unlock", "creator admin"],
  ["POST /v1/rooms/$group/topics/$groupTopic/pin/$groupMessage", "creator assistant admin"],
  ["PATCH /v1/rooms/$group", "creator admin", { name: "Of $role" }],
  ["PATCH /v1/rooms/$group", "creator assistant admin", { commentsOn: false }],
  ["PATCH /v1/rooms/$group", "creator assistant", { paymentRule: "PAID" }],
  ["PATCH /v1/rooms/$group", "", { isOfficial: true }],
  ["PATCH /v1/rooms/$channel", "", { avatar: "https://elsewhere.test/a.png" }],
  ["POST /v1/rooms/$group/admins", "creator", { accounts: ["$memberId"] }],
  ["DELETE /v1/rooms/$group/admins", "creator", { accounts: ["$memberId"] }],
  ["POST /v1/rooms/$group/invite", "creator assistant admin", { contacts: ["+4915100000000"] }],
  ["POST /v1/rooms/$group/join", "creator assistant admin member"],
  ["GET /v1/rooms/$group/invited", "creator assistant admin"],
  ["GET /v1/payments/my-amount?roomId=$group", "creator assistant admin"],
  ["GET /v1/payments/statistic/rooms/$group", "creator assistant"],
  ["GET /v1/rooms/$channel/messages/$channelMessage/reactions/members", "creator assistant admin"],
  ["PATCH /v1/rooms/$group/topics/$memberTopic", "creator admin member", { name: "Renamed" }],
  ["DELETE /v1/rooms/$group/topics/$groupTopic", ""],
  ["DELETE /v1/rooms/$group/topics/$memberTopic", "creator admin member"],
  ["GET /v1/accounts/profile", "creator assistant admin member banned stranger"],
  // These come last, because they delete the message and the room.
  [
    "DELETE /v1/rooms/$group/messages",
    "creator assistant admin",
    { messageUuids: ["$groupMessage"] },
  ],
  ["POST /v1/rooms/$group/close", "creator"],
])("%s is for: %s", async (request, allowed, body) => {
  // `\w+` takes the longest name, so `$groupTopic` is never read as `$group` followed by "Topic".
  // A name that isn't in `names` becomes an empty string and raises no error.
  const fill = (value: string) => value.replace(/\$(\w+)/g, (_, name) => names[name] ?? "")
  const answered: string[] = []
  // The most powerful role comes last: its success can remove what the others request.
  for (const [name, person] of Object.entries(people).reverse()) {
    // Set before `fill` runs, so that "Of $role" becomes "Of admin" when the admin asks.
    names.role = name
    // Filling the JSON text reaches placeholders at any depth, such as the one in `accounts:
    // ["$memberId"]`. The values land between quotes, so ids are sent as strings, and a value with
    // a quote in it would break the parsing. Without a body, `sent` stays undefined.
    const sent = body && JSON.parse(fill(JSON.stringify(body)))
    const { status, data } = await person.ask(fill(request), sent)
    // `unshift` undoes the reversed order of the loop. For the lock, the admin succeeds first and
    // gives ["admin"], then the creator makes it ["creator", "admin"], which is joined to "creator
    // admin". A repeated success counts too: the member, the admin and the creator delete
    // `$memberTopic` in turn, and each must get 200.
    if (status === 200) answered.unshift(name)
    else expect(data.message).toBeTruthy()
  }
  expect(answered.join(" ")).toBe(allowed)
})

test("an open room can be discovered by everybody who isn't banned there, a closed one can't", async () => {
  const { stranger, banned } = people
  const discover = async (person: Person) => {
    const { content } = await person.get("GET /v2/public/rooms/discovery?size=30")
    return content.map(({ name }: { name: string }) => name)
  }
  // No test here creates "Slow Trains", so the service must offer it from the start.
  expect(await discover(stranger)).toEqual(expect.arrayContaining(["Slow Trains", "channel"]))
  expect(await discover(stranger)).not.toContain("group")
  expect(await discover(banned)).not.toContain("channel")
})

test("a user who left a direct room gets no messages there until they open it again", async () => {
  const { member, stranger } = people
  const open = (person: Person, other: Person) =>
    person.get("POST /v1/rooms/direct", { type: "DIRECT", contacts: [String(other.id)] })
  const { id } = await open(stranger, member)
  const write = async () => (await stranger.ask(`POST /v1/rooms/${id}/messages`, text(""))).status
  // Sent while both are still in the room, so that the edit and the reaction below concern an
  // existing message and are refused only because the member has left.
  const { uuid } = await stranger.get(`POST /v1/rooms/${id}/messages`, text(""))
  const own = `/v1/rooms/${id}/messages/${uuid}`
  expect(await write()).toBe(200)
  await member.get(`POST /v1/rooms/${id}/leave`)
  expect(await write()).toBe(403)
  expect((await stranger.ask(`PUT ${own}`, text(""))).status).toBe(403)
  expect((await stranger.ask(`POST ${own}/reactions`, { content: "x" })).status).toBe(403)
  // Leaving a direct room also puts the other person on the leaver's list of blocked users. The
  // list must hold the stranger alone, so no earlier test may leave another entry there.
  expect(await member.get("GET /v1/notifications/preferences/blocked/users")).toEqual([stranger.id])
  expect((await open(member, stranger)).id).toBe(id)
  expect(await write()).toBe(200)
})

test("a refused frame is answered with an error receipt", async () => {
  const socket = await people.stranger.connect()
  // The stranger may read the channel but not write there, so this frame is refused. The id passed
  // to `send` comes back as `requestId`, which ties the receipt to the frame.
  const message = { ...text(names.channelTopic), roomId: names.channel }
  socket.send("MESSAGE_ADDED", "MESSAGE", message, "4234567812345678")
  expect(await socket.next("STATUS")).toMatchObject({
    contentType: "RECEIPT",
    requestId: "4234567812345678",
    data: { status: "ERROR" },
  })
})

test("paid posts, private phone numbers and the bank accounts of others are hidden", async () => {
  const { admin, member } = people
  const paid = { ...text(names.channelTopic), paymentRule: "PAID", viewCost: 3 }
  const content = { preview: "A secret", message: "The secret" }
  const post = { ...paid, content }
  const { uuid } = await people.creator.get(`POST /v1/rooms/${names.channel}/messages`, post)
  const read = async (person: Person) =>
    (await person.get(`GET /v1/rooms/${names.channel}/messages/${uuid}`)).content
  // `toEqual` would report an additional `message`, so the paid text must be missing from the
  // member's answer altogether. The admin gets it without paying.
  expect(await read(member)).toEqual({ preview: "A secret" })
  expect(await read(admin)).toEqual(content)

  await admin.get("PUT /v1/accounts/profile", {
    bankName: "Bank",
    taxInfo: { productVat: 19 },
    type: "SUPER_ADMIN",
  })
  const seen = await member.get(`GET /v1/accounts/${admin.id}`)
  expect(seen).toMatchObject({ name: "admin", authOrigin: "", type: "USER" })
  expect([seen.bankName, seen.taxInfo]).toEqual([undefined, undefined])
  // Once the member has sent the admin's number as a contact, `authOrigin` is filled in for them,
  // so the check for the empty one has to come before.
  await member.get("POST /v1/accounts", { contacts: [admin.phone] })
  expect(await member.get(`GET /v1/accounts/${admin.id}`)).toMatchObject({
    authOrigin: admin.phone,
  })
})

test("administrators can move others' messages, unless somebody has paid for them", async () => {
  const { creator, member, assistant } = people
  const { id, topics } = await creator.get("POST /v1/rooms/group", {
    name: "Moves",
    contacts: ROLES.slice(1, -1).map((role) => people[role].id),
  })
  const room = `POST /v1/rooms/${id}`
  await creator.get(`${room}/admins`, { accounts: [people.admin.id] })
  await creator.get(`${room}/assistants`, { accounts: [assistant.id] })
  const { id: newTopicId } = await creator.get(`${room}/topics`, { name: "Elsewhere" })
  const write = async (author: Person) =>
    (await author.get(`${room}/messages`, text(topics[0].id))).uuid
  const move = async (person: Person, uuid: string) =>
    (await person.ask(`${room}/messages/move`, { newTopicId, messageUuids: [uuid] })).status

  expect(await move(member, await write(creator))).toBe(403)
  // Each round needs a new message, as one that was moved can't be used again under its old uuid.
  // Comparing pairs makes a failure name the role.
  for (const role of ["member", "admin", "assistant", "creator"] as const)
    expect([role, await move(people[role], await write(member))]).toEqual([role, 200])

  const moved = await write(member)
  await move(creator, moved)
  // The edit would bring the original back.
  expect((await member.ask(`PUT /v1/rooms/${id}/messages/${moved}`, text(""))).status).toBe(404)

  const tipped = await write(member)
  const tip = { roomId: id, messageUuid: tipped, amount: 2 }
  // These steps build on each other: the room allows paid likes, the payment request returns a
  // `clientSecret`, the card gets an id, and the confirmation needs both. Only then does the
  // message count as paid for.
  await creator.get(`PATCH /v1/rooms/${id}`, { paidLikesOn: true })
  const { clientSecret } = await creator.get("POST /v2/payments/stripe/pay", tip)
  const card = await service.ask("POST /card-provider/payment-methods", { body: { token: "t" } })
  const confirmation = { clientSecret, paymentMethodId: card.data.id }
  await service.ask("POST /card-provider/confirm", { body: confirmation })
  expect(await move(creator, tipped)).toBe(403)
  expect(
    (await member.ask(`DELETE /v1/rooms/${id}/messages`, { messageUuids: [tipped] })).status,
  ).toBe(403)
})

test("banned members are notified of the ban only, former members can't change anything", async () => {
  const { creator, member, admin } = people
  const contacts = [member.id, admin.id]
  const { id, topics } = await creator.get("POST /v1/rooms/group", { name: "Bans", contacts })
  const { id: newTopicId } = await member.get(`POST /v1/rooms/${id}/topics`, { name: "Mine" })
  const { uuid } = await creator.get(`POST /v1/rooms/${id}/messages`, text(topics[0].id))
  await member.get(`POST /v1/rooms/${id}/leave`)
  const topic = `/v1/rooms/${id}/topics/${newTopicId}`
  expect((await member.ask(`PATCH ${topic}`, { name: "Still mine" })).status).toBe(403)
  expect((await member.ask(`DELETE ${topic}`)).status).toBe(403)

  const socket = await admin.connect()
  await creator.get(`POST /v1/rooms/${id}/members/${admin.id}/ban`)
  expect((await socket.next("ROOM_UPDATED")).data.banned).toEqual([admin.id])
  await creator.get(`PATCH /v1/rooms/${id}`, { name: "Without you" })
  await creator.get(`POST /v1/rooms/${id}/messages/move`, { newTopicId, messageUuids: [uuid] })
  await creator.get(`DELETE /v1/rooms/${id}/messages`, { messageUuids: [uuid] })
  // The answer to this frame shows when to stop waiting: the three changes above came before it,
  // so frames about them should have arrived by then. `next` has already taken out the frame about
  // the ban, which leaves the pong alone.
  socket.send("KEEP_ALIVE", "KEEP_ALIVE", {})
  await expect.poll(() => socket.frames).toContainEqual(expect.objectContaining({ data: "pong" }))
  expect(socket.frames).toHaveLength(1)
})

test("the name of a deleted topic can be reused, and then the topic can't be restored", async () => {
  const { creator } = people
  const { id } = await creator.get("POST /v1/rooms/group", { name: "Names" })
  const topics = `/v1/rooms/${id}/topics`
  const create = () => creator.ask(`POST ${topics}`, { name: "Boats" })
  // The first topic holds the name until it is deleted, so the second attempt gets 400 and the
  // third 200. Restoring the first would then give two topics the name "Boats".
  const { data: first } = await create()
  expect((await create()).status).toBe(400)
  await creator.get(`DELETE ${topics}/${first.id}`)
  expect((await create()).status).toBe(200)
  expect((await creator.ask(`POST ${topics}/${first.id}/restore`)).status).toBe(400)
})

test("users can't create official rooms, but doctors can", async () => {
  const doctor = await service.signIn("Doctor")
  const create = async () =>
    (await doctor.ask("POST /v1/rooms/group", { name: "Office", isOfficial: true })).status
  expect(await create()).toBe(403)
  await doctor.get("PUT /v1/accounts/profile", { type: "DOCTOR" })
  expect(await create()).toBe(200)
})

test("files on other hosts are refused, because the host would learn who opens them", async () => {
  const { creator } = people
  const { id, topics } = await creator.get("POST /v1/rooms/group", { name: "Files" })
  const send = async (file: object, content: object = {}) => {
    const attachments = [{ name: "a.png", ...file }]
    const message = {
      type: "ATTACHMENT",
      topicId: topics[0].id,
      content: { attachments, ...content },
    }
    return (await creator.ask(`POST /v1/rooms/${id}/messages`, message)).status
  }
  expect(await send({ url: `${service.address}/files/a.png` })).toBe(200)
  // "Report: final.pdf" has a colon after its first word, as an address has after its scheme, but
  // it names no host and must be accepted.
  expect(await send({ url: "/files/a.png" }, { blurUrl: "Report: final.pdf" })).toBe(200)
  expect(await send({ url: "https://elsewhere.test/a.png" })).toBe(400)
  // An address that starts with two slashes leaves out only the scheme and still names another
  // host.
  expect(await send({ url: "/files/a.png", thumbnailUrl: "//elsewhere.test/a" })).toBe(400)
  expect(await send({}, { blurUrl: "https://elsewhere.test/a.png" })).toBe(400)
})

test("a user can refuse chats with strangers, and keeps their address to themselves", async () => {
  const [shy, stranger] = [await service.signIn("Shy"), await service.signIn("Stranger")]
  const address = { streetName: "Main Street" }
  const { addresses } = await shy.get("PUT /v1/accounts/profile", {
    oneOnOneAvailability: false,
    addresses: [address],
  })
  const chat = { contacts: [String(shy.id)] }
  expect((await stranger.ask("POST /v1/rooms/direct", chat)).status).toBe(403)
  // Shy may still start a chat. Once it exists, the same request of the stranger's gets 200.
  await shy.get("POST /v1/rooms/direct", { contacts: [String(stranger.id)] })
  expect((await stranger.ask("POST /v1/rooms/direct", chat)).status).toBe(200)

  // The stranger sends Shy's addresses along with their ids. The copy must get an id of its own,
  // while Shy's entries keep theirs when sent again.
  const own = await stranger.get("PUT /v1/accounts/profile", { addresses })
  expect(own.addresses[0].id).not.toBe(addresses[0].id)
  const kept = await shy.get("PUT /v1/accounts/profile", { addresses })
  expect(kept.addresses).toEqual(addresses)
})
