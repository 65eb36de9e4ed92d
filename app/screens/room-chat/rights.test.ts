import { expect, test } from "vitest"
import { InactiveTopicType, RoomType, SHOP_TOPIC_ID, TopicType } from "@/foundation"
import { getRoomRights } from "./rights"

const ROOM = {
  type: RoomType.GROUP as RoomType,
  creatorId: "creator",
  admins: ["creator", "admin"],
  assistants: ["assistant"],
  isPeeked: false,
  donationsOn: true,
}
const channel = { type: RoomType.CHANNEL }
const notices = { type: RoomType.NOTIFICATION_CHANNEL }
const peeked = { isPeeked: true }
const unlisted = { admins: ["admin"] }

const locked = { isLocked: true }
const shop = { id: SHOP_TOPIC_ID }
const comments = { type: TopicType.Comment }

const unfollowed = { inactiveMode: InactiveTopicType.UNFOLLOWED }
const deleted = { inactiveMode: InactiveTopicType.DELETED }

/** Runs the room, writes, acts on messages, gives money: a letter for each that is allowed. */
const summarise = ({
  isCreatorOrAdmin,
  canWriteMessage,
  isActionsAvailable,
  canDonate,
  footer,
}: ReturnType<typeof getRoomRights>) => {
  const rights = { r: isCreatorOrAdmin, w: canWriteMessage, a: isActionsAvailable, m: canDonate }
  const letters = Object.entries(rights).map(([letter, has]) => (has ? letter : "-"))
  return `${letters.join("")} ${footer}`
}

test.each([
  ["member", {}, {}, {}, "-wam composer"],
  ["admin", {}, {}, {}, "rwam composer"],
  ["creator", {}, {}, {}, "rwa- composer"],
  ["member", { donationsOn: false }, {}, {}, "-wa- composer"],
  ["member", {}, locked, {}, "--am locked"],
  ["assistant", {}, locked, {}, "rwam composer"],
  ["creator", unlisted, locked, {}, "--a- locked"],
  ["member", channel, {}, {}, "--am readOnly"],
  ["admin", channel, {}, {}, "rwam composer"],
  ["member", channel, comments, { isCommentsMode: true }, "-wam composer"],
  ["member", channel, { ...comments, ...locked }, { isCommentsMode: true }, "--am locked"],
  ["admin", notices, {}, {}, "---- readOnly"],
  ["admin", {}, shop, {}, "r--m readOnly"],
  ["member", {}, {}, { isSearching: true }, "-wam readOnly"],
  ["member", peeked, {}, {}, "-w-- join"],
  ["member", { ...peeked, ...channel }, {}, {}, "---- join"],
  ["member", peeked, comments, { isCommentsMode: true }, "-w-- joinToComment"],
  ["member", {}, {}, unfollowed, "-w-m follow"],
  ["admin", {}, {}, deleted, "rw-m restore"],
])("%s, room %o, topic %o, shown %o: %s", (viewer, room, topic, shownAs, expected) => {
  const rights = getRoomRights({ ...ROOM, ...room }, { id: "1", ...topic }, viewer, shownAs)
  expect(summarise(rights)).toBe(expected)
  expect(rights.assistantFor).toBe(viewer === "assistant" ? "creator" : undefined)
})
