/*
 * Draws list rows in a browser and checks what they show and what they pass to their handlers. The
 * tests find elements as a user would, mostly by role and accessible name, so a changed label or
 * `testID` can break them. Handlers are mocks: `on` is shared by several tests, while the forward
 * target has its own two.
 */
import type { ReactNode } from "react"
import { Text, View } from "react-native"
import { beforeEach, expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { render } from "@/testing/render"
import { RenderedMembersListItemSwipeable } from "../unused"
import { InvitationsList, RoomsList, TopicsList, UsersList } from "."

const on = vi.fn()
// The tests below count calls of `on` or compare its whole call list, so calls left from an
// earlier case would make them fail.
beforeEach(() => {
  on.mockReset()
})

const draw = (element: ReactNode) => render(<View style={{ width: "100%" }}>{element}</View>)
const { swipeableAction } = TopicsList

test.each([
  [<RoomsList.VerticalListItem key="" id="7" name="Chess" onPressAction={on} />, "Info", "INFO"],
  [
    <TopicsList.VerticalListItem key="" id="7" name="News" onPressAction={on} />,
    "Unfollow Topic",
    swipeableAction.UNFOLLOW,
  ],
  [
    <UsersList.VerticalListItem key="" id="7" visibleAs="Ann" onPressAction={on} />,
    "message",
    "MESSAGE",
  ],
  [
    <RenderedMembersListItemSwipeable key="" id="7" name="Ann" onPressAction={on} />,
    "message",
    "_MESSGE_",
  ],
])("swipe actions report their keys (%#)", async (row, label, key) => {
  draw(row)
  // The actions are reached with the keyboard, so no drag has to be simulated.
  await userEvent.keyboard("{Tab}{ArrowLeft}")
  // Without `exact`, a name would also match as a part of a longer one and in any letter case.
  await page.getByRole("button", { name: label, exact: true }).click()
  expect(on).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ id: "7", action: expect.objectContaining({ key }) }),
  )
})

test("a forward target expands, and pressing its name selects its first topic", async () => {
  const [onTopicPress, onToggleRoom] = [vi.fn(), vi.fn()]
  const room = { id: "1", name: "Chess" }
  const topics = [
    { id: "2", name: "General" },
    { id: "3", name: "News" },
  ]
  const button = (name: string) => page.getByRole("button", { name })
  const drawRow = (props: object) =>
    draw(
      <RoomsList.ForwardMessageListItem
        room={room}
        topics={topics}
        onTopicPress={onTopicPress}
        onToggleRoom={onToggleRoom}
        {...props}
      />,
    )
  // The selected topic "Elsewhere" is not among the row's topics, so the expected name below
  // contains only #General and #News.
  drawRow({ canToggleTopics: true, selectedTopics: [...topics, { id: "4", name: "Elsewhere" }] })
  const first = button("Chess #General #News")
  await expect.element(first).toHaveAttribute("aria-pressed", "true")
  await first.click()
  expect(onTopicPress).toHaveBeenLastCalledWith(topics[0])
  expect(onToggleRoom).not.toHaveBeenCalled()
  await button("Choose topics, Chess").click()
  // The argument tells the two directions apart: a collapsed row passes its room, and an expanded
  // one, as below, passes nothing.
  expect(onToggleRoom).toHaveBeenLastCalledWith(room)

  drawRow({ canToggleTopics: true, isShowTopics: true })
  await button("Choose topics, Chess").click()
  expect(onToggleRoom).toHaveBeenLastCalledWith()
  await page.getByRole("checkbox", { name: "News" }).click()
  expect(onTopicPress).toHaveBeenLastCalledWith(topics[1])

  // These props are spread last, so they replace the default topics and leave only "News".
  drawRow({ topics: topics.slice(1), isAddCreateTopic: true })
  await page.getByRole("checkbox", { name: "Create a new topic" }).click()
  expect(onTopicPress).toHaveBeenLastCalledWith({ id: "__create_topic__" })
  drawRow({ topics: topics.slice(1) })
  await button("Chess").click()
  expect(onTopicPress).toHaveBeenLastCalledWith(topics[1])
})

test("a topic's tab reports its position, and shows the unread count only while inactive", async () => {
  const drawTab = (isActive: boolean) =>
    draw(
      <TopicsList.HorizontalListItem
        id="2"
        name="News"
        muted
        isLocked
        unreadCounter={140}
        isActive={isActive}
        measureTopicView={on}
      />,
    )
  // While inactive, the 140 unread messages appear as "99+".
  drawTab(false)
  const tab = page.getByRole("tab")
  await expect.element(tab).toHaveTextContent("News99+")
  const { width, height } = tab.element().getBoundingClientRect()
  // The measuring happens in a callback, so the test polls until the call has arrived.
  await expect
    .poll(() => on)
    .toHaveBeenCalledWith({ x: 0, y: 0, pageX: 0, pageY: 0, width, height })
  drawTab(true)
  // The pattern is anchored because a plain string would also match as a part of "News99+".
  await expect.element(tab).toHaveTextContent(/^News$/)
  // "Chat paused" is the label of the lock icon. The muted icon adds nothing, because it needs an
  // unread count of 0.
  await expect.element(tab).toHaveAccessibleName("News Chat paused")
  await expect.element(page.getByTestId("more_icon")).toBeVisible()
})

// The cases go through the priorities: four minutes ago still counts as online, an older visit
// gives a date, `about` hides `lastSeen`, and a rendered element hides `about`.
test.each([
  [{ lastSeen: new Date(Date.now() - 240_000) }, "Online"],
  [{ lastSeen: new Date(2024, 4, 12) }, "5/12/2024"],
  [{ lastSeen: new Date(), about: "Plays chess", description: "Admin" }, "AdminPlays chess"],
  [
    { about: "Plays chess", renderSecondaryInformation: () => <Text>Follows you</Text> },
    "Follows you",
  ],
  [{}, ""],
])("a user's row shows the available information (%#)", async (props, expected) => {
  draw(<UsersList.VerticalListItem id="1" visibleAs="Ann" {...props} />)
  // The first "A" is the initial that the avatar shows without a picture.
  await expect.element(page.getByTestId("Ann")).toHaveTextContent(`AAnn${expected}`)
})

test("accepting or declining an invitation reports its ids", async () => {
  draw(
    <InvitationsList.VerticalListItem
      id="1"
      roomId="2"
      name="Chess"
      onPressAccept={on}
      onPressDecline={on}
    />,
  )
  await page.getByText("Accept").click()
  await page.getByText("Reject").click()
  // Accepting reports only the room, while declining also reports the invitation's own id.
  expect(on.mock.calls).toEqual([[{ roomId: "2" }], [{ id: "1", roomId: "2" }]])
})
