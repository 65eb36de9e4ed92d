import { Query } from "@/data/protocol"
import { MESSAGE_USER_TYPES } from "@/foundation"
import { NOT_GONE } from "./situations"

const BY_USERS = `(${Query.OR("type", MESSAGE_USER_TYPES)})`
const NO_NOTICE = 'type != "APPOINTMENT_REMINDER" AND type != "MESSAGE_MOVED"'

export const LISTED = `state != "DRAFT" AND ${NOT_GONE} AND ${NO_NOTICE}`
export const FOR_SALE = '(type == "SHOP_PRODUCT" OR paymentRule == "PAID")'
export const UNREAD = `read == false AND ${BY_USERS} AND state != "DRAFT" AND ${NOT_GONE}`
/** Comments are only visible in their topic, so opening the room would not mark them as read. */
export const UNREAD_IN_ROOM = `isComment == false AND ${UNREAD}`
export const WRITTEN = `isComment == false AND ${NOT_GONE} AND ${BY_USERS}`
export const FOUND = `state != "DRAFT" AND state != "SENDING" AND ${NOT_GONE} AND ${NO_NOTICE}`
export const SENT =
  'state != "DRAFT" AND state != "SENDING" AND state != "REMOVED" AND state != "FAILED"'

/**
 * A pattern that finds a text only in the visible parts of a message. The stored content also
 * contains addresses, field names and ids, even within the text: those of mentioned people.
 */
export const showing = (text: string): string =>
  `"(?:message|preview|caption|name|roomName|planName)":"(?:${MENTIONED_ID}|(?!${MENTIONED_ID})[^"\\\\]|\\\\.)*?${literal(text)}`

const MENTIONED_ID = "(?:ºº|º_º)\\d+\\$"

/** A pattern that finds exactly this text in JSON. */
export const literal = (text: string): string =>
  asJSON(text).replace(/[\\^$.*+?()[\]{}|/]/g, "\\$&")

/** Escapes a text like in JSON, without the quotes. */
export const asJSON = (text: string): string => JSON.stringify(text).slice(1, -1)
