import { common, groupBy, SHOP_TOPIC_ID, UNSENT_STATES } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { isRefusal } from "@/platform/http"
import type { Api } from "../Api"
import { deleteUnsentFiles } from "../attachments/localFiles"
import { sendChange } from "../changeAtOnce"
import { deleteSent, removeUnsent } from "./deleteMessages"
import { isTopic, scopeOf } from "./MessageQueries"
import { canBeRead, markSeen } from "./reading"
import { NOT_GONE } from "./situations"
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

  /**
   * Marks the messages as read that a topic or room shows. With `messageId`, which no screen uses, only
   * up to this message.
   */
  readAllTopicMessages(
    this: Api,
    { roomId, topicId, messageId }: MessageScope & { messageId?: string },
  ): ReadMark[] {
    if (!roomId) throw new Error("Api::readAllTopicMessages - roomId is required")
    if (topicId === SHOP_TOPIC_ID || !canBeRead(this, roomId)) return []
    const until = messageId && this.db.getById("Message", messageId)?.created
    const [scope, id] = scopeOf(this, { roomId, topicId })
    const shown = isTopic(topicId) ? scope : `${scope} AND isComment == false`
    const unread = this.db
      .getCollection("Message")
      .filtered(`${shown} AND read == false AND ${NOT_GONE}`, id)
      .snapshot()
      .filter(({ created }) => !until || created <= until)
    markSeen(this, unread)
    return unread.map(({ id }) => ({ id, read: true }))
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
