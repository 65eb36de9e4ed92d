import { View } from "react-native"
import { type StyleBlocks, useStyles } from "../theme"
import { Button } from "./Button"

/** The buttons below a step, such as "Cancel" and "Next". */
export const StickedButtons = ({ buttons, isGuarded = false }: StickedButtonsProps) => {
  const [styles] = useStyles([blocks])
  if (!buttons) return null
  return (
    <View style={styles.row}>
      {buttons.map(({ title, action, loading, style, testID }, index) => (
        <Button
          // biome-ignore lint/suspicious/noArrayIndexKey: titles may be equal
          key={`${title}__${index}`}
          title={title}
          testID={testID}
          onPress={action}
          disabled={!action}
          loading={loading}
          isGuarded={isGuarded && style !== "cancel"}
          color={style === "cancel" ? "comment" : "primary"}
          containerStyle={blocks.share}
          buttonStyle={blocks.button}
          titleStyle={[blocks.title, style === "cancel" && blocks.cancelTitle]}
        />
      ))}
    </View>
  )
}

export type StickedButtonsProps = {
  buttons?: readonly StickedButton[]
  /** Ignores presses right after the buttons have appeared, except for those that cancel. */
  isGuarded?: boolean
}

export type StickedButton = {
  title: string
  /** Without it, the button is disabled. */
  action?: () => void
  /** Shows a spinner. */
  loading?: boolean
  style?: "cancel"
  testID?: string
}

const blocks = {
  // The buttons wrap if large text doesn't fit side by side.
  row: { flexDirection: "row", flexWrap: "wrap", justifyContent: "center" },
  share: { flex: 1, minWidth: "auto", maxWidth: "100%" },
  // All buttons grow to the height of the one with the longest title.
  button: { flexGrow: 1, minHeight: 50 },
  title: {
    fontSize: "$middleDownFontSize",
    fontWeight: "500",
    letterSpacing: 0.4,
    textTransform: "uppercase",
  },
  cancelTitle: { color: "$primaryColor" },
} satisfies StyleBlocks
