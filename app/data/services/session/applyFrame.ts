/*
 * Turns a frame from the live connection into calls of the `Api` operations that store its
 * content. `applyFrame` starts the work and `dispatch` chooses a schema and an operation by
 * content type, leaving the less common types to `applyOther`. Each operation runs inside
 * `attempt`, which logs a failure instead of passing it on. Whether `onIncome` is emitted is
 * decided separately, from the raw data.
 */
import {
  AppointmentDeletionJSONSchema,
  AppointmentPaymentJSONSchema,
  AppointmentResponseJSONSchema,
  cast,
  type FrameHead,
  InvitationDatabaseJSONSchema,
  MessageDatabaseJSONSchema,
  MessagesViewsJSONSchema,
  MovedMessagesJSONSchema,
  PaymentStatisticsJSONSchema,
  ProductEventJSONSchema,
  ReceiptJSONSchema,
  RemovedMessagesJSONSchema,
  RoomEventJSONSchema,
  TopicDatabaseJSONSchema,
  UserDatabaseJSONSchema,
} from "@/data/protocol"
import { EventContentType, EventType, lookUp, type PaymentMessageType } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import type { Api } from "../Api"

/**
 * Casts the data of a frame by the schema of its content type, and calls the operation that stores
 * it. Malformed data or a failing operation doesn't affect the following frames.
 */
export const applyFrame = (api: Api, data: unknown, frame: FrameHead): void => {
  // Storing the invitation is an attempt of its own, so the `dispatch` below still notes that the
  // viewer is online if the invitation is malformed.
  if (frame.contentType === EventContentType.INVITE)
    attempt(frame, () =>
      api.updateInvitationFromEvent(cast(InvitationDatabaseJSONSchema, data), frame),
    )
  // Nothing waits for the attempt. The cast runs before `applyFrame` returns, but an asynchronous
  // operation may finish after the next frame has started.
  attempt(frame, () => dispatch(api, data, frame))
  if (mayReportIncome(data, frame)) api.emitter.emit("onIncome")
}

/** Some payments are only reported by a message, others only by the statistics of a message. */
const mayReportIncome = (data: unknown, { contentType }: FrameHead): boolean => {
  if (contentType !== EventContentType.MESSAGE) return PAYMENT_CONTENT.has(contentType)
  // The data has not been cast here and can be of any kind, even null. A message type that isn't
  // in the table, such as a plain text, reports no income.
  return lookUp(REPORTS_INCOME, (data as { type?: unknown } | null)?.type) ?? false
}

const PAYMENT_CONTENT: ReadonlySet<EventContentType> = new Set([
  EventContentType.PAID_LIKE_STATISTIC,
  EventContentType.PAID_POST_STATISTIC,
  EventContentType.BOUGHT_PRODUCT_STATISTIC,
  EventContentType.APPOINTMENT_PAYMENT,
])

/**
 * The `Record` type demands an entry for each payment type, so a new one needs a decision. With
 * `true` for a payment that also arrives as one of `PAYMENT_CONTENT`, `onIncome` would be emitted
 * twice.
 */
const REPORTS_INCOME: Record<PaymentMessageType, boolean> = {
  TIP_INCOME: true,
  DONATION_INCOME: true,
  SUBSCRIPTION_INCOME: true,
  REFERRAL_INCOME: true,
  PAY_FOR_APPOINTMENT: false,
  PAYMENT_RECEIPT: false,
  PRODUCT_RECEIPT: false,
  APPOINTMENT_RECEIPT: false,
  SUBSCRIPTION_RECEIPT: false,
  EMAIL_UPDATE: false,
  OPEN_RED_ENVELOPE: false,
  SOMEONE_OPEN_RED_ENVELOPE: false,
}

/** The next synchronisation fetches what a frame would have changed. */
const attempt = async (frame: FrameHead, operation: () => unknown): Promise<void> => {
  try {
    // The `await` brings rejected promises into the `catch`, next to errors that a cast throws
    // directly.
    await operation()
  } catch (error) {
    ignoreUnreachable(`apply a frame of the type ${frame.contentType}`)(error)
  }
}

/**
 * Returns what the operation returns, so that `attempt` can wait for it and catch its failure.
 */
const dispatch = (api: Api, data: unknown, frame: FrameHead): unknown => {
  const { event, contentType } = frame
  switch (contentType) {
    case EventContentType.MESSAGE:
      // A removal has a different shape from a message, so the event has to be checked before the
      // schema is chosen.
      return event === EventType.MESSAGE_REMOVED
        ? api.updateMessagesFromEvent(cast(RemovedMessagesJSONSchema, data))
        : api.updateMessageFromEvent(cast(MessageDatabaseJSONSchema, data, declaredOnly), frame)
    case EventContentType.PRODUCT:
      return event === EventType.PRODUCT_STATE_CHANGED
        ? api.updateRedEnvelopeFromEvent(cast(ProductEventJSONSchema, data))
        : api.updateProductFromEvent(cast(ProductEventJSONSchema, data))
    case EventContentType.MOVED_MESSAGES:
      return api.moveMessagesFromEvent(cast(MovedMessagesJSONSchema, data, declaredOnly))
    case EventContentType.MESSAGES_VIEWS:
      return api.updateMessagesViewsFromEvent(cast(MessagesViewsJSONSchema, data) ?? [], frame)
    case EventContentType.PAID_LIKE_STATISTIC:
    case EventContentType.PAID_POST_STATISTIC:
    case EventContentType.BOUGHT_PRODUCT_STATISTIC:
    case EventContentType.RED_ENVELOPE_STATISTIC:
      return api.updateMessagePaymentStatisticFromEvent(
        cast(PaymentStatisticsJSONSchema, data) ?? [],
      )
    case EventContentType.PROFILE:
      // Other events of this type end here. They don't reach `applyOther`, so they don't update
      // `lastSeen` either.
      if (event !== EventType.PROFILE_CHANGED) return
      return api.updateUserFromEvent(cast(UserDatabaseJSONSchema, data, declaredOnly))
    case EventContentType.TOPIC:
      // `TOPIC_SWITCHED`, for example, changes no stored topic. A frame without an event is
      // skipped too.
      if (!TOPIC_EVENTS.has(event)) return
      return api.updateTopicFromEvent(cast(TopicDatabaseJSONSchema, data, declaredOnly))
    case EventContentType.REACTIONS:
      // The list may have thousands of entries, so the operation casts it in slices.
      return api.updateReactionsFromEvent(data, frame)
    case EventContentType.ROOM:
      return api.updateRoomFromEvent(cast(RoomEventJSONSchema, data, declaredOnly), frame)
    case EventContentType.RECEIPT:
    case EventContentType.APPOINTMENT:
    case EventContentType.APPOINTMENT_RESPONSE:
    case EventContentType.APPOINTMENT_PAYMENT:
    // The rest only shows that the viewer is online. `applyFrame` has stored the invitations.
    case EventContentType.INVITE:
    case EventContentType.NOTIFICATION:
    case EventContentType.PAYMENTS_CHANGED:
    case EventContentType.REACTION:
    case EventContentType.CONFIRMATION:
    case EventContentType.ACTIVE_TOPIC:
    case EventContentType.MESSAGES_VIEWS_FILTER:
    case EventContentType.KEEP_ALIVE:
    case EventContentType.CLOSE_CONNECTION:
      return applyOther(api, data, frame)
    // The type check below fails to compile when a content type is added without a case of its
    // own.
    default:
      // Only a newer service sends other types.
      contentType satisfies never
      return applyOther(api, data, frame)
  }
}

/**
 * Passed where fields that the schema doesn't declare must not reach the operation.
 */
const declaredOnly = { dropUndeclared: true }

const TOPIC_EVENTS: ReadonlySet<EventType | undefined> = new Set([
  EventType.TOPIC_CREATED,
  EventType.TOPIC_DELETED,
  EventType.TOPIC_RESTORED,
  EventType.TOPIC_CHANGED,
])

/**
 * The order matters: appointment changes return early, while a receipt goes on to the end and
 * updates `lastSeen` even if it reported an error.
 */
const applyOther = (api: Api, data: unknown, frame: FrameHead): unknown => {
  const { event, contentType, requestId } = frame
  if (contentType === EventContentType.RECEIPT && event === EventType.STATUS && requestId) {
    const receipt = cast(ReceiptJSONSchema, data)
    // Both checks run, each in its own attempt, so a failure of the first doesn't prevent the
    // second.
    if (receipt?.status === "ERROR") {
      // The request id is the id of either a message or a reaction.
      attempt(frame, () => api.checkMessageErrorFromEvent(receipt, frame))
      attempt(frame, () => api.checkReactionErrorFromEvent(receipt, frame))
    }
  }
  if (contentType === EventContentType.APPOINTMENT_RESPONSE) {
    const { inviteId, response, chainId } = cast(AppointmentResponseJSONSchema, data)
    return api.updateAppointmentInvite({ id: inviteId, response }, chainId)
  }
  if (contentType === EventContentType.APPOINTMENT_PAYMENT) {
    const { appointmentInviteId, appointmentId } = cast(AppointmentPaymentJSONSchema, data)
    // The frame carries no payment state. Its content type alone says that the appointment is
    // paid.
    const invite = { id: appointmentInviteId, appointmentId, paymentState: "PAID" } as const
    return api.updateAppointmentInvite(invite)
  }
  if (event === EventType.APPOINTMENT_DELETED) {
    const { id, chainId } = cast(AppointmentDeletionJSONSchema, data)
    // Only the presence of a chain counts: a `chainId` of 2 gives true, a missing one gives false.
    return api.deleteAppointmentEntry(id, Boolean(chainId))
  }
  // There is no viewer once the session has closed, and then nothing is saved. The time is that of
  // the device, not of the frame.
  const viewer = api.currentUser
  return viewer && api.db.safeSave("User", { id: viewer.id, lastSeen: new Date().toISOString() })
}
