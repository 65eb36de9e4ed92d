import type { FrameHead, User } from "@/data/protocol"
import { isPaymentMessage, isSubscriptionMessage, MessageType } from "@/foundation"
import { getAppState } from "@/platform/appState"
import type { Api } from "../Api"
import type { ReceivedMessage } from "./types"

/** Shows a notification of a new message that isn't on the screen, unless the viewer has muted it. */
export const announceMessage = async (
  api: Api,
  message: ReceivedMessage,
  frame: FrameHead,
): Promise<void> => {
  const { db } = api
  const room = db.getById("Room", message.roomId)
  const topic = db.getById("Topic", message.topicId ?? "")
  if (room?.muted || topic?.muted || topic?.unfollowed) return
  // Comments are only announced while the client is open.
  const isWanted = !message.isComment || getAppState() === "active"
  const member = await findMember(api, concernedMember(message))
  if (!member || !db.connected) return
  if (isAnnounced(message.type, { member, viewerId: api.currentUser?.id, isWanted })) {
    api.showMessageNotification({ room, topic, member, payload: { ...frame, data: message } })
  }
}

/** Messages about payments and account safety are always announced, others unless muted. */
export const isAnnounced = (
  type: MessageType,
  {
    member,
    viewerId,
    isWanted,
  }: { member: Pick<User, "id" | "muted">; viewerId?: string; isWanted: boolean },
): boolean => {
  if (ALWAYS.includes(type) || isPaymentMessage(type) || isSubscriptionMessage(type)) return true
  if (type === MessageType.BUY_PRODUCT) return member.id !== viewerId
  return type !== MessageType.REACTION_NOTIFICATION && isWanted && !member.muted
}

const ALWAYS: readonly MessageType[] = [
  MessageType.VERIFICATION,
  MessageType.VERIFICATION_FINISHED,
  MessageType.EMAIL_VERIFICATION,
  MessageType.APPOINTMENT_REMINDER,
]

/** Payment messages are sent by the service, but are about the user who paid. */
export const concernedMember = ({
  type,
  content = {},
  creatorId,
}: Pick<ReceivedMessage, "type" | "content" | "creatorId">): string | undefined => {
  if (isPaymentMessage(type) || type === MessageType.BUY_PRODUCT)
    return content.senderId || content.refereeId || content.openerId || content.creatorId
  return type === MessageType.VERIFICATION_FINISHED ? content.accountId : creatorId
}

const findMember = async (api: Api, id?: string): Promise<User | undefined> => {
  if (!id) return undefined
  const { db } = api
  const [stored, fetch] = api.getUser({ id })
  if (stored || !fetch) return stored
  await fetch().catch(() => undefined)
  return db.getById("User", id)
}
