/*
 * Checks the service from outside, by HTTP requests and websocket frames, as a client would use
 * it. The tests share one running service, and each signs in users of its own, so that what one
 * test creates or breaks stays within its accounts. Replies are read with `get` where only the
 * data matters and with `ask` where the status does. Calls of `control` prepare an account's
 * faults, resets or long history before the requests that depend on them.
 */
import { afterAll, beforeAll, expect, test } from "vitest"
import { MessageType, PaymentRule } from "../../app/foundation/constants/enums.ts"
import { EVERY_KIND } from "../community/everyKind.ts"
import { startService } from "./startService.ts"

let service: Awaited<ReturnType<typeof startService>>
beforeAll(async () => {
  service = await startService()
})
afterAll(() => service.stop())

test("files are uploaded, read in parts and never run in the client's origin", async () => {
  const { get } = await service.signIn("Ana")
  const slot = await get("GET /v1/upload/perm?fileName=my%20page.html")
  // The name ends in .html, yet the type must be a neutral one, so that a browser doesn't show the
  // upload as a page.
  expect(slot.contentType).toBe("application/octet-stream")
  const put = (url: string) => fetch(url, { method: "PUT", body: "0123456789" })
  // The address for reading refuses an upload. Only the signed one takes it, and the file is then
  // read at the first.
  expect((await put(slot.url)).status).toBe(403)
  expect((await put(slot.preSignedUrl)).status).toBe(200)

  const whole = await fetch(slot.url)
  expect(await whole.text()).toBe("0123456789")
  expect(Object.fromEntries(whole.headers)).toMatchObject({
    "content-disposition": "attachment; filename*=UTF-8''my%20page.html",
    "x-content-type-options": "nosniff",
    "content-security-policy": expect.stringContaining("sandbox"),
  })
  // Both ends of a range are inclusive, so 2-4 gives three digits. "-3" means the last three, and
  // 10 is just past the last index, 9, so nothing can be returned.
  for (const [range, status, text] of [
    ["bytes=2-4", 206, "234"],
    ["bytes=8-", 206, "89"],
    ["bytes=-3", 206, "789"],
    ["bytes=10-", 416, ""],
  ] as const) {
    const part = await fetch(slot.url, { headers: { Range: range } })
    // The range is on both sides so that a failure shows which one it was.
    expect([range, part.status, await part.text()]).toEqual([range, status, text])
  }
})

test("a new account gets its own rooms, where simulated people answer", async () => {
  const ana = await service.signIn("Ana")
  const rooms = await ana.get("POST /v1/rooms")
  expect(new Set(rooms.map(({ type }: { type: string }) => type)).size).toBe(6)
  const picture = await fetch(rooms[0].avatar)
  expect(picture.headers.get("content-type")).toBe("image/png")

  const direct = rooms.find(({ type }: { type: string }) => type === "DIRECT")
  const socket = await ana.connect()
  const [topic] = direct.topics
  const message = { roomId: direct.id, topicId: topic.id, type: "TEXT", content: { message: "Hi" } }
  socket.send("MESSAGE_ADDED", "MESSAGE", { ...message, id: "5234567812345678" })
  // The sender gets its own message back first. `next` removes that frame, so the second call
  // waits for the answer of somebody else.
  expect((await socket.next("MESSAGE_ADDED")).data.creatorId).toBe(ana.id)
  expect((await socket.next("MESSAGE_ADDED")).data.creatorId).not.toBe(ana.id)
})

test("one room has a message of every type and hides unpaid content", async () => {
  const { get } = await service.signIn("Ana")
  const rooms = await get("POST /v1/rooms")
  const { id } = rooms.find(({ name }: { name: string }) => name === EVERY_KIND.name)
  const { content: messages } = await get(`GET /v2/rooms/${id}/messages/history`)
  const types = messages.map(({ type }: { type: string }) => type)
  // Lists the types without a message, so a failure names what is missing.
  expect(Object.keys(MessageType).filter((type) => !types.includes(type))).toEqual([])

  type Post = { paymentRule: string; content: object }
  const paid = messages.filter(({ paymentRule }: Post) => paymentRule !== PaymentRule.FREE)
  // toEqual rejects additional fields, so paid text or files left in the content would fail here.
  expect(paid.map(({ content }: Post) => content)).toEqual([
    { blurUrl: expect.any(String), attachments: [] },
    { preview: expect.any(String) },
    { preview: expect.any(String) },
  ])
})

test("a shared link is resolved to the path of its room", async () => {
  const { get } = await service.signIn("Ana")
  const [room] = await get("POST /v1/rooms")
  const { chatLink } = await get(`GET /v1/public/links/room?roomId=${room.id}`)
  // Encoded, so that a query within the link stays part of the `url` parameter. The request
  // carries no credentials.
  const read = (link: string) => service.ask(`GET /v1/url?url=${encodeURIComponent(link)}`)
  const path = { $canonical_identifier: `room/${room.id}` }
  expect((await read(chatLink)).data).toEqual({ data: path })
  expect((await read("https://evil.test/room/1")).status).toBe(404)
})

test("a new room invites people who have no account yet", async () => {
  const ana = await service.signIn("Ana")
  const contacts = ["+358401234567"]
  const { id } = await ana.get("POST /v1/rooms/group", { name: "Band", contacts })
  expect(await ana.get(`GET /v1/rooms/${id}/invited`)).toEqual([{ authOrigin: contacts[0] }])
})

test("faults, dropped connections and resets affect only one account", async () => {
  const [ana, ben] = await Promise.all([service.signIn("Ana"), service.signIn("Ben")])
  const { phone } = ana
  await service.control("fault", { phone, request: "GET /v1/accounts/*", status: 503, times: 1 })
  // Ben asks first, which shows that his request neither meets the fault nor uses it up. Ana's
  // then fails once, as `times` is 1, and her next one succeeds.
  expect((await ben.ask("GET /v1/accounts/profile")).status).toBe(200)
  expect((await ana.ask("GET /v1/accounts/profile")).status).toBe(503)
  expect((await ana.ask("GET /v1/accounts/profile")).status).toBe(200)

  const [hers, his] = await Promise.all([ana.connect(), ben.connect()])
  await service.control("fault", { phone, frame: "REACTED", status: 400, message: "No" })
  hers.send("REACTED", "REACTION", {}, "id|x")
  expect((await hers.next("STATUS")).data).toEqual({ status: "ERROR", message: "No" })
  await service.control("drop", { phone })
  // Waits for the end of Ana's connection, so that Ben's frame is surely sent after the drop.
  await hers.closed
  his.send("REACTED", "REACTION", {}, "id|x")
  await his.next("STATUS")

  const count = async () => (await ana.get("POST /v1/rooms")).length
  const first = await count()
  // The room is created although the answer is 503, as when a reply gets lost on its way. The
  // count therefore grows by one despite the failure.
  const lostAnswer = { request: "POST /v1/rooms/group", status: 503, isCarriedOut: true }
  await service.control("fault", { phone, ...lostAnswer })
  expect((await ana.ask("POST /v1/rooms/group", { name: "One more" })).status).toBe(503)
  expect(await count()).toBe(first + 1)
  await service.control("reset", { phone })
  // The same credentials still work after the reset, and the added room is gone.
  expect(await count()).toBe(first)
})

// Searching all records for each message would exceed the time limit of the test.
test("a long history is created and returned", async () => {
  const { phone, get } = await service.signIn("Ana")
  // Must precede the request for the rooms, which is expected to return the long history's rooms.
  await service.control("history", { phone })
  const rooms = await get("POST /v1/rooms")
  expect(rooms.length).toBeGreaterThan(1000)
  const largest = rooms.find(({ name }: { name: string }) => name === "Room 1")
  const { content } = await get(`GET /v2/rooms/${largest.id}/messages/history`)
  expect(content.length).toBeGreaterThan(5000)
})
