import { memo } from "react"
import { common, MessageState, MessageType, SCALE } from "@/foundation"
import { Text } from "../components/Text"
import { useLocale } from "../hooks"
import { ParsedText, shortenText } from "../richText"
import { type StyleBlocks, type StyleOverride, useStyles } from "../theme"
import { describeLastMessage, type LastMessageValues } from "./describeLastMessage"
import { readingDirection } from "./readingDirection"

/** One line with the latest message of a room or topic, or with its draft. */
export const LastMessage = memo(({ style, ...message }: LastMessageProps) => {
  const [styles] = useStyles([blocks, { preview: style }])
  // Renders again after a change of the language.
  useLocale()
  if (message.state === MessageState.DRAFT) {
    return (
      <Text numberOfLines={1} style={styles.draft}>
        <Text style={styles.label}>{common.draft()}</Text>
        {": "}
        <ParsedText {...previewProps} style={blocks.preview}>
          {shorten(message.content?.message) || nameDraft(message)}
        </ParsedText>
      </Text>
    )
  }
  const line = shorten(describeLastMessage(message))
  return (
    <ParsedText
      {...readingDirection(line, message.creatorName)}
      {...previewProps}
      numberOfLines={1}
      style={styles.preview}
    >
      {line}
    </ParsedText>
  )
})

export type LastMessageProps = LastMessageValues & { style?: StyleOverride }

/** For a draft without a text. */
const nameDraft = ({ type }: LastMessageValues): string =>
  type === MessageType.VOICE ? common.voiceMessage() : common.attachment()

/**
 * No screen shows more in one line. Screen readers would read the rest, and it would slow down the
 * layout of each row.
 */
const shorten = (text = "") => shortenText(text, 150)

/**
 * Names and hashtags have no background here, because it would extend beyond the truncated text.
 */
const withoutBackground = { backgroundColor: "transparent" } as const
const previewProps = {
  disableCallback: true,
  styleHashTag: withoutBackground,
  styleSearch: withoutBackground,
}

const blocks = {
  // Presses go to the row.
  preview: { color: "$neutralColor", fontSize: "$smallFontSize", pointerEvents: "none" },
  draft: { color: "$neutralColor", fontSize: "$smallFontSize", marginRight: 50 / SCALE },
  label: { color: "$primaryColor", fontSize: "$smallFontSize", fontWeight: "800" },
} satisfies StyleBlocks
