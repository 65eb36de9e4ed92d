import type { Message } from "@/data/protocol"
import { isPayPost, PaymentRule, TopicType, topicState } from "@/foundation"
import type { Api } from "../Api"
import { findCurrent } from "../messages/findCurrent"
import { isEditDraft } from "./editDrafts"

/** Something that the viewer has begun to write in a topic. */
export type Begun = {
  draft: Message
  /** The sent message that the draft changes. It may have been moved to another topic. */
  edited?: Message
  /** Set if the topic of the draft, or the message that the viewer was editing, was deleted. */
  deleted?: "topic" | "message"
}

/**
 * Finds what the viewer has begun in a topic, the latest first. If a topic was deleted, its drafts
 * belong to all other topics of the room. If an edited message was deleted, its new text becomes a
 * draft like any other. What the viewer writes as a paid post is only found with its `paymentRule`.
 */
export const findBegun = (
  api: Api,
  {
    roomId,
    topicId,
    paymentRule = PaymentRule.FREE,
  }: { roomId: string; topicId: string; paymentRule?: PaymentRule },
): Begun[] => {
  const { db } = api
  const isThread = db.getById("Topic", topicId)?.type === TopicType.Comment
  const describe = (draft: Message): Begun | undefined => {
    if (draft.paymentRule !== paymentRule) return undefined
    const { type, state } = db.getById("Topic", draft.topicId ?? "") ?? {}
    const isHomeless = type === TopicType.Standard && state === topicState.DELETED
    if (isHomeless && !isThread) return { draft, deleted: "topic" }
    if (draft.topicId !== topicId) return undefined
    if (!isEditDraft(draft)) return { draft }
    const edited = db.getById("Message", draft.content?.original?.id ?? "")
    const isCurrent = edited && findCurrent(api, edited)
    // Paid posts are edited on their own screen. The new text of a deleted one may become another paid
    // post, but never a message in the chat, which would be free.
    if (isPayPost(edited?.paymentRule) && (isCurrent || !isPayPost(paymentRule))) return undefined
    return isCurrent ? { draft, edited } : { draft, deleted: "message" }
  }
  return (api.getDraftMessages({ roomId })[0]?.snapshot() ?? [])
    .flatMap((draft) => describe(draft) ?? [])
    .sort((one, other) => other.draft.modified.getTime() - one.draft.modified.getTime())
}
