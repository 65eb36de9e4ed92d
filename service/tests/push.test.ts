import { afterAll, beforeAll, expect, test } from "vitest"
import { startPushServer } from "./startPushServer.ts"
import { startService } from "./startService.ts"

let service: Awaited<ReturnType<typeof startService>>
let pushServer: Awaited<ReturnType<typeof startPushServer>>
beforeAll(async () => {
  ;[service, pushServer] = await Promise.all([startService(), startPushServer()])
})
afterAll(() => {
  service.stop()
  pushServer.stop()
})

test("devices get what their notifications show, until they or their browser end it", async () => {
  const [ana, ben] = await Promise.all([service.signIn("Ana"), service.signIn("Ben")])
  const fields = { type: "GROUP", name: "Weekend", contacts: [String(ben.id)] }
  const room = await ana.get("POST /v1/rooms/group", fields)
  const write = (content: object, more: object = {}) =>
    ana.get(`POST /v1/rooms/${room.id}/messages`, {
      type: "TEXT",
      paymentRule: "FREE",
      topicId: room.topics[0].id,
      content,
      ...more,
    })
  const register = () => ben.get("POST /v1/devices/subscribe", { token: pushServer.token })
  await register()

  const [push, message] = await Promise.all([
    pushServer.next(),
    write({ message: `ºº${ben.id}$Benºº, are you coming?` }),
  ])
  const { data, ...shown } = JSON.parse(push)
  expect(shown).toEqual({
    accountId: String(ben.id),
    notificationId: message.id,
    title: "Weekend",
    body: "Ana: @Ben, are you coming?",
  })
  const { id, uuid, roomId, topicId } = message
  expect(JSON.parse(data.message)).toEqual({
    event: "MESSAGE_ADDED",
    data: { id, uuid, roomId, topicId, type: "TEXT" },
  })

  const locked = { message: "The secret", preview: "A teaser" }
  const [paid] = await Promise.all([
    pushServer.next(410),
    write(locked, { paymentRule: "PAID", viewCost: 5 }),
  ])
  expect(paid).toContain("A teaser")
  expect(paid).not.toContain("secret")

  // Whatever is still pushed would come before the last one.
  await write({ message: "After the browser has ended it" })
  await register()
  await ben.get("POST /v1/devices/logout")
  await write({ message: "After the log-out" })
  await register()
  await ben.get(`PUT /v1/notifications/preferences/mute/rooms/${room.id}`)
  await write({ message: "While the room is muted" })
  await ben.get(`PUT /v1/notifications/preferences/unmute/rooms/${room.id}`)
  const [last] = await Promise.all([pushServer.next(), write({ message: "Now" })])
  expect(last).toContain("Ana: Now")
})
