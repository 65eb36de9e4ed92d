import { type ReactNode, useEffect, useId, useState } from "react"
import { View } from "react-native"
import { askToDiscard, errorAlert } from "@/foundation"
import { Layer } from "@/platform/dialogs"
import { discardWork, findWork, SheetId } from "@/platform/updates"
import { AnimatedView } from "../animations"
import { type StyleBlocks, useStyles } from "../theme"
import { TipMessage, TypeTipMessage } from "./TipMessage"

/** A panel that slides up from the bottom of the screen, over the dimmed screen. */
export const BottomSheet = ({
  isVisible,
  onHide,
  isInputSafe = false,
  error,
  accessibilityLabel,
  testID,
  children,
}: BottomSheetProps) => {
  const [styles] = useStyles([blocks])
  const [isOpen, setIsOpen] = useState(isVisible)
  useEffect(() => setIsOpen(isVisible), [isVisible])
  // The user can't see the banner of a sheet that is sliding out.
  // biome-ignore lint/correctness/useExhaustiveDependencies: not for errors that were shown before
  useEffect(() => {
    if (error && !isOpen) errorAlert({ body: error })
  }, [error])
  const id = useId()
  const close = () => {
    discardWork(id)
    setIsOpen(false)
  }
  const dismiss = () => {
    const work = findWork(id)
    if (work && !isInputSafe) askToDiscard(work, close)
    else close()
  }
  return (
    <Layer
      isOpen={isOpen}
      onDismiss={dismiss}
      onClosed={onHide}
      aria-label={accessibilityLabel}
      data-testid={testID}
      style={DIMMED}
    >
      <AnimatedView
        animation={isOpen ? "fadeInUpFocused" : "fadeOutDownBig"}
        duration={isOpen ? 300 : 150}
        delay={isOpen ? 200 : 0}
        style={styles.sheet}
      >
        <TipMessage isVisible={Boolean(error)} type={TypeTipMessage.Error} message={error} />
        <View style={styles.panel}>
          <SheetId value={id}>{children({ close, dismiss })}</SheetId>
        </View>
      </AnimatedView>
    </Layer>
  )
}

export type BottomSheetProps = {
  isVisible: boolean
  /** Called after the sheet has closed, whether the user or the parent closed it. */
  onHide: () => void
  /** What the user has entered is already being used, so they can close the sheet without losing it. */
  isInputSafe?: boolean
  /** Shown in a banner above the panel. */
  error?: string
  /** The name of the sheet for screen readers. */
  accessibilityLabel?: string
  testID?: string
  /** The content exists only while the sheet is open. */
  children: (sheet: {
    /** Slides the sheet out after its work is done. */
    close: () => void
    /** For buttons that cancel. Asks the user first if they would lose what they have entered. */
    dismiss: () => void
  }) => ReactNode
}

const DIMMED = { backgroundColor: "rgba(0, 0, 0, 0.5)" }

const blocks = {
  sheet: {
    width: "100%",
    maxWidth: 600,
    maxHeight: "100%",
    marginTop: "auto",
    marginHorizontal: "auto",
  },
  panel: {
    flexShrink: 1,
    minHeight: 0,
    paddingBottom: "var(--bottom-inset)",
    backgroundColor: "#fff",
  },
} satisfies StyleBlocks
