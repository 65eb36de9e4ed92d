import { type EventType, type MessageType, safeJSONParse } from "@/foundation"

/** The event that a notification is about, and the place where it happened. */
export type NotifiedEvent = {
  event?: EventType
  /** The type, id and uuid of the message. Absent for other events. */
  type?: MessageType
  id?: string
  uuid?: string
  roomId?: string
  topicId?: string
  isComment: boolean
  /** Set for reminders of appointments. */
  appointmentId?: string
}

/**
 * Push messages carry the event as JSON text in `message`, which may be encoded twice. Notifications
 * made by the client carry the event itself. Returns nothing if the data can't be read.
 */
export const readNotification = (data: unknown): NotifiedEvent | undefined => {
  const frame = parse(parse((data as Fields | undefined)?.message ?? data)) as Fields | undefined
  if (typeof frame !== "object" || frame === null) return undefined
  const record = (frame.data ?? {}) as Fields
  return {
    event: frame.event as EventType | undefined,
    type: record.type as MessageType | undefined,
    id: toId(record.id),
    uuid: toId(record.uuid),
    roomId: toId(record.roomId) ?? toId((record.room as Fields | undefined)?.id),
    topicId: toId(record.topicId),
    isComment: record.isComment === true,
    appointmentId: toId((record.content as Fields | undefined)?.appointmentId),
  }
}

type Fields = Record<string, unknown>

const parse = (value: unknown) => (typeof value === "string" ? safeJSONParse(value) : value)

/** The server sends most ids as numbers. */
const toId = (value: unknown) => (value ? String(value) : undefined)
