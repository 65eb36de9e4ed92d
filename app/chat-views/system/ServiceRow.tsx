/*
 * Lays out an avatar beside a column with a line for the sender and the time, and the caller's
 * content below it. The caller supplies the content as children and can style its text with
 * `noticeText`, so that different notices look alike. The row only formats the date; it loads
 * nothing and handles no presses.
 */
import type { ReactNode } from "react"
import { View } from "react-native"
import { MESSAGE_TIME_FORMAT } from "@/foundation"
import { Avatar, type StyleBlocks, Text, useStyles } from "@/ui"
import { useFormattedDate } from "@/ui/hooks"
import type { VerticalListItemProps } from "../VerticalListItemProps"

/** The layout of a message from the service: sender, time and content. */
export const ServiceRow = ({
  creatorName,
  creatorAvatar,
  isVerifiedCreator,
  date,
  topic,
  isNamed = false,
  children,
}: ServiceRowProps) => {
  const [styles] = useStyles([blocks])
  const time = useFormattedDate(date, MESSAGE_TIME_FORMAT)
  // The topic is chosen with a ternary because an empty string left directly inside a `View` is an
  // error in React Native. The line of sender and time is hidden from screen readers when
  // `isNamed` is set, which keeps them from being read twice.
  return (
    <View style={styles.row}>
      <Avatar
        isVerified={isVerifiedCreator}
        rounded
        size={38}
        source={{ uri: creatorAvatar }}
        title={creatorName}
      />
      <View style={styles.content}>
        <View aria-hidden={isNamed} style={styles.line}>
          <View style={styles.sender}>
            {topic ? (
              <Text numberOfLines={1} style={styles.topic}>
                {`#${topic} `}
              </Text>
            ) : null}
            <Text numberOfLines={1} style={styles.name}>
              {creatorName}
            </Text>
          </View>
          <Text style={styles.time}>{time}</Text>
        </View>
        {children}
      </View>
    </View>
  )
}

type ServiceRowProps = Pick<
  VerticalListItemProps,
  "creatorName" | "creatorAvatar" | "isVerifiedCreator" | "date"
> & {
  /** The displayed name of the topic. */
  topic?: string
  /** Screen readers read the sender and the time as part of the row's name. */
  isNamed?: boolean
  children: ReactNode
}

/** The text style for messages from the service. */
export const noticeText = {
  color: "$darkColor",
  fontSize: "$middleFontSize",
  lineHeight: 21,
} as const

/**
 * The space after the topic, as in "#news ", separates it from the sender's name, and `whiteSpace:
 * "pre"` keeps it from being collapsed. Topic and name may both shrink, while the time keeps its
 * width.
 */
const blocks = {
  row: { flexDirection: "row", gap: 14, paddingVertical: 8, paddingHorizontal: 16 },
  content: { flex: 1, minWidth: 0, gap: 6 },
  line: { flexDirection: "row", alignItems: "center", justifyContent: "space-between", gap: 8 },
  sender: { flexDirection: "row", flexShrink: 1 },
  topic: { flexShrink: 1, color: "$darkColor", fontSize: "$smallFontSize", whiteSpace: "pre" },
  name: { flexShrink: 1, color: "$neutralColor", fontSize: "$smallFontSize", fontWeight: "bold" },
  time: { color: "$neutralColor", fontSize: "$tinyFontSize" },
} satisfies StyleBlocks
