import { View } from "react-native"
import { type StyleBlocks, useStyles } from "../theme"
import { Button } from "./Button"

/** The ways on from a step, side by side below it. */
export const StickedButtons = ({ buttons }: { buttons?: readonly StickedButton[] }) => {
  const [styles] = useStyles([blocks])
  if (!buttons) return null
  return (
    <View style={styles.row}>
      {buttons.map(({ title, action, style, testID }, index) => (
        <Button
          // biome-ignore lint/suspicious/noArrayIndexKey: two may have the same title
          key={`${title}__${index}`}
          title={title}
          testID={testID}
          onPress={action}
          disabled={!action}
          color={style === "cancel" ? "comment" : "primary"}
          containerStyle={blocks.share}
          buttonStyle={blocks.button}
          titleStyle={[blocks.title, style === "cancel" && blocks.cancelTitle]}
        />
      ))}
    </View>
  )
}

export type StickedButton = {
  title: string
  /** The button is disabled without it. */
  action?: () => void
  style?: "cancel"
  testID?: string
}

const blocks = {
  // Below each other where large letters don't fit side by side.
  row: { flexDirection: "row", flexWrap: "wrap", justifyContent: "center" },
  share: { flex: 1, minWidth: "auto", maxWidth: "100%" },
  // Higher only where a long title needs it, and then all of them.
  button: { flexGrow: 1, minHeight: 50 },
  title: {
    fontSize: "$middleDownFontSize",
    fontWeight: "500",
    letterSpacing: 0.4,
    textTransform: "uppercase",
  },
  cancelTitle: { color: "$primaryColor" },
} satisfies StyleBlocks
