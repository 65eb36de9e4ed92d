import type { PropsWithChildren } from "react"
import { View } from "react-native"
import { Layer } from "@/platform/dialogs"
import { type StyleBlocks, useStyles } from "../theme"

/** A dialog over the dimmed screen. Pressing outside, Escape and the back button call `onClose`. */
export const Overlay = ({
  isVisible = false,
  centered = false,
  onClose,
  accessibilityLabel,
  testID,
  children,
}: OverlayProps) => {
  const [styles] = useStyles([blocks])
  return (
    <Layer
      isOpen={isVisible}
      onDismiss={onClose}
      aria-label={accessibilityLabel}
      data-testid={testID}
      style={DIMMED}
    >
      <View pointerEvents="box-none" style={centered ? styles.centered : styles.filling}>
        {children}
      </View>
    </Layer>
  )
}

export type OverlayProps = PropsWithChildren<{
  isVisible?: boolean
  centered?: boolean
  onClose?: () => void
  /** The name of the dialog for screen readers. */
  accessibilityLabel?: string
  testID?: string
}>

const DIMMED = { backgroundColor: "rgba(0, 0, 0, 0.5)" }

const blocks = {
  filling: { flex: 1 },
  // Auto margins centre the content without cutting off its top if it is higher than the screen.
  centered: { margin: "auto", maxWidth: "100%", padding: 16 },
} satisfies StyleBlocks
