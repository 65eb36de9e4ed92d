import { Query } from "@/data/protocol"
import { common, DEFAULT_TOPIC_ID, groupBy, SHOP_TOPIC_ID, UNSENT_STATES } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { isRefusal } from "@/platform/http"
import type { Api } from "../Api"
import { deleteUnsentFiles } from "../attachments/localFiles"
import { sendChange } from "../changeAtOnce"
import { selectBeforeGap } from "../synchronisation/historyGaps"
import { deleteSent, removeUnsent } from "./deleteMessages"
import { getWritingTime, sendReadMarks } from "./readMarks"
import type { MessageScope } from "./types"

/** Deletes, moves and marks messages. Sending and editing them is in the folder "sending". */
export class MessageActions {
  /** Rejects if the service doesn't confirm it. */
  async deleteMessage(this: Api, { id }: { id: string }): Promise<void> {
    const { db } = this
    const message = db.getById("Message", id)
    if (!message) return
    const { uuid, state } = message
    if (state && UNSENT_STATES.includes(state)) {
      if (uuid) db.delete("MessageStatistic", uuid)
      deleteUnsentFiles(this, message)
      db.deleteObject(message)
    } else {
      await deleteSent(this, [message])
    }
  }

  /** Resolves with false if some messages could not be deleted. */
  async deleteMessages(this: Api, { ids }: { ids: readonly string[] }): Promise<boolean> {
    const deletion = this.deleteSuccessMessages(ids)
    const removal = removeUnsent(this, ids)
    return (await deletion) && removal !== "stopped"
  }

  async deleteSuccessMessages(this: Api, ids: readonly string[]): Promise<boolean> {
    try {
      await deleteSent(this, this.getMessagesByIds({ ids })[0].snapshot())
      return true
    } catch (error) {
      ignoreUnreachable("delete messages")(error)
      return false
    }
  }

  /**
   * Returns true if there were unsent messages and all of them could be deleted.
   * No screen uses this.
   */
  deleteNotSentMessages(this: Api, ids: readonly string[]): boolean {
    return removeUnsent(this, ids) === "removed"
  }

  /** Turns the comments on a message on or off. Rejects if the service refuses. */
  async toggleCommentPerMessage(
    this: Api,
    message: { id: string; uuid: string; roomId: string; commentsEnabled: boolean },
  ): Promise<void> {
    const { id, uuid, roomId, commentsEnabled } = message
    const { db } = this
    await sendChange(this, "Message", id, async () => {
      // The request would undo an earlier one that wanted the same.
      if (db.getById("Message", id)?.commentsEnabled === !commentsEnabled) return
      await this.http.toggleComment({ uuid, roomId, topicName: common.commentsTopicName() })
      db.safeSave("Message", { id, commentsEnabled: !commentsEnabled })
    })
  }

  /**
   * Moves messages to a topic. If only the name of the topic is given, it is created. Resolves with
   * the id of the topic, or null if there is nothing to move. Rejects with the error of the
   * service.
   */
  async moveMessages(this: Api, move: Move): Promise<string | null> {
    const { roomId, oldTopicId, messageIds } = move
    const sent = this.getMessagesByIds({ ids: messageIds })[0].snapshot()
    // Messages selected in the view of the whole room can belong to several topics.
    const byTopic = groupBy(
      sent.filter(({ uuid }) => uuid),
      ({ topicId }) => topicId ?? oldTopicId,
    )
    if (!byTopic.size) return null
    const { topicName: name = "" } = move
    const authorId = this.currentUser?.id
    const newTopicId = move.topicId || (await this.addTopic({ roomId, name, authorId })).data.id
    // Messages that are already in the new topic would be duplicated.
    byTopic.delete(newTopicId)
    // Always use requests, because the websocket doesn't say why a move was refused.
    const requests = [...byTopic].map(([from, messages]) => {
      const messageUuids = messages.map(({ uuid }) => uuid!)
      return this.http.moveMessages({
        newRoomId: roomId,
        newTopicId,
        oldTopicId: from,
        messageUuids,
      })
    })
    const failures = (await Promise.allSettled(requests)).flatMap((outcome) =>
      outcome.status === "rejected" ? [outcome.reason] : [],
    )
    if (!failures.length) return newTopicId
    // Delete the new topic, unless some messages may have been moved after all.
    const isEmpty = failures.length === byTopic.size && failures.every(isRefusal)
    if (!move.topicId && isEmpty)
      await this.deleteTopic({ id: newTopicId, roomId }).catch(
        ignoreUnreachable("delete a topic without messages"),
      )
    throw failures[0]
  }

  /** Marks the messages of a topic or room as read, up to the given message. */
  readAllTopicMessages(
    this: Api,
    {
      roomId,
      topicId,
      messageId,
      skipSave = false,
    }: MessageScope & { messageId?: string; skipSave?: boolean },
  ): ReadMark[] {
    if (!roomId) throw new Error("Api::readAllTopicMessages - roomId is required")
    if (topicId === SHOP_TOPIC_ID) return []
    const { db } = this
    const scope =
      topicId && topicId !== DEFAULT_TOPIC_ID
        ? Query.OR("topicId", [topicId])
        : Query.OR("roomId", [roomId])
    const last = messageId ? db.getById("Message", messageId) : undefined
    const until = getWritingTime(last) ?? last?.created
    const found = db
      .getCollection("Message")
      .filtered(`${scope} AND read == false SORT(created DESC)`)
      .snapshot()
      .filter(({ created }) => !until || created <= until)
    const unread = messageId ? found : selectBeforeGap(db, roomId, found)

    sendReadMarks(this, { roomId, topicId }, unread)
    const marks = unread.map(({ id }): ReadMark => ({ id, read: true }))
    if (marks.length && !skipSave) db.safeSave("Message", marks)
    return marks
  }
}

type ReadMark = { id: string; read: true }

type Move = {
  roomId: string
  topicId?: string
  topicName?: string
  oldTopicId: string
  messageIds: readonly string[]
}
