/*
 * Checks which notifications reach a device and what they say. Ana writes into a group, and Ben's
 * device is a token on the push server of the test, which collects what it gets in `received`.
 * Between the messages Ben mutes the room, changes the token and logs out. A final comparison
 * shows which messages got through.
 */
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

test("a device gets what its notifications show, for as long as the user wants it", async () => {
  const { token, endedToken, received } = pushServer
  const [ana, ben] = await Promise.all([service.signIn("Ana"), service.signIn("Ben")])
  const fields = { type: "GROUP", name: "Weekend", contacts: [String(ben.id)] }
  const room = await ana.get("POST /v1/rooms/group", fields)
  // `more` is spread last, so it can replace the payment rule and the content.
  const write = (message: string, more: object = {}) =>
    ana.get(`POST /v1/rooms/${room.id}/messages`, {
      type: "TEXT",
      paymentRule: "FREE",
      topicId: room.topics[0].id,
      content: { message },
      ...more,
    })
  const register = (token: string) => ben.get("POST /v1/devices/subscribe", { token })
  const mute = (change: string) =>
    ben.get(`PUT /v1/notifications/preferences/${change}/rooms/${room.id}`)
  const receive = (count: number) => expect.poll(() => received.length).toBe(count)

  await register(token)
  const message = await write(`ºº${ben.id}$Benºº, are you coming?`)
  await receive(1)
  const { data, ...shown } = JSON.parse(received[0]!)
  expect(shown).toEqual({
    notificationId: message.id,
    title: "Weekend#General",
    body: "Ana: @Ben, are you coming?",
  })
  const { id, uuid, roomId, topicId } = message
  expect(JSON.parse(data.message)).toEqual({
    event: "MESSAGE_ADDED",
    data: { id, uuid, roomId, topicId, type: "TEXT" },
  })

  const locked = { message: "The secret", preview: "A teaser" }
  await write("", { paymentRule: "PAID", viewCost: 5, content: locked })
  await mute("mute")
  await write("While the room is muted")
  await mute("unmute")
  // This token takes the place of the earlier one, as the next message must arrive only once.
  // Waiting for the third notification makes sure that the push server has had the last one for
  // this token before Ana writes again.
  await register(endedToken)
  await write("The last one for this browser")
  await receive(3)
  await write("After the browser has ended it")
  await register(token)
  await ben.get("POST /v1/devices/logout")
  await write("After the log-out")
  await register(token)
  await write("Back again")
  await receive(4)
  // The first one was checked above. The list must match exactly, so it also proves that the
  // messages sent during the mute, after the end of the token and after the log-out didn't arrive.
  expect(received.slice(1).map((text) => JSON.parse(text).body)).toEqual([
    "Ana: A teaser",
    "Ana: The last one for this browser",
    "Ana: Back again",
  ])
})
