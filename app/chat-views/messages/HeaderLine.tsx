/*
 * Places the sender, with an optional topic, on the left and the delivery details on the right.
 * The values come ready to show, and `status` is an element that the caller has built. The width
 * of the sender's part follows `SCALE`, so that larger letters get a larger share of the line.
 */
import type { ReactNode } from "react"
import { View } from "react-native"
import { common, SCALE } from "@/foundation"
import { type StyleBlocks, Text, useStyles } from "@/ui"

/** The line above the content of a message. */
export const HeaderLine = (props: HeaderLineProps) => {
  const { topic, name, isEdited, status, time, isNamed } = props
  const [styles] = useStyles([blocks])
  // Only `undefined` leaves out the topic.
  const hasTopic = topic !== undefined
  // Spreading `false` adds no props, so the texts remain readable unless the row already names
  // them. `status` isn't hidden here.
  const hidden = isNamed && HIDDEN
  return (
    <View style={styles.line}>
      <View
        {...hidden}
        style={[styles.sender, hasTopic && styles.topicAndSender]}
        testID="message_sender"
      >
        {hasTopic && (
          <Text numberOfLines={1} style={styles.topic}>
            {`#${topic} `}
          </Text>
        )}
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
      </View>
      <View style={styles.delivery} testID="delivery_info">
        {isEdited && (
          <Text {...hidden} style={styles.note} testID="edited">
            {`(${common.edited()})`}
          </Text>
        )}
        {status}
        <Text {...hidden} style={styles.note} testID="time">
          {time}
        </Text>
      </View>
    </View>
  )
}

type HeaderLineProps = {
  /** Shown in lists with messages from several topics. */
  topic?: string
  name?: string | null
  isEdited?: boolean
  /** The delivery status. */
  status?: ReactNode
  time?: string
  /** Hides the texts from screen readers, which read them as part of the row's name. */
  isNamed?: boolean
}

const HIDDEN = { "aria-hidden": true }

export const headerNote = { color: "$neutralColor", fontSize: "$tinyFontSize" } as const

/**
 * 45% at a scale of 1 and 90% at 2. A scale of 2.5 would give 112.5%, so it's limited to 100%.
 */
const SENDER_WIDTH = `${Math.min(45 * SCALE, 100)}%` as const

/**
 * With a topic, the sender takes up its full width and not just what its texts need, which gives
 * the topic's 60% a fixed base. `pre` keeps the space behind the topic, and the automatic margin
 * holds the delivery details at the right even on a line of their own.
 */
const blocks = {
  // Wraps with a large text size.
  line: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", columnGap: 8 },
  sender: { flexDirection: "row", maxWidth: SENDER_WIDTH },
  topicAndSender: { width: SENDER_WIDTH },
  topic: { maxWidth: "60%", color: "$darkColor", fontSize: "$smallFontSize", whiteSpace: "pre" },
  name: { flexShrink: 1, color: "$neutralColor", fontSize: "$smallFontSize", fontWeight: "bold" },
  delivery: {
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    justifyContent: "flex-end",
    columnGap: 4 * SCALE,
    maxWidth: "100%",
    marginLeft: "auto",
  },
  note: headerNote,
} satisfies StyleBlocks
