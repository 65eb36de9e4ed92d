/*
 * Shows one emoji beside two lines of text: how many users reacted, and who they were. It only
 * displays what it is given, with no press handling and no state.
 */
import { memo } from "react"
import { View } from "react-native"
import { user } from "@/foundation"
import { Avatar } from "../../components/Avatar"
import { Text } from "../../components/Text"
import { type StyleBlocks, useStyles } from "../../theme"

/** An emoji with the names of the users who reacted with it. */
export const ReactionRow = memo(({ content, count, members }: ReactionRowProps) => {
  const [styles] = useStyles([blocks])
  return (
    <View style={styles.container} testID="message_container">
      <Avatar emoji rounded size={38} title={content} />
      <View style={styles.lines}>
        <Text style={styles.count} testID="message_reaction_count">
          {user.reacted({ count })}
        </Text>
        <Text style={styles.members}>{members}</Text>
      </View>
    </View>
  )
})

export type ReactionRowProps = {
  /** The emoji. */
  content: string
  /**
   * Chooses the wording of the first line. It is independent of `members`, which is not counted
   * here, so the caller has to keep the two in step.
   */
  count: number
  /** The names of the users, as one text. */
  members?: string
}

/**
 * The text column takes the width left by the emoji, so a long list of names wraps inside it.
 */
const blocks = {
  container: {
    flexDirection: "row",
    alignItems: "center",
    gap: 12,
    paddingVertical: 10,
    paddingHorizontal: 16,
  },
  lines: { flex: 1, gap: 2 },
  count: { color: "$neutralColor", fontSize: "$smallUpFontSize" },
  members: { color: "$darkColor" },
} satisfies StyleBlocks
