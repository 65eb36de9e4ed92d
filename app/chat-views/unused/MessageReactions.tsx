import { View } from "react-native"
import { common } from "@/foundation"
import { type StyleBlocks, Text, useStyles } from "@/ui"
import { Pill, pillText } from "../messages/Pill"

const MOST_CHIPS = 10

/**
 * The reactions to a message. A message without reactions has an add button only if it is the
 * latest.
 */
export const MessageReactions = (props: MessageReactionsProps) => {
  const { id, reactions = [], index, viewerId, onReactionPress } = props
  const [styles] = useStyles([blocks])
  if (!reactions.length && index !== 0) return null
  const rest = reactions.length - MOST_CHIPS
  const isOwn = (members: readonly number[] = []) =>
    members.includes(Number.parseInt(viewerId ?? "", 10))
  return (
    <View style={styles.row} testID="message_reactions">
      {reactions.slice(0, MOST_CHIPS).map(({ content, count, members }) => (
        <Pill
          key={content}
          accessibilityLabel={`${content} ${count}`}
          aria-pressed={isOwn(members)}
          isMarked={isOwn(members)}
          onPress={() => onReactionPress?.({ id, reaction: content, isAdd: !isOwn(members) })}
        >
          <Text style={styles.emoji}>{content}</Text>
          <Text style={styles.count}>{count}</Text>
        </Pill>
      ))}
      {rest > 0 && (
        <Pill disabled testID="more_reactions">
          <Text style={styles.rest}>{`+${rest}`}</Text>
        </Pill>
      )}
      <Pill
        accessibilityLabel={common.reactions()}
        icon="emoji-plus"
        onPress={() => onReactionPress?.({ id })}
        testID="add_reaction"
      />
    </View>
  )
}

export type MessageReactionsProps = {
  /** The id of the message. */
  id: string
  /** `content` is the emoji, `members` are the ids of the users who reacted. */
  reactions?: readonly { content: string; count: number; members?: readonly number[] }[]
  /** The index of the row. */
  index?: number
  viewerId?: string
  /**
   * Without a `reaction`, the user wants to choose one. `isAdd` is false if the viewer removes it.
   */
  onReactionPress?: (event: { id: string; reaction?: string; isAdd?: boolean }) => void
}

const blocks = {
  row: { flexDirection: "row", flexWrap: "wrap", columnGap: 6, rowGap: 10, paddingTop: 8 },
  emoji: { fontSize: "$middleFontSize", lineHeight: 30 },
  count: pillText,
  rest: { ...pillText, color: "$primaryColor" },
} satisfies StyleBlocks
