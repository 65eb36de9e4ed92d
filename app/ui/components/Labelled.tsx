import type { PropsWithChildren } from "react"
import { type StyleProp, View, type ViewStyle } from "react-native"
import { type StyleBlocks, useStyles } from "../theme"
import { Text } from "./Text"

/**
 * A small title above a control. Hidden from screen readers, because the control has the title as
 * its label.
 */
export const Labelled = ({ title, style, children }: LabelledProps) => {
  const [styles] = useStyles([blocks])
  return (
    <View style={style}>
      {title && (
        <Text aria-hidden style={styles.title}>
          {title}
        </Text>
      )}
      {children}
    </View>
  )
}

type LabelledProps = PropsWithChildren<{ title?: string; style?: StyleProp<ViewStyle> }>

const blocks = {
  title: { color: "$neutralColor", fontSize: "$smallFontSize" },
} satisfies StyleBlocks
