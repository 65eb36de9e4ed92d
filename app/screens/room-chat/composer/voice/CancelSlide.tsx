import { useEffect, useRef, useState } from "react"
import { View } from "react-native"
import { followHold, type Way } from "@/platform/gestures"
import { AnimatedView, Icon, type StyleBlocks, Text, useStyles } from "@/ui"
import { useLatest } from "@/ui/hooks"
import { texts } from "../texts"
import { slideHint } from "./gesture"
import { fadeInRight, shake } from "./keyframes"
import { RemoveIcon } from "./RemoveIcon"

/**
 * The hint "slide to cancel". It moves with the microphone. In a locked recording, it is dragged
 * itself.
 */
export const CancelSlide = ({ valueX, isShowRemoveIcon, onCancel }: CancelSlideProps) => {
  const [styles] = useStyles([blocks])
  const hint = useRef<View>(null)
  const [way, setWay] = useState<Way>()
  const latest = useLatest({ onCancel, isLocked: valueX === undefined })
  useEffect(() => {
    if (!hint.current) return
    let isFollowed = false
    const end = (isCancelled: boolean) => {
      isFollowed = false
      setWay(undefined)
      if (isCancelled) latest.current.onCancel()
    }
    return followHold(hint.current, {
      onStart: () => {
        isFollowed = latest.current.isLocked
        return isFollowed
      },
      onMove: (way) => {
        if (!isFollowed) return
        setWay(way)
        if (slideHint(way).isCancelled) end(true)
      },
      onRelease: (way) => {
        if (isFollowed) end(slideHint(way).isShowRemoveIcon)
      },
      onInterrupt: () => end(false),
    })
  }, [latest])

  /** Keyboard users can't drag the hint, so they press a key on it. */
  const keyboard = {
    onKeyDown: ({ key }: { key: string }) => {
      if (key === "Enter" || key === "Escape") onCancel()
    },
  }
  const own = way && slideHint(way)
  const isArmed = isShowRemoveIcon || own?.isShowRemoveIcon
  return (
    <View style={styles.row}>
      {isArmed && <RemoveIcon />}
      <View
        ref={hint}
        {...keyboard}
        role="button"
        tabIndex={valueX === undefined ? 0 : -1}
        style={[
          styles.hint,
          !way && valueX === undefined && styles.springing,
          isArmed && styles.faded,
          { transform: [{ translateX: own?.x ?? valueX ?? 0 }] },
        ]}
      >
        <AnimatedView animation={fadeInRight} duration={500}>
          <AnimatedView
            animation={shake}
            delay={500}
            duration={3000}
            direction="alternate"
            iterationCount="infinite"
            style={styles.content}
          >
            <Icon
              testID="microphone_button"
              name="arrow-back-bold"
              size={14}
              color="$neutralColor"
            />
            <Text style={styles.text}>{texts.voiceCancel()}</Text>
          </AnimatedView>
        </AnimatedView>
      </View>
    </View>
  )
}

type CancelSlideProps = {
  /** How far the microphone was dragged. Absent if the recording is locked. */
  valueX?: number
  /** Lifting the finger now would cancel the recording. */
  isShowRemoveIcon: boolean
  onCancel: () => void
}

const blocks = {
  // At the right, next to the microphone, so that there is space to drag the hint to the left.
  row: { flexDirection: "row", alignItems: "center", justifyContent: "flex-end" },
  hint: {
    flexShrink: 1,
    touchAction: "none",
    userSelect: "none",
    transitionProperty: "opacity",
    transitionDuration: "500ms",
  },
  springing: {
    transitionProperty: "opacity, transform",
    transitionDuration: "500ms, 750ms",
    transitionTimingFunction: "ease, cubic-bezier(0.3, 1.6, 0.5, 1)",
  },
  faded: { opacity: 0 },
  content: { flexDirection: "row", alignItems: "center", gap: 6 },
  text: { flexShrink: 1, color: "$neutralColor" },
} satisfies StyleBlocks
