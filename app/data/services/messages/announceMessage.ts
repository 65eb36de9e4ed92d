import type { Topic, User } from "@/data/protocol"
import { isPaymentMessage, isSubscriptionMessage, MessageType } from "@/foundation"
import { getAppState } from "@/platform/appState"
import { Navigation } from "@/platform/navigation"
import type { Api } from "../Api"
import type { FrameHead, ReceivedMessage } from "./types"

/** Shows a notification of a message that has just come, if it is one to be told about. */
export const announceMessage = async (
  api: Api,
  message: ReceivedMessage,
  frame: FrameHead,
): Promise<void> => {
  const { db } = api
  const room = db.getById("Room", message.roomId)
  const topic = db.getById("Topic", message.topicId ?? "")
  if (room?.muted || topic?.muted || topic?.unfollowed) return
  const isWanted = !message.isComment || (await isCommentAnnounced(message, topic))
  const member = await findMember(api, concernedMember(message))
  if (!member || !db.connected) return
  if (isAnnounced(message.type, { member, viewerId: api.currentUser?.id, isWanted })) {
    api.showMessageNotification({ room, topic, member, payload: { ...frame, data: message } })
  }
}

/** What people write is told unless they are muted; what concerns money and safety always. */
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

/** Whom the message is about: who paid rather than the service that tells it. */
export const concernedMember = ({
  type,
  content = {},
  creatorId,
}: Pick<ReceivedMessage, "type" | "content" | "creatorId">): string | undefined => {
  if (isPaymentMessage(type) || type === MessageType.BUY_PRODUCT)
    return content.senderId || content.refereeId || content.openerId || content.creatorId
  return type === MessageType.VERIFICATION_FINISHED ? content.accountId : creatorId
}

/** Comments are only told while the client is open, and their thread is not. */
const isCommentAnnounced = async ({ roomId }: ReceivedMessage, topic?: Topic): Promise<boolean> =>
  getAppState() === "active" &&
  !(await Navigation.isCurrentRoute(
    ["RoomChatWithMessage"],
    (shown) => shown.roomId === roomId && shown.topicId === topic?.id,
  ))

const findMember = async (api: Api, id?: string): Promise<User | undefined> => {
  if (!id) return undefined
  const { db } = api
  const [stored, fetch] = api.getUser({ id })
  if (stored || !fetch) return stored
  await fetch().catch(() => undefined)
  return db.getById("User", id)
}
