import { memo } from "react"
import { useLocale } from "@/data/hooks"
import { common, MessageState, SCALE } from "@/foundation"
import { Text } from "../components/Text"
import { ParsedText, shortenText } from "../richText"
import { type StyleBlocks, type StyleOverride, useStyles } from "../theme"
import { describeLastMessage, type LastMessageValues } from "./describeLastMessage"
import { readingDirection } from "./readingDirection"

/** The newest message of a room or topic, or the draft that waits there, in one line. */
export const LastMessage = memo(({ style, ...message }: LastMessageProps) => {
  const [styles] = useStyles([blocks, { preview: style }])
  // The texts are those of another language then.
  useLocale()
  if (message.state === MessageState.DRAFT) {
    return (
      <Text numberOfLines={1} style={styles.draft}>
        <Text style={styles.label}>{common.draft()}</Text>
        {": "}
        <ParsedText {...quietly} style={blocks.preview}>
          {shorten(message.content?.message)}
        </ParsedText>
      </Text>
    )
  }
  const line = shorten(describeLastMessage(message))
  return (
    <ParsedText
      {...readingDirection(line, message.creatorName)}
      {...quietly}
      numberOfLines={1}
      style={styles.preview}
    >
      {line}
    </ParsedText>
  )
})

export type LastMessageProps = LastMessageValues & { style?: StyleOverride }

/** No screen is wider, and laying out a long message takes time in every row. */
const shorten = (text = "") => shortenText(text, 300)

/** Names and hashtags stand out by their colour only: their ground would go on behind the cut. */
const onNoGround = { backgroundColor: "transparent" } as const
const quietly = { disableCallback: true, styleHashTag: onNoGround, styleSearch: onNoGround }

const blocks = {
  // The row is what gets pressed.
  preview: { color: "$neutralColor", fontSize: "$smallFontSize", pointerEvents: "none" },
  draft: { color: "$neutralColor", fontSize: "$smallFontSize", marginRight: 50 / SCALE },
  label: { color: "$primaryColor", fontSize: "$smallFontSize", fontWeight: "800" },
} satisfies StyleBlocks
