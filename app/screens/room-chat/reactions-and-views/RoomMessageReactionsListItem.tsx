/*
 * Shows one reaction with its count and the names of the people behind it. The outer component
 * reads the reaction, and the inner one looks up its members.
 */
import { memo } from "react"
import { useGetReaction, useGetUsers } from "@/data/hooks"
import { hasOtherRecords } from "@/foundation"
import { ReactionsList } from "@/ui"

export const RoomMessageReactionsListItem = memo(({ reactionId }: { reactionId: string }) => {
  const { data: reaction } = useGetReaction({ id: reactionId })
  if (!reaction) return null
  const { content, count, members } = reaction
  // The `key` mounts a new row when the people change, because missing users are fetched on mount.
  return <Row key={members.join()} content={content} count={count} members={members} />
})

const Row = ({ content, count, members }: RowProps) => {
  const { data: users = [] } = useGetUsers({ ids: members }, hasOtherRecords)
  // Users without a name are left out, so the text can list fewer people than `count`.
  const names = users.map(({ visibleAs }) => visibleAs).filter(Boolean)
  return (
    <ReactionsList.VerticalListItem content={content} count={count} members={names.join(", ")} />
  )
}

type RowProps = { content: string; count: number; members: readonly string[] }
