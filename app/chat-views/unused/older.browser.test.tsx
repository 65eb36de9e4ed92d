/*
 * Renders the older list and the row of a group in a browser, and checks them by what a user sees,
 * presses and swipes. `write` builds a message by Ann, and `draw` shows messages to Ann herself
 * unless a test passes its own `itemProps`, which replace the default whole. `Messages` is used
 * instead of `draw` where the open row has to be kept in state.
 */
import { useState } from "react"
import { afterEach, expect, type Mock, test, vi } from "vitest"
import { page } from "vitest/browser"
import { signInForAll } from "@/data/hooks/testSession"
import { MessageState, MessageType, RoomType } from "@/foundation"
import { mediaDirectory, writeFile } from "@/platform/files"
import { putFinger } from "@/testing/fingers"
import { makePicture, makeVideo } from "@/testing/media"
import { render } from "@/testing/render"
import { type GroupsListItemProps, List, type ListProps, RenderedGroupsListItem } from "."

signInForAll()
afterEach(() => vi.restoreAllMocks())

const ann = { id: "12", name: "Ann" }
/**
 * The date is made from local parts, so the hour is 14 in any time zone. The check for "PM" relies
 * on that.
 */
const write = (id: string, values = {}) => ({
  id,
  type: MessageType.TEXT as MessageType,
  creator: ann,
  created: new Date(2024, 3, 5, 14, 7).toISOString(),
  content: { message: `Message ${id}` },
  state: MessageState.NEW as MessageState | undefined,
  ...values,
})
type Message = ReturnType<typeof write>
const draw = (data: Message[], props?: Partial<ListProps<Message>>) =>
  render(<List data={data} itemProps={{ viewerId: "12" }} {...props} />)

const rows = () => page.getByTestId("message_container")
const keep = async (name: string, content: Blob) => {
  await writeFile(`${mediaDirectory}/${name}`, content)
  return { url: `${mediaDirectory}/${name}` }
}

test("each item has one row, whose own props override the common ones", async () => {
  const onPressItem = vi.fn()
  // Five items give two message rows: the second repeats the id "1" and is dropped, ROOM_CREATED
  // has no row, and USER_LEFT becomes a line without this test id.
  const data = [
    write("1", { state: undefined }),
    write("1", { content: { message: "Again" } }),
    write("2", { type: MessageType.ROOM_CREATED }),
    write("3", { type: MessageType.USER_LEFT }),
    write("4", { state: MessageState.REMOVED, error: true, reactions: [{ content: "👍" }] }),
  ]
  // Ann isn't the common viewer "1", but she is the viewer "12" of the first row, so only that row
  // shows the viewer's own message.
  draw(data, { onPressItem, itemPropsByIndex: [{ viewerId: "12" }], itemProps: { viewerId: "1" } })
  await expect.element(page.getByText("Ann left")).toBeVisible()
  expect(rows().elements()).toHaveLength(2)
  await expect.element(page.getByTestId("clock-bold")).toBeVisible()
  await rows().nth(1).click()
  expect(onPressItem).not.toHaveBeenCalled()
  // The notice directly follows the time and ends the row, so no reaction may come after it.
  expect(rows().nth(1).element().textContent).toMatch(/PMMessage has been deleted$/)
  await page.getByText("Message 1").click()
  const event = { id: "1", isReplay: false, isForwarded: false }
  expect(onPressItem).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining(event),
    expect.anything(),
  )
})

test("reactions can be added and removed, and a failed message is sent again unchanged", async () => {
  const [onReactionPress, onResend] = [vi.fn(), vi.fn()]
  // Spreading splits the string by code points, so each of the 12 emojis becomes one reaction. Its
  // index is its only member: the viewer "3" has chosen 😃 but not 😀.
  const reactions = [..."😀😁😂😃😄😅😆😇😈😉😊😋"].map((content, index) => ({
    content,
    count: 1,
    members: [index],
  }))
  // Both the room and the topic differ from those of the message, because `findForwarded` takes a
  // single equal id as the sign of a reply.
  const original = { creator: 13, roomId: "2", topic: "20", content: { message: "Far away" } }
  draw([write("1", { reactions, error: true, roomId: "1", content: { original } }), write("2")], {
    itemProps: { viewerId: "3", onReactionPress, onResend },
  })
  await expect.element(page.getByTestId("more_reactions")).toHaveTextContent("+2")
  await page.getByRole("button", { name: "😃 1" }).click()
  await page.getByRole("button", { name: "😀 1" }).click()
  await page.getByTestId("add_reaction").click()
  // Pressing the viewer's own reaction asks to remove it, and pressing another asks to add it. The
  // add button names no reaction.
  expect(onReactionPress.mock.calls).toEqual([
    [{ id: "1", reaction: "😃", isAdd: false }],
    [{ id: "1", reaction: "😀", isAdd: true }],
    [{ id: "1" }],
  ])
  await expect.element(page.getByText("Far away")).toBeVisible()
  await page.getByRole("button", { name: "Try again" }).click()
  // The row shows the content of the original, but the event carries the message's own content, so
  // it is sent as a forward again.
  expect(onResend).toHaveBeenCalledWith(expect.objectContaining({ content: { original } }))
})

test("pictures and videos open in a viewer", async () => {
  // The last attachment has no address, as during an upload, and must not disturb the other two.
  const attachments = [
    await keep("a.jpg", await makePicture()),
    await keep("b.mp4", await makeVideo()),
    {},
  ]
  draw([write("1", { type: MessageType.ATTACHMENT, content: { attachments } })])
  const viewer = page.getByRole("dialog")
  await page.getByRole("button", { name: "Media message" }).click()
  await vi.waitFor(() => expect(viewer.element().querySelector("img")).toBeTruthy())
  await viewer.getByRole("button", { name: "Go back" }).click()
  // The dialog has to be gone before the next press, or the search for the video could look into
  // the old one.
  await expect.element(viewer).not.toBeInTheDocument()
  await page.getByRole("button", { name: "Video message" }).click()
  await vi.waitFor(() => expect(viewer.element().querySelector("video")).toBeTruthy())
  await viewer.getByRole("button", { name: "Go back" }).click()
  await expect.element(viewer).not.toBeInTheDocument()
})

/** Stores which row is open, as a screen does. */
const Messages = ({
  onChange,
  ...rest
}: {
  onChange: (id?: string) => void
  onPressAction: Mock
}) => {
  // Both rows get the same id, so opening one closes the other.
  const [activeSwipedMessageId, setActive] = useState<string>()
  const onChangeActiveSwipe = (id?: string) => {
    setActive(id)
    onChange(id)
  }
  const itemProps = { activeSwipedMessageId, onChangeActiveSwipe }
  return <List data={[write("1"), write("2")]} itemProps={itemProps} {...rest} />
}

test("only one row is open at a time, and its action quotes the message", async () => {
  const [onChange, onPressAction] = [vi.fn(), vi.fn()]
  render(<Messages onChange={onChange} onPressAction={onPressAction} />)
  const swipe = async (index: number) => {
    const finger = await putFinger(rows().nth(index).element())
    await finger.moveTo({ dx: -120 })
    await finger.lift()
  }
  await swipe(0)
  await swipe(1)
  const quote = page.getByRole("button", { name: "Quote" })
  // The first row may still be closing, so this waits until a single button is left.
  await vi.waitFor(() => expect(quote.elements()).toHaveLength(1))
  expect(onChange.mock.lastCall).toEqual(["2"])
  await quote.click()
  expect(onPressAction).toHaveBeenCalledWith({ key: "quote", id: "2" })
  // Using the action closes the row, which is reported as undefined.
  await vi.waitFor(() => expect(onChange.mock.lastCall).toEqual([undefined]))
})

test("a direct chat shows the other member, and an invitation can't be pressed", async () => {
  const onPressItem = vi.fn()
  // The viewer is "1", so the row takes its name from Ann and not from the room. The counters add
  // up to 5, where the topic without one counts as 0.
  const room: GroupsListItemProps = {
    id: "1",
    name: "Room",
    type: RoomType.DIRECT,
    members: [{ id: "1", name: "Me" }, ann],
    viewer: { id: "1" },
    topics: [{ unreadCounter: 2 }, {}, { unreadCounter: 3 }],
    onPressItem,
  }
  render(<RenderedGroupsListItem {...room} />)
  await page.getByText("Ann").click()
  expect(onPressItem).toHaveBeenCalledExactlyOnceWith({ id: "1" })
  await expect.element(page.getByText("5")).toBeVisible()
  // The viewer is the only member now, so there is no companion and the room's own name appears.
  render(<RenderedGroupsListItem {...room} members={[{ id: "1" }]} invited invitedBy="Ben" />)
  await expect.element(page.getByText("Ben invites you", { exact: false })).toBeVisible()
  await page.getByText("Room").click()
  expect(onPressItem).toHaveBeenCalledOnce()
})
