/*
 * Counts how often rows of a room list are drawn when messages are written to the local database.
 * Each row joins four live reads and logs one line per drawing, so a superfluous update shows up
 * as an extra entry. The last test follows the unread state of several rooms.
 */
import { memo } from "react"
import { beforeAll, expect, test, vi } from "vitest"
import { MessageType } from "@/foundation"
import { drawHook } from "@/testing/drawHook"
import { render } from "@/testing/render"
import {
  useGetDraftMessage,
  useGetLastUserMessage,
  useGetUnreadMessagesCounter,
  useHasUnreadMessages,
} from "./messages"
import { useGetRoom, useGetRooms } from "./rooms"
import { api, signInForAll } from "./testSession"

signInForAll()

const drawn = () => new Promise((resolve) => setTimeout(resolve, 20))
const created = new Date()
const rooms = Array.from({ length: 50 }, (_, index) => `room${index}`)

// All rooms start with the same activity time, so none is ahead until a test raises one.
beforeAll(() => {
  api.db.saveAll(
    "Room",
    rooms.map((id) => ({
      id,
      creatorId: "1",
      created,
      modified: created,
      lastActivity: created,
    })),
  )
})

const write = (id: string, roomId: string, values: object = {}) =>
  api.db.save("Message", {
    id,
    roomId,
    type: MessageType.TEXT,
    creatorId: "2",
    created: new Date(),
    modified: new Date(),
    ...values,
  })

let drawings: string[] = []

/**
 * `memo` keeps a row from being drawn again with the list; only its own hooks can cause that.
 */
const RoomRow = memo(({ id }: { id: string }) => {
  const { data: room } = useGetRoom({ id })
  const { data: unread } = useGetUnreadMessagesCounter({ roomId: id })
  const { data: newest } = useGetLastUserMessage({ roomId: id })
  const draft = useGetDraftMessage({ roomId: id })
  drawings.push(`${room?.id}: ${unread}, ${newest?.id}, ${draft?.id}`)
  return null
})

const RoomList = () => {
  const { data } = useGetRooms({ ids: rooms })
  return data?.map(({ id }) => <RoomRow key={id} id={id} />)
}

test("a new message renders the row of its room once, even if the room moves to the top", async () => {
  drawings = []
  render(<RoomList />)
  await drawn()
  expect(drawings).toHaveLength(rooms.length)

  drawings = []
  write("hello", "room7")
  // One second in the future puts room7 ahead of the others, so the list changes its order too.
  api.db.save("Room", { id: "room7", lastActivity: new Date(Date.now() + 1000) })
  await drawn()
  expect(api.getRooms({ ids: rooms })[0]?.at(0)?.id).toBe("room7")
  expect(drawings).toEqual(["room7: 1, hello, undefined"])

  drawings = []
  // A draft that is also a comment must appear only as the draft: it neither counts as unread nor
  // becomes the newest message.
  write("later", "room8", { state: "DRAFT", isComment: true })
  await drawn()
  expect(drawings).toEqual(["room8: 0, undefined, later"])
})

test("rooms are unread until their last message is read", async () => {
  // Without rooms the result is false, not undefined.
  expect(drawHook(() => useHasUnreadMessages([]).data)[0]).toBe(false)

  const results = drawHook(() => useHasUnreadMessages(["room1", "room2"]).data)
  write("news", "room2")
  await vi.waitFor(() => expect(results[0]).toBe(true))
  api.db.save("Message", { id: "news", read: true })
  await vi.waitFor(() => expect(results[0]).toBe(false))
})
