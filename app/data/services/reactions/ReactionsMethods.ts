import type { HttpClient, Reaction, SocketFrame } from "@/data/protocol"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"

/** What was given to which message. */
export type ReactionToggle = { content: string; uuid: string; roomId: string; topicId: string }

/** What people give to messages: short contents such as an emoji, counted by content. */
export class ReactionsMethods {
  getReaction(this: Api, _reaction: { id?: string | null }): ReaderPair<Reaction> {
    throw new Error("not built")
  }
  getReactions(
    this: Api,
    _message: { messageUUID?: string | null },
  ): ReaderPair<Results<Reaction>> {
    throw new Error("not built")
  }
  toggleReaction(this: Api, _toggle: ReactionToggle): void {
    throw new Error("not built")
  }
  updateReactionsFromEvent(this: Api, _data: unknown, _frame: Omit<SocketFrame, "data">): void {
    throw new Error("not built")
  }
  checkReactionErrorFromEvent(this: Api, _data: unknown, _frame: Omit<SocketFrame, "data">): void {
    throw new Error("not built")
  }
  getReactedUsers(
    this: Api,
    _message: { messageUUID: string; roomId: string },
  ): ReturnType<HttpClient["getReactedUsers"]> {
    throw new Error("not built")
  }
}
