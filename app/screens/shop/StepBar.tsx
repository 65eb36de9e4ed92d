/*
 * Draws a segment for each step, coloured up to the current one, with a notice below it while the
 * device is offline.
 */
import { View } from "react-native"
import { useIsConnected } from "@/platform/network"
import { type StyleBlocks, TouchableOpacity, useStyles, WaitingForNetwork } from "@/ui"

/**
 * The order matters: ProductScreen turns a mode into its position here and picks the pages by the
 * numbers 1 and 2.
 */
export const STEPS = ["info", "attachments", "details"] as const

/** Shows how far the user has come. Pressing an earlier step returns to it. */
export const StepBar = ({ step, onPress }: StepBarProps) => {
  const [styles] = useStyles([blocks])
  const isConnected = useIsConnected()
  // Later steps are disabled, so the bar can't be used to skip a page.
  return (
    <>
      <View style={styles.bar}>
        {STEPS.map((name, at) => (
          <TouchableOpacity
            key={name}
            accessibilityLabel={`${at + 1} / ${STEPS.length}`}
            aria-current={at === step ? "step" : undefined}
            disabled={at > step}
            onPress={() => onPress(at)}
            style={styles.touchArea}
          >
            <View style={[styles.line, at <= step && styles.reached]} />
          </TouchableOpacity>
        ))}
      </View>
      {!isConnected && <WaitingForNetwork style={styles.offline} />}
    </>
  )
}

type StepBarProps = { step: number; onPress: (step: number) => void }

/**
 * The padding of 14 and the margin of -14 cancel out, so the larger touch area doesn't push the
 * content down.
 */
const blocks = {
  bar: { flexDirection: "row", zIndex: 1 },
  // Extends below the line, over the content.
  touchArea: { flex: 1, paddingBottom: 14, marginBottom: -14 },
  line: { height: 2, backgroundColor: "$neutralLighterColor" },
  reached: { backgroundColor: "$darkColor" },
  offline: { paddingVertical: 8, color: "$neutralColor", textAlign: "center" },
} satisfies StyleBlocks
