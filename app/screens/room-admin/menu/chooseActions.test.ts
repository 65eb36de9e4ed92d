/*
 * Checks the room's menu for each kind of room and viewer. Every case changes a few fields of a
 * sample room or of the viewer, and compares the resulting actions, joined by spaces, with the
 * expected line. The order of the entries is thus checked along with their presence.
 */
import { expect, test } from "vitest"
import { RoomType, UserType } from "@/foundation"
import { describeChat } from "@/testing/chat"
import { chooseActions } from "./chooseActions"

const { CHANNEL, DIRECT, SUPPORT, PRIVATE, NOTIFICATION_CHANNEL } = RoomType
/**
 * Makes the viewer the creator, since every case looks through the eyes of "me".
 */
const MINE = { creatorId: "me" }

// The columns are the name, the changes to the room, the changes to the viewer and the expected
// menu. The direct room is also created by the viewer, which shows that it still offers blocking
// and not closing.
test.each([
  ["a member", {}, {}, "search share info mute donate topics members media leave report"],
  ["an admin", { admins: ["me"] }, {}, "search share info mute donate topics members media leave"],
  ["the owner", MINE, {}, "search share info mute topics members media close comments"],
  [
    "a closed room",
    { opened: false },
    {},
    "search info mute donate topics members media leave report",
  ],
  [
    "a visitor without membership",
    { isPeeked: true },
    {},
    "search share info topics members media report",
  ],
  ["a guest", {}, { type: UserType.GUEST }, "search share info mute donate topics"],
  [
    "a channel",
    { type: CHANNEL, donationsOn: false },
    {},
    "search share info mute topics members media leave report",
  ],
  ["a direct room", { type: DIRECT, ...MINE }, {}, "search share info mute topics media block"],
  [
    "the support room",
    { type: SUPPORT, donationsOn: false },
    {},
    "search share mute topics media leave",
  ],
  ["the notification channel", { type: NOTIFICATION_CHANNEL }, {}, "search topics media"],
  [
    "the notification channel, for a guest",
    { type: NOTIFICATION_CHANNEL },
    { type: UserType.GUEST },
    "search topics",
  ],
  ["a private room", { type: PRIVATE }, {}, ""],
])("the menu of a room: %s", (_, room, viewer, expected) => {
  // All handlers count as passed, so an entry is missing only because of the room or the viewer.
  const actions = chooseActions({
    room: describeChat(room).room,
    viewer: { id: "me", type: UserType.USER, ...viewer },
    isShowRoomInfo: true,
    can: { leave: true, close: true, toggleComment: true },
  })
  expect(actions.join(" ")).toBe(expected)
})
