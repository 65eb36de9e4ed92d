import { View } from "react-native"
import { common, controls, SCALE } from "@/foundation"
import { Layer } from "@/platform/dialogs"
import { AnimatedView } from "../animations"
import { type StyleBlocks, useStyles } from "../theme"
import { Text } from "./Text"
import { TouchableHighlight } from "./Touchable"

/** A list of actions at the bottom of the screen, with a button to cancel. */
export const ActionSheet = ({ isVisible, actions, onClose }: ActionSheetProps) => {
  const [styles] = useStyles([blocks])
  return (
    <Layer isOpen={isVisible} onDismiss={onClose} aria-label={controls.more()} style={DIMMED}>
      <AnimatedView animation="fadeInUp" duration={150} style={styles.sheet}>
        <View style={styles.group}>
          {actions.map(({ title, onPress }) => (
            <TouchableHighlight
              key={title}
              // Call the action synchronously: browsers open file pickers and share sheets only
              // during a user gesture.
              onPress={() => {
                onClose()
                onPress()
              }}
              style={styles.row}
            >
              <Text style={styles.title}>{title}</Text>
            </TouchableHighlight>
          ))}
        </View>
        <View style={styles.group}>
          <TouchableHighlight onPress={onClose} style={styles.row}>
            <Text style={[styles.title, styles.cancel]}>{common.cancel()}</Text>
          </TouchableHighlight>
        </View>
      </AnimatedView>
    </Layer>
  )
}

export type ActionSheetProps = {
  isVisible: boolean
  /** The titles must be unique: they are used as keys. */
  actions: readonly { title: string; onPress: () => void }[]
  /** Also called when the user chooses an action, before the action runs. */
  onClose: () => void
}

const DIMMED = {
  alignItems: "flex-end",
  padding: "8px 8px calc(8px + var(--bottom-inset))",
  backgroundColor: "rgba(0, 0, 0, 0.4)",
}

const blocks = {
  sheet: {
    width: "100%",
    maxWidth: 500,
    marginHorizontal: "auto",
    gap: 8,
  },
  group: { overflow: "hidden", borderRadius: 14, backgroundColor: "#fff" },
  row: {
    minHeight: 36 + 20 * SCALE,
    alignItems: "center",
    justifyContent: "center",
    paddingVertical: 8,
    paddingHorizontal: 16,
  },
  title: { color: "$primaryColor", fontSize: "$largeFontSize", textAlign: "center" },
  cancel: { color: "$darkColor", fontWeight: "600" },
} satisfies StyleBlocks
