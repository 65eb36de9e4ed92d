import { type ReactNode, useRef } from "react"
import { View } from "react-native"
import { AnimatedView } from "../../animations"
import { type StyleBlocks, useStyles } from "../../theme"
import { Text } from "../Text"

/** The title above a field. Its space is reserved even while it is hidden. */
export const FieldTitle = ({ isShown, isRead = false, children }: FieldTitleProps) => {
  const [styles] = useStyles([blocks])
  const [isMoving, previous] = [useRef(false), useRef(isShown)]
  if (isShown !== previous.current) isMoving.current = true
  previous.current = isShown
  return (
    <View aria-hidden={!isRead} style={styles.place}>
      <AnimatedView
        animation={isMoving.current ? (isShown ? "fadeInUp" : "fadeOutDown") : undefined}
        duration={isShown ? 300 : 400}
        style={!isShown && styles.hidden}
      >
        <Text numberOfLines={1} style={styles.title}>
          {children}
        </Text>
      </AnimatedView>
    </View>
  )
}

type FieldTitleProps = {
  isShown: boolean
  /** Screen readers read the title. Text fields have their own label instead. */
  isRead?: boolean
  children?: ReactNode
}

const blocks = {
  // Clips the animated title, so that it seems to rise from the field's edge.
  place: { overflow: "hidden" },
  hidden: { visibility: "hidden" },
  title: { color: "$neutralColor", fontSize: "$tinyFontSize", lineHeight: 16 },
} satisfies StyleBlocks
