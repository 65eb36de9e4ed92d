import { LegendList } from "@legendapp/list/react-native"
import { memo, Profiler, useMemo } from "react"
import { expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import {
  useGetDraftMessage,
  useGetLastUserMessage,
  useGetRoom,
  useGetTopic,
  useGetUnreadMessagesCounter,
  useGetUser,
} from "@/data/hooks"
import { api, signInForAll } from "@/data/hooks/testScreen"
import { TopicType } from "@/foundation"
import { render } from "@/testing/render"
import { RoomsList } from "."

signInForAll()

const ROOMS = Array.from({ length: 1000 }, (_, index) => `room${index}`)
const [now, noon] = [new Date(), new Date(2024, 4, 12, 12)]
const record = { created: now, modified: now, creatorId: "ann" }

const message = (roomId: string, id: string, text: string, created = noon) => ({
  ...record,
  id: `${roomId} ${id}`,
  created,
  roomId,
  topicId: `${roomId} topic`,
  content: { message: text },
})

const onPressItem = vi.fn()

/** A row like those in the list of rooms, with the same queries. */
const LiveRow = memo(({ roomId }: { roomId: string }) => {
  const { data: room } = useGetRoom({ id: roomId })
  const draft = useGetDraftMessage({ roomId })
  const { data: newest } = useGetLastUserMessage({ roomId })
  const { data: unread } = useGetUnreadMessagesCounter({ roomId })
  const shown = draft ?? newest
  const { data: topic } = useGetTopic({ id: shown?.topicId })
  const { data: creator } = useGetUser({ id: shown?.creatorId }, false)
  const content = useMemo(() => shown?.content, [shown])
  return (
    <RoomsList.VerticalListItem
      id={roomId}
      name={room?.name}
      type={room?.type}
      muted={room?.muted}
      unreadCounter={unread}
      messageContent={content}
      messageState={shown?.state}
      messageCreatorName={creator?.visibleAs}
      messageTopicName={topic?.name}
      messageDate={shown?.created.toString()}
      onPressItem={onPressItem}
    />
  )
})

test("a new message renders only the row of its room, and none of the other thousand", async () => {
  api.db.save("User", { id: "ann", name: "Ann", created: now, recipient: "+49151" })
  api.db.save(
    "Room",
    ROOMS.map((id) => ({ ...record, id, name: id, metaSynced: now })),
  )
  api.db.save(
    "Topic",
    ROOMS.map((id) => ({
      ...record,
      id: `${id} topic`,
      roomId: id,
      name: "News",
      type: TopicType.Standard,
    })),
  )
  api.db.save(
    "Message",
    ROOMS.map((id) => message(id, "1", "Hello")),
  )
  const drawn: string[] = []
  render(
    <LegendList
      data={ROOMS}
      keyExtractor={(id) => id}
      renderItem={({ item }) => (
        <Profiler id={item} onRender={(id) => drawn.push(id)}>
          <LiveRow roomId={item} />
        </Profiler>
      )}
      style={{ flex: 1 }}
    />,
  )
  const row = page.getByTestId("list_item").filter({ hasText: "room3" })
  await expect.element(row).toHaveTextContent("#NewsAnn: Hello5/12/2024")
  expect(page.getByTestId("list_item").elements().length).toBeLessThan(40)

  await new Promise((resolve) => setTimeout(resolve, 300))
  drawn.length = 0
  api.db.save("Message", message("room3", "2", "See #you at https://a.example", now))
  await expect.element(row).toHaveTextContent("Ann: See #you at https://a.example")
  await new Promise((resolve) => setTimeout(resolve, 100))
  expect(new Set(drawn)).toEqual(new Set(["room3"]))

  await row.getByText("#you").click({ force: true })
  expect(onPressItem).toHaveBeenCalledExactlyOnceWith({ id: "room3" })
})

test("the time of a message becomes a date at midnight", async () => {
  vi.useFakeTimers({
    now: new Date(2024, 4, 12, 23, 59),
    toFake: ["Date", "setTimeout", "clearTimeout"],
  })
  const date = new Date(2024, 4, 12, 23, 50).toString()
  render(<RoomsList.VerticalListItem id="1" name="Chess" messageDate={date} />)
  const row = page.getByTestId("list_item").element()
  expect(row.textContent).toContain("11:50")
  vi.advanceTimersByTime(61_000)
  vi.useRealTimers()
  await expect.poll(() => row.textContent).toContain("5/12/2024")
})
