import type { SocketFrame } from "@/data/protocol"
import { type AppointmentStatus, EventContentType, EventType } from "@/foundation"
import type { Api } from "../Api"

export type FrameHead = Omit<SocketFrame, "data">

/** Of the payloads, what is read here. Ids may come as numbers. */
type Payload = {
  id?: unknown
  status?: string
  movedFrom?: { isComment?: boolean; topicId?: unknown; roomId?: unknown }[]
  inviteId?: unknown
  response?: AppointmentStatus
  chainId?: unknown
  appointmentInviteId?: unknown
  appointmentId?: unknown
}

/** Hands a frame to the operation that stores it. One that fails holds nothing else up. */
export const applyFrame = (api: Api, data: unknown, frame: FrameHead): void => {
  if (frame.contentType === EventContentType.INVITE)
    attempt(() => api.updateInvitationFromEvent(data as never, frame))
  attempt(() => dispatch(api, data as never, frame))
}

const attempt = async (operation: () => unknown): Promise<void> => {
  try {
    await operation()
  } catch {
    // The next synchronisation brings what this frame would have changed.
  }
}

const dispatch = (api: Api, data: never, frame: FrameHead): unknown => {
  const { event, contentType } = frame
  switch (contentType) {
    case EventContentType.MESSAGE:
      return event === EventType.MESSAGE_REMOVED
        ? api.updateMessagesFromEvent(data, frame)
        : api.updateMessageFromEvent(data, frame)
    case EventContentType.PRODUCT:
      return event === EventType.PRODUCT_STATE_CHANGED
        ? api.updateRedEnvelopeFromEvent(data)
        : api.updateProductFromEvent(data)
    case EventContentType.MOVED_MESSAGES:
      return moveMessages(api, data)
    case EventContentType.MESSAGES_VIEWS:
      return api.updateMessagesViewsFromEvent(data, frame)
    case EventContentType.PAID_LIKE_STATISTIC:
    case EventContentType.PAID_POST_STATISTIC:
    case EventContentType.BOUGHT_PRODUCT_STATISTIC:
    case EventContentType.RED_ENVELOPE_STATISTIC:
      return api.updateMessagePaymentStatisticFromEvent(data)
    case EventContentType.PROFILE:
      return event === EventType.PROFILE_CHANGED && api.updateUserFromEvent(data)
    case EventContentType.TOPIC:
      return TOPIC_EVENTS.has(event) && api.updateTopicFromEvent(data)
    case EventContentType.REACTIONS:
      return api.updateReactionsFromEvent(data, frame)
    case EventContentType.ROOM:
      return api.updateRoomFromEvent(data, frame)
    default:
      return applyOther(api, data, frame)
  }
}

const TOPIC_EVENTS: ReadonlySet<EventType | undefined> = new Set([
  EventType.TOPIC_CREATED,
  EventType.TOPIC_DELETED,
  EventType.TOPIC_RESTORED,
  EventType.TOPIC_CHANGED,
])

const moveMessages = async (api: Api, data: never): Promise<void> => {
  const { db } = api
  await api.moveMessagesFromEvent(data)
  const { movedFrom = [] } = data as Payload
  const [first] = movedFrom
  if (!first?.isComment) return
  const topic = db.getById("Topic", String(first.topicId))
  const now = new Date().toISOString()
  for (const message of movedFrom)
    api.updateCommentsCount(topic, message as never, String(first.roomId), now)
}

const applyOther = (api: Api, data: never, frame: FrameHead): unknown => {
  const { event, contentType, requestId } = frame
  const payload = (data ?? {}) as Payload
  const isReceipt = contentType === EventContentType.RECEIPT && event === EventType.STATUS
  if (isReceipt && requestId && payload.status === "ERROR") {
    attempt(() => api.checkMessageErrorFromEvent(data, frame))
    attempt(() => api.checkReactionErrorFromEvent(data, frame))
  }
  if (contentType === EventContentType.APPOINTMENT_RESPONSE) {
    const invite = { id: String(payload.inviteId), response: payload.response }
    return api.updateAppointmentInvite(invite, payload.chainId)
  }
  if (contentType === EventContentType.APPOINTMENT_PAYMENT)
    return api.updateAppointmentInvite({
      id: String(payload.appointmentInviteId),
      appointmentId: String(payload.appointmentId),
      paymentState: "PAID",
    })
  if (event === EventType.APPOINTMENT_DELETED)
    return api.deleteAppointmentEntry(String(payload.id), Boolean(payload.chainId))
  const viewer = api.currentUser
  return viewer && api.db.safeSave("User", { id: viewer.id, lastSeen: new Date().toISOString() })
}
