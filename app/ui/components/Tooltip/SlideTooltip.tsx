/*
 * Repeats the children, together with some content, in a panel at the top or bottom edge of a
 * layer above the page. `useAnchor` measures the children once `isOpen` is set; the measured
 * anchor opens the layer, and a deferred copy of it mounts the panel. The panel measures its
 * content before it animates. Presses and the dismissal of the layer all go through `close`, which
 * first starts the exit animations; the anchor is cleared later, and the panel goes with it.
 */
import { type ReactNode, useDeferredValue, useLayoutEffect, useRef, useState } from "react"
import { useWindowDimensions, View } from "react-native"
import { COLUMN_WIDTH } from "@/foundation"
import { Layer } from "@/platform/dialogs"
import { AnimatedView } from "../../animations"
import { type StyleBlocks, useStyles } from "../../theme"
import type { Point, Size } from "../placing/keepOnScreen"
import { TouchableOpacity } from "../Touchable"
import { CloseArea } from "./CloseArea"
import { type AnchorProps, useAnchor } from "./useAnchor"

/** A panel at the edge of the screen that repeats the children and shows the content with them. */
export const SlideTooltip = ({
  isOpen,
  onClose,
  accessibilityLabel,
  children,
  ...panel
}: SlideTooltipProps) => {
  const { anchorView, anchor, isClosing, close } = useAnchor({ isOpen, onClose })
  // Open the layer first, and let the page react to other taps while the panel is rendered.
  const place = useDeferredValue(anchor)
  // The layer opens on `anchor` but is filled on `place`, which may follow in a later render, so
  // it can be open and still empty for a moment.
  return (
    <>
      <View ref={anchorView}>{children}</View>
      <Layer
        isOpen={anchor !== undefined}
        onDismiss={close}
        aria-label={accessibilityLabel}
        style={LAYER}
      >
        {place && (
          <>
            <Panel {...panel} anchor={place} isClosing={isClosing} close={close}>
              {children}
            </Panel>
            <CloseArea close={close} />
          </>
        )}
      </Layer>
    </>
  )
}

export type SlideTooltipProps = AnchorProps & PanelProps

type PanelProps = {
  content?: ReactNode
  /** The edge of the screen. */
  position?: "top" | "bottom"
  /** Allows presses on the children inside the panel. */
  allowChildInteraction?: boolean
  /**
   * Rendered twice, in the page and in the panel, so the two copies don't share any state that
   * they keep inside.
   */
  children?: ReactNode
}

const LAYER = { overflow: "hidden", backgroundColor: "rgba(0, 0, 0, .8)" }
const MARGIN = 24

const Panel = ({
  content,
  position = "bottom",
  allowChildInteraction = false,
  anchor,
  isClosing,
  close,
  children,
}: PanelProps & { anchor: Point & Size; isClosing: boolean; close: () => void }) => {
  const [styles] = useStyles([blocks])
  const { height: windowHeight } = useWindowDimensions()
  const contentView = useRef<View>(null)
  const [contentHeight, setContentHeight] = useState<number>()
  // Runs before the browser paints, so neither part is seen at rest before its animation is
  // chosen.
  useLayoutEffect(() => setContentHeight(contentView.current?.getBoundingClientRect().height), [])

  // In a window 800 high, an anchor at 500 with a height of 40 and content of 300 give 500 + 40 +
  // 300 + 24 = 864, so the copy enters with "fadeInUp". From 400 the sum is 764, and it enters
  // with "fadeInDown".
  const isCovered = anchor.top + anchor.height + (contentHeight ?? 0) + MARGIN > windowHeight
  const [entry, exit] = isCovered
    ? (["fadeInUp", "fadeOutDown"] as const)
    : (["fadeInDown", "fadeOutUp"] as const)
  // Compared with undefined, because a height of 0 is a valid measurement.
  const isMeasured = contentHeight !== undefined
  // `box-none` lets presses beside the two parts reach the `CloseArea` behind them. While the
  // children are inert, a press on them lands on the touchable around them, which closes the
  // panel.
  return (
    <View pointerEvents="box-none" style={[styles.panel, styles[position]]}>
      <AnimatedView
        animation={isMeasured ? (isClosing ? exit : entry) : undefined}
        duration={150}
        style={styles.copy}
      >
        <TouchableOpacity role="none" tabIndex={-1} activeOpacity={1} onPress={close}>
          <View inert={!allowChildInteraction}>{children}</View>
        </TouchableOpacity>
      </AnimatedView>
      <AnimatedView
        ref={contentView}
        animation={isMeasured ? (isClosing ? "fadeOutDownBig" : "fadeInUp") : undefined}
        duration={200}
        style={styles.content}
      >
        {content}
      </AnimatedView>
    </View>
  )
}

const blocks = {
  panel: {
    position: "absolute",
    right: 0,
    left: 0,
    maxWidth: COLUMN_WIDTH,
    maxHeight: "100%",
    marginHorizontal: "auto",
  },
  bottom: { bottom: 0 },
  top: { top: 0, paddingTop: "env(safe-area-inset-top)" },
  // Shrinks a long message to leave space for the content.
  copy: { flexShrink: 1, overflow: "hidden", backgroundColor: "#fff" },
  content: { backgroundColor: "#fff", paddingBottom: "var(--bottom-inset)" },
} satisfies StyleBlocks
