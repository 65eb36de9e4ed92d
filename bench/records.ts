/*
 * Describes the messages, users and rooms that the benchmarks store. Messages refer to their room
 * and creator by plain IDs, so `search.ts` can open a database with `Message` alone.
 */
import { boolean, date, double, link, recordClass, text, textList } from "@/platform/database"

export class Message extends recordClass("Message", "id", {
  id: text(),
  uuid: text({ optional: true, indexed: true }),
  created: date(),
  modified: date(),
  _content: text({ optional: true }),
  state: text({ optional: true }),
  type: text({ default: "TEXT", indexed: true }),
  creatorId: text({ indexed: true }),
  roomId: text({ indexed: true }),
  topicId: text({ optional: true, indexed: true }),
  mentions: textList(),
  originalId: text({ optional: true, indexed: true }),
  read: boolean({ default: false }),
  isDonated: boolean({ default: false }),
  isComment: boolean({ default: false }),
  commentsEnabled: boolean({ default: true }),
  viewCost: double({ optional: true }),
  currency: text({ optional: true }),
  paymentRule: text({ default: "FREE", indexed: true }),
}) {}

export class User extends recordClass("User", "id", {
  id: text(),
  name: text({ optional: true, indexed: true }),
  created: date(),
}) {}

/**
 * `link` gets the name that `Message` passes to `recordClass`. The type parameter doesn't exist at
 * run time, so the two strings have to agree.
 */
export class Room extends recordClass("Room", "id", {
  id: text(),
  name: text({ optional: true, indexed: true }),
  topics: textList(),
  lastMessage: link<Message>("Message"),
}) {}
