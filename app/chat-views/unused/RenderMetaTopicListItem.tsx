/*
 * Adapts the fields of a list item to the notice about a created topic, with an empty name if the
 * creator's is missing.
 */
import type { MessageContent } from "@/data/protocol"
import { VerticalListItemTopicCreated } from "../system/VerticalListItemTopic"

export const RenderMetaTopicListItem = ({ content, creator }: MetaTopicProps) => (
  <VerticalListItemTopicCreated content={content} creatorName={creator?.name ?? ""} />
)

type MetaTopicProps = {
  /** The new topic. */
  content?: Pick<MessageContent, "name">
  creator?: { name?: string | null }
}
