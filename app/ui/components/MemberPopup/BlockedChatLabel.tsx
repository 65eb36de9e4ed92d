import { common, user as texts } from "@/foundation"
import { type StyleBlocks, useStyles } from "../../theme"
import { Text } from "../Text"
import { TranslatedText } from "../TranslatedText"

/** Names the direct chat with a user whom the viewer has blocked. */
export const BlockedChatLabel = () => {
  const [styles] = useStyles([blocks])
  return (
    <TranslatedText
      id="common.blocked-user-annotation"
      values={{ 0: texts.direct(), 1: common.blockedAnnotation() }}
      components={{ 0: <Text style={styles.annotation} /> }}
    />
  )
}

const blocks = { annotation: { color: "$neutralColor" } } satisfies StyleBlocks
