/*
 * Shows a popup next to its children in a layer over the page. `useAnchor` supplies the measured
 * anchor, which opens the layer and positions both the bright copy of the children and the popup.
 * `Popup` passes its own size to `placeTooltip` through `usePlace`, and stays without an animation
 * until a place is known. `close` sets `isClosing`, which plays the exit animation, before the
 * anchor is cleared and the layer closes.
 */
import { type ReactNode, type Ref, useImperativeHandle } from "react"
import { useWindowDimensions, View } from "react-native"
import { Layer } from "@/platform/dialogs"
import { AnimatedView } from "../../animations"
import { type StyleBlocks, useStyles } from "../../theme"
import type { Point, Size } from "../placing/keepOnScreen"
import { usePlace } from "../placing/usePlace"
import { AnchorCopy } from "./AnchorCopy"
import { CloseArea } from "./CloseArea"
import { placeTooltip, type TooltipOffset } from "./placeTooltip"
import { type AnchorProps, useAnchor } from "./useAnchor"

/** A popup beside its children, which stay bright while the rest of the screen is dimmed. */
export const Tooltip = ({
  isOpen,
  onClose,
  allowChildInteraction,
  accessibilityLabel,
  children,
  ref,
  ...popup
}: TooltipProps) => {
  const { anchorView, anchor, isClosing, close } = useAnchor({ isOpen, onClose })
  // A parent that calls `close` through the ref gets the same exit animation and the same call of
  // `onClose` as a press on the background.
  useImperativeHandle(ref, () => ({ close }), [close])
  // The order matters: the popup comes after the copy and so lies over it where an offset makes
  // them overlap.
  return (
    <>
      <View ref={anchorView}>{children}</View>
      <Layer
        isOpen={anchor !== undefined}
        onDismiss={close}
        aria-label={accessibilityLabel}
        style={LAYER}
      >
        {anchor && (
          <>
            <AnchorCopy anchor={anchor} allowChildInteraction={allowChildInteraction}>
              {children}
            </AnchorCopy>
            <Popup {...popup} anchor={anchor} isClosing={isClosing} />
            <CloseArea close={close} />
          </>
        )}
      </Layer>
    </>
  )
}

export type TooltipProps = AnchorProps &
  PopupProps & {
    /** Allows presses on the children while the popup is open. */
    allowChildInteraction?: boolean
    children?: ReactNode
    ref?: Ref<{ close: () => void }>
  }

type PopupProps = {
  content?: ReactNode
  /**
   * Moves the popup to the right by `left`, and down: by `bottom` if it is below its children, by
   * `top` if it is above.
   */
  offset?: TooltipOffset
}

const LAYER = {
  overflow: "hidden",
  paddingTop: "env(safe-area-inset-top)",
  backgroundColor: "rgba(0, 0, 0, .2)",
}
const MARGIN = { left: 8, top: 0 }

const Popup = ({
  content,
  offset,
  anchor,
  isClosing,
}: PopupProps & { anchor: Point & Size; isClosing: boolean }) => {
  const [styles] = useStyles([blocks])
  const { height: windowHeight } = useWindowDimensions()
  // The place depends on the size of the popup, so it is worked out again when the layout of the
  // content changes.
  const { screen, popup, measureAgain, place, wanted } = usePlace(
    (size) => placeTooltip(anchor, size, windowHeight, offset),
    MARGIN,
  )
  // A popup below its children moves up as it enters and down as it leaves; one above does the
  // reverse. Before `wanted` is known the second pair is chosen, but it isn't played without a
  // `place`.
  const [entry, exit] = wanted?.isBelow
    ? (["fadeInUp", "fadeOutDown"] as const)
    : (["fadeInDown", "fadeOutUp"] as const)
  // This view fills the layer only to measure it. Without `box-none` it would catch the presses
  // meant for the copy and the `CloseArea`.
  return (
    <View ref={screen} pointerEvents="box-none" style={styles.screen}>
      <AnimatedView
        ref={popup}
        onLayout={measureAgain}
        animation={place && (isClosing ? exit : entry)}
        duration={150}
        style={[styles.popup, place]}
      >
        {content}
      </AnimatedView>
    </View>
  )
}

const blocks = {
  screen: { flex: 1 },
  popup: {
    position: "absolute",
    maxWidth: "100%",
    maxHeight: "100%",
    borderRadius: 6,
    backgroundColor: "#fff",
    boxShadow: "0 2px 16px rgba(0, 18, 33, .24)",
    overflow: "auto",
  },
} satisfies StyleBlocks
