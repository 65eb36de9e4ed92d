/*
 * Renders a list of a thousand rooms in a real browser and checks that a new message redraws just
 * one row. The records go straight into the local store, a Profiler around each row notes its
 * updates, and the test waits for the list to settle before it saves the new message. At the end,
 * it presses the row and checks where that leads.
 */
import { Profiler } from "react"
import { expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { api, signInForAll } from "@/data/hooks/testSession"
import { TopicType } from "@/foundation"
import { RowList } from "@/platform/lists"
import { Navigation } from "@/platform/navigation"
import { render } from "@/testing/render"
import { RoomsListItem } from "./RoomsListItem"

signInForAll()

const ROOMS = Array.from({ length: 1000 }, (_, index) => `room${index}`)
/**
 * Months count from 0, so 4 is May, and the row shows 5/12/2024. Noon is earlier than now, which
 * makes the later message the newer one.
 */
const [now, noon] = [new Date(), new Date(2024, 4, 12, 12)]
const record = { created: now, modified: now, creatorId: "ann" }

/**
 * The room's id is part of the message's id, which keeps ids distinct across rooms. The topic's id
 * has to match the topics saved in the test.
 */
const message = (roomId: string, id: string, text: string, created = noon) => ({
  ...record,
  id: `${roomId} ${id}`,
  created,
  roomId,
  topicId: `${roomId} topic`,
  content: { message: text },
})

test("a new message renders only the row of its room, and none of the other thousand", async () => {
  api.db.save("User", { id: "ann", name: "Ann", created: now, recipient: "+49151" })
  api.db.save(
    "Room",
    ROOMS.map((id) => ({ ...record, id, name: id })),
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
  // Collects the ids of rows that render again. First renders have the phase "mount" and are left
  // out.
  const drawn: string[] = []
  render(
    <RowList
      rows={ROOMS}
      keyOf={(id) => id}
      renderRow={(id) => (
        <Profiler id={id} onRender={(id, phase) => phase === "update" && drawn.push(id)}>
          <RoomsListItem roomId={id} />
        </Profiler>
      )}
      rowHeight={72}
      placeholder="data:,"
    />,
  )
  const row = page.getByTestId("list_item").filter({ has: page.getByTestId("room3") })
  await expect.element(row).toHaveTextContent("#NewsAnn: Hello5/12/2024")
  // Only the rows near the visible part are in the page, not all thousand.
  expect(page.getByTestId("list_item").elements().length).toBeLessThan(40)

  // The list moves the rows when it knows their height.
  while (drawn.splice(0).length) await new Promise((resolve) => setTimeout(resolve, 300))
  api.db.save("Message", message("room3", "2", "See #you at https://a.example", now))
  await expect.element(row).toHaveTextContent("Ann: See #you at https://a.example")
  // Leaves time for needless renders of other rows to show up before the check.
  await new Promise((resolve) => setTimeout(resolve, 100))
  // The row may render more than once, so the ids are compared as a set.
  expect(new Set(drawn)).toEqual(new Set(["room3"]))

  const navigate = vi.spyOn(Navigation, "navigate").mockImplementation(async () => {})
  // A press on the tag inside the message must open the chat like a press elsewhere on the row.
  await row.getByText("#you").click({ force: true })
  const chat = { roomId: "room3", topicId: "room3 topic" }
  expect(navigate).toHaveBeenCalledExactlyOnceWith("RoomChat", chat)
})
