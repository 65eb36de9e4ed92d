/*
 * Checks when components that read live data render, and when they fetch. Most tests log each
 * drawing, change the local database directly and then compare the log, so a superfluous render
 * fails them just as a missing one does. Logs from `drawHook` run from the latest drawing to the
 * first, while `drawings` runs in the order of rendering. The tests share one session and its
 * database, and some counts include records that earlier tests have stored.
 */
import { memo, StrictMode } from "react"
import { expect, test, vi } from "vitest"
import type { MessageStatistic } from "@/data/protocol"
import { shouldUpdateCollection, shouldUpdateObject } from "@/foundation"
import { drawHook, Probe } from "@/testing/drawHook"
import { render } from "@/testing/render"
import { useGetMessage, useGetMessageStatistic, useGetMessagesByIds } from "./messages"
import { useGetRoom } from "./rooms"
import { api, signInForAll } from "./testSession"
import { useData } from "./useData"
import { type Read, useLive } from "./useLive"
import { useGetViewer } from "./users"

signInForAll()

/**
 * `add` fills in the fields of a new message, while `change` passes just the id and the new
 * values, and the other stored values stay.
 */
const add = (id: string, roomId: string, values: object = {}) =>
  change(id, { created: new Date(), modified: new Date(), creatorId: "1", roomId, ...values })
const change = (id: string, values: object) => api.db.save("Message", { id, ...values })
const saying = (message: string) => ({ content: { message } })
/** React renders shortly after a change, not synchronously. */
const drawn = () => new Promise((resolve) => setTimeout(resolve, 20))

/**
 * Emptied before each measured step, so that it holds only the renders which that step causes.
 */
let drawings: string[] = []

/**
 * Thanks to `memo`, a row doesn't render merely because its list does. An entry in the log
 * therefore comes from a new row or from a change of the row's own data.
 */
const MessageRow = memo(({ id }: { id: string }) => {
  const { data } = useGetMessage({ id })
  drawings.push(`${id} ${data?.content?.message}`)
  return null
})

const messagesOf = (roomId: string) =>
  api.db.getCollection("Message").filtered("roomId == $0", roomId)

const MessageList = () => {
  const { data } = useData(readHall, { shouldUpdate: hasOtherMembers })
  drawings.push(`list of ${data?.length}`)
  return data?.map(({ id }) => <MessageRow key={id} id={id} />)
}
/**
 * Defined outside the component to keep its identity, since `useData` reads again for a new
 * function.
 */
const readHall = () => [messagesOf("hall")] as const
/**
 * Modifications are left out: the rows follow their own messages.
 */
const hasOtherMembers = shouldUpdateCollection(["insertions", "deletions"])

test("a change of one message renders one row", async () => {
  for (let index = 0; index < 20; index += 1) add(`row${index}`, "hall")
  drawings = []
  render(<MessageList />)
  await drawn()
  // One drawing of the list and 20 of its rows.
  expect(drawings).toHaveLength(21)

  drawings = []
  change("row7", saying("Hello"))
  await drawn()
  expect(drawings).toEqual(["row7 Hello"])

  drawings = []
  add("row20", "hall", saying("New"))
  await drawn()
  // The list renders for the insertion, but the 20 old rows keep their `id` and stay as they are.
  expect(drawings).toEqual(["list of 21", "row20 New"])
})

const CountRow = memo(({ room }: { room: string }) => {
  // The reader is new at each render, so each render reads again. That causes no loop, because
  // reading alone doesn't trigger a render.
  const { data } = useData(() => [messagesOf(room)])
  drawings.push(`${room}: ${data?.length}`)
  return null
})

test("a new message renders only the rows of its room", async () => {
  const rooms = Array.from({ length: 500 }, (_, index) => `room${index}`)
  api.db.saveAll(
    "Message",
    rooms.map((roomId) => ({
      id: `stored in ${roomId}`,
      created: new Date(),
      modified: new Date(),
      creatorId: "1",
      roomId,
    })),
  )
  drawings = []
  render(rooms.map((room) => <CountRow key={room} room={room} />))
  await drawn()
  expect(drawings).toHaveLength(500)

  drawings = []
  add("new", "room7")
  await drawn()
  // The stored message and the new one make 2, and the other 499 rows stay silent.
  expect(drawings).toEqual(["room7: 2"])
})

test("a missing room is fetched once, and its changes are rendered", async () => {
  const { id } = api.db.getCollection("Room").filtered('type == "GROUP"').at(0)!
  // Removes the room from the local database only, so the hook has to fetch it from the service.
  api.db.delete("Room", id)
  const syncRoom = vi.spyOn(api, "syncRoom")
  const seen: unknown[] = []
  // In strict mode, React mounts each component twice.
  render(
    <StrictMode>
      <Probe
        useHook={() => useGetRoom({ id })}
        onDraw={({ data, loading, error }) => seen.unshift([data?.name, loading, error])}
      />
    </StrictMode>,
  )
  expect(seen[0]).toEqual([undefined, true, undefined])
  await vi.waitFor(() => expect(seen[0]).toEqual([expect.any(String), false, undefined]))
  // Stored locally without a request, so this drawing can only come from following the record.
  api.db.save("Room", { id, name: "Soup" })
  await vi.waitFor(() => expect(seen[0]).toEqual(["Soup", false, undefined]))
  expect(syncRoom).toHaveBeenCalledOnce()
})

test.each([
  ["fails", false, "No network"],
  ["was cancelled", true, undefined],
])("a request that %s keeps the stored data", async (_, isCancelled, error) => {
  // `useData` asks the request itself whether it was cancelled. If so, the failure isn't reported
  // and `error` stays undefined.
  const fetch = () => {
    const request = Promise.reject(new Error("No network"))
    return Object.assign(request, { isCancelled: () => isCancelled })
  }
  // Created once outside the hook, so that all renders share one reader.
  const reader = () => [messagesOf("hall"), fetch] as const
  const results = drawHook(() => useData(reader))
  await vi.waitFor(() => expect(results[0]?.loading).toBe(false))
  // The 21 messages are the 20 rows and `row20` of the first test, which must have run before.
  expect(results[0]).toMatchObject({ error, data: { length: 21 } })
})

test("a record appears when it is stored, deleted and stored again", async () => {
  // The saved record has no `views`, so this comparison alone wouldn't ask for a render. The
  // record's appearance has to be rendered regardless.
  const hasOtherViews = shouldUpdateObject<MessageStatistic>(["views"])
  const results = drawHook(() => useGetMessageStatistic({ uuid: "late" }, hasOtherViews).data)
  await drawn()
  const appears = async () => {
    api.db.save("MessageStatistic", { uuid: "late", roomId: "hall" })
    await vi.waitFor(() => expect(results[0]?.uuid).toBe("late"))
  }
  await appears()
  api.db.delete("MessageStatistic", "late")
  await vi.waitFor(() => expect(results[0]).toBe(undefined))
  await appears()
  // Missing, stored, deleted, stored again: one drawing for each state.
  expect(results).toHaveLength(4)
})

/**
 * The creator can only be looked up once the message is there, so the second read depends on the
 * first.
 */
const describeMessage = (read: Read, id: string) => {
  const message = read("getMessage", { id })
  if (!message) return undefined
  const creator = read("getUser", { id: message.creatorId })
  return { text: message.content?.message, creator: creator?.name }
}

test("a row renders only changes of the values that it shows, and simultaneous ones together", async () => {
  const results = drawHook(() => useLive(describeMessage, "joined"))
  api.db.save("User", { id: "eve", name: "Eve", created: new Date(), recipient: "+4915199" })
  add("joined", "hall", { creatorId: "eve", ...saying("Hello") })
  await vi.waitFor(() => expect(results[0]).toEqual({ text: "Hello", creator: "Eve" }))
  // Neither `about` nor `views` is part of the described value, so these two changes must not add
  // a drawing.
  api.db.save("User", { id: "eve", about: "Cooks" })
  change("joined", { views: 2 })
  await drawn()
  // Both records change without a pause in between, and a single drawing has to show both new
  // values.
  change("joined", saying("Bye"))
  api.db.save("User", { id: "eve", name: "Eva" })
  await drawn()
  api.db.delete("Message", "joined")
  await drawn()
  // From the bottom: before the message is stored, after it, after the joint change, and after the
  // deletion.
  expect(results).toEqual([
    undefined,
    { text: "Bye", creator: "Eva" },
    { text: "Hello", creator: "Eve" },
    undefined,
  ])
})

test("a row fetches what its record refers to when the record arrives", async () => {
  // The request fails at once, as the test is only about whether it is sent, and how often.
  const getUser = vi.spyOn(api.http, "getUserById").mockRejectedValue(new Error("offline"))
  // The message isn't stored yet, so at this point there is no creator to ask for.
  drawHook(() => useLive(describeMessage, "arriving"))
  add("arriving", "hall", { creatorId: "unknown" })
  await vi.waitFor(() => expect(getUser).toHaveBeenCalledExactlyOnceWith("unknown"))
  getUser.mockRestore()
})

test("the copy of the viewer doesn't update", async () => {
  const results = drawHook(() => useGetViewer(false).data)
  const { id, name } = api.getCurrentUser()!
  api.db.save("User", { id, name: "Eve" })
  await drawn()
  // The array must match in length too, so this also proves that there was just one drawing, with
  // the old name.
  expect(results).toMatchObject([{ id, name, visibleAs: name }])
})

test("a hook reads again for a new value, but not for a new object with the same value", async () => {
  const getMessages = vi.spyOn(api, "getMessagesByIds")
  let ids = ["row1"]
  // Each drawing copies this into a new array, so the first two differ in identity but not in
  // content.
  const draw = () =>
    render(<Probe useHook={() => useGetMessagesByIds({ ids: [...ids] })} onDraw={() => {}} />)
  draw()
  draw()
  expect(getMessages).toHaveBeenCalledTimes(1)
  ids = ["row1", "row2"]
  draw()
  expect(getMessages).toHaveBeenCalledTimes(2)
})
