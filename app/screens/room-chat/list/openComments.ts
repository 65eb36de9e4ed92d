import type { CommentsPressEvent } from "@/chat-views"
import { Api } from "@/data/services"
import { common, failureAlert, TopicType } from "@/foundation"
import { Navigation } from "@/platform/navigation"

/** Opens the comments on a message. If they have no topic yet, creates it. */
export const openComments = async (
  roomId: string,
  { uuid, id, authorId, commentsCount }: CommentsPressEvent,
): Promise<void> => {
  if (!uuid || opening.has(uuid)) return
  opening.add(uuid)
  const isStillHere = Navigation.rememberPlace()
  const api = Api.getInstance()
  try {
    const topic =
      api.getCommentTopic({ roomId, pinnedMessage: uuid }) ??
      (await createTopic(api, { roomId, uuid, authorId }))
    if (!isStillHere()) return
    const parameters = {
      roomId: topic.roomId,
      topicId: topic.id,
      messageUuid: uuid,
      commentId: id,
      commentsCount,
      dismissKeyboard: false,
      disableBackToRooms: true,
    }
    await Navigation.navigate("RoomChatWithMessage", parameters, "Comments")
  } catch (failure) {
    failureAlert(failure)
  } finally {
    opening.delete(uuid)
  }
}

/**
 * Uuids of the messages whose comments are being opened: a double tap must not create two topics.
 */
const opening = new Set<string>()

const createTopic = async (
  api: Api,
  { roomId, uuid, authorId }: { roomId: string; uuid: string; authorId: string },
): Promise<{ id: string; roomId: string }> => {
  const { data } = await api.addTopic({
    roomId,
    name: common.commentsTopicName(),
    type: TopicType.Comment,
    pinnedMessage: uuid,
    authorId,
  })
  return data
}
