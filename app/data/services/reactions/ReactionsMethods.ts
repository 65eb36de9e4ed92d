import type { FrameHead, HttpClient, Message, Reaction } from "@/data/protocol"
import { Analytics } from "@/platform/analytics"
import type { Results } from "@/platform/database"
import { isRefusal } from "@/platform/http"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"
import { storeReply } from "../storeReply"
import { checkToggles, fetchReactions } from "./checkToggles"
import { storeReactions } from "./storeReactions"
import { confirmToggle, toggle, toggleBack } from "./toggle"

/** `uuid` is the uuid of the message. */
export type ReactionToggle = { content: string; uuid: string; roomId: string; topicId: string }

/** Reactions to messages, such as an emoji. They are counted by their content. */
export class ReactionsMethods {
  getReaction(this: Api, { id }: { id?: string | null }): ReaderPair<Reaction> {
    return id ? [this.db.getById("Reaction", id)] : []
  }

  getReactions(
    this: Api,
    { messageUUID }: { messageUUID?: string | null },
  ): ReaderPair<Results<Reaction>> {
    if (!messageUUID) return []
    const filter = "messageUUID == $0 AND count > 0 SORT(position ASC)"
    return [this.db.getCollection("Reaction").filtered(filter, messageUUID)]
  }

  /** Adds or removes the viewer's reaction. The change is visible before the service confirms it. */
  toggleReaction(this: Api, reaction: ReactionToggle): void {
    const { content, uuid, roomId, topicId } = reaction
    if (!content || !uuid || !roomId || !topicId) {
      throw new Error("Api::toggleReaction - content, uuid & roomId & topicId are required fields")
    }
    const { db } = this
    const id = `${uuid}|${content}`
    const change = () => toggle(db, { id, messageUUID: uuid, roomId, content })
    const own = change()
    Analytics.logMessageReaction({ messageUUID: uuid, roomId, content, own })
    if (this.socket?.connected) this.socket.toggleReaction(reaction, id)
    else
      this.http.toggleReaction(reaction).then(
        () => confirmToggle(db, id),
        // Without an answer, the request may have arrived: `checkReactions` finds out later.
        (failure) => (isRefusal(failure) ? toggleBack(db, id) : change()),
      )
  }

  /** Finds out whether the reactions have arrived that the service has not confirmed. */
  checkReactions(this: Api): Promise<void> {
    return checkToggles(this)
  }

  /** Fetches the reactions to some messages. With a websocket, they arrive by themselves. */
  syncReactions(this: Api, messages: readonly Pick<Message, "uuid" | "roomId">[]): Promise<void> {
    return fetchReactions(this, messages)
  }

  /** Replaces the stored reactions to the messages in the list. `data` is not cast yet. */
  updateReactionsFromEvent(this: Api, data: unknown, frame: FrameHead): Promise<void> {
    return storeReactions(this, data, frame)
  }

  /** The service has refused a request. If that was a reaction, its change is undone. */
  checkReactionErrorFromEvent(this: Api, _data: unknown, { requestId }: FrameHead): void {
    if (requestId) toggleBack(this.db, requestId)
  }

  /** Fetches the users who reacted to a message, by reaction. */
  getReactedUsers(
    this: Api,
    { messageUUID, roomId }: { messageUUID: string; roomId: string },
  ): ReturnType<HttpClient["getReactedUsers"]> {
    if (!messageUUID || !roomId)
      throw new Error("Api::getReactedUsers - messageUUID & roomId are required fields")
    const { db } = this
    return storeReply(this.http.getReactedUsers(roomId, messageUUID), ({ data }) =>
      db.safeSave(
        "Reaction",
        Object.entries(data).map(([content, members]) => ({
          id: `${messageUUID}|${content}`,
          members,
        })),
      ),
    )
  }
}
