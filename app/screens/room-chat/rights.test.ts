/*
 * Checks which footer `getChatRights` chooses and whether messages can be acted on, with one row
 * for each situation. A row overrides parts of a described room, topic and mode, and its empty
 * objects leave the defaults as they are.
 */
import { expect, test } from "vitest"
import { InactiveTopicType, RoomType, SHOP_TOPIC_ID } from "@/foundation"
import { describeChat } from "@/testing/chat"
import { getChatRights } from "./rights"

const channel = { type: RoomType.CHANNEL }
const peeked = { isPeeked: true }
const unfollowed = { inactiveMode: InactiveTopicType.UNFOLLOWED }
const deleted = { inactiveMode: InactiveTopicType.DELETED }

test.each([
  ["a group", {}, {}, {}, "composer", true],
  ["a channel", channel, {}, {}, "none", true],
  ["the shop", {}, { id: SHOP_TOPIC_ID }, {}, "none", false],
  ["a search", {}, {}, { isSearching: true }, "none", true],
  ["a room that the viewer hasn't joined", peeked, {}, {}, "join", false],
  ["comments in such a room", peeked, {}, { isCommentsMode: true }, "joinToComment", false],
  ["a topic left by the viewer", {}, {}, unfollowed, "follow", false],
  ["a deleted topic", {}, {}, deleted, "restore", false],
])("%s", (_, room, topic, mode, footer, isActionsAvailable) => {
  // The row's mode is spread last, so `isSearching: true` replaces the default false.
  const shown = { isCommentsMode: false, isSearching: false, ...mode }
  const rights = getChatRights({ ...describeChat(room, topic), ...shown })
  expect(rights).toMatchObject({ footer, isActionsAvailable })
})
