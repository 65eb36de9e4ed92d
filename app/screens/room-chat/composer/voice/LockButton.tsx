/*
 * Draws one of two things at the same place above the microphone. While the finger holds the
 * button, it is a column with a lock and an arrow, whose height and icons follow the finger
 * through `height` and `isSlideLock`. Once `isLock` is set, it is a round button that calls
 * `onStop`.
 */
import type { Ref } from "react"
import { View } from "react-native"
import { controls, getThemeValue, lightenDarkenColor } from "@/foundation"
import { AnimatedView, Icon, type StyleBlocks, TouchableOpacity, useStyles } from "@/ui"
import { TOP_POSITION } from "./gesture"
import { arrowAnimation, bounceInUp, lockAnimation } from "./keyframes"

/** Shows that sliding up locks the recording. In a locked recording, it is the stop button. */
export const LockButton = ({
  isLock,
  isSlideLock,
  height,
  onStop,
  stopButton,
}: LockButtonProps) => {
  const [styles] = useStyles([blocks])
  // A larger amount gives a lighter shade: the stop button uses 40, and the column, which is only
  // a backdrop for its icons, uses 140.
  const shade = (amount: number) => ({
    backgroundColor: lightenDarkenColor(String(getThemeValue("$primaryColor")), amount),
  })
  if (isLock) {
    // `styles.stop` must come after `styles.column`, because it overrides the bottom, height and
    // padding of the column.
    return (
      <TouchableOpacity
        ref={stopButton}
        testID="stop_button"
        accessibilityLabel={controls.stopRecording()}
        onPress={onStop}
        style={[styles.column, styles.stop, shade(40)]}
      >
        <Icon name="rectangle" size={18} color="#fff" noScale />
      </TouchableOpacity>
    )
  }
  // The column takes no touches, since it is only a hint. The inner animations wait 750 ms, until
  // the column has finished bouncing in.
  return (
    <AnimatedView
      animation={bounceInUp}
      duration={750}
      pointerEvents="none"
      style={[styles.column, shade(140), { height }]}
    >
      <AnimatedView
        animation={lockAnimation}
        delay={750}
        direction="alternate"
        iterationCount="infinite"
      >
        <Icon
          name={isSlideLock ? "lock-open" : "lock-bold"}
          size={24}
          color="$neutralColor"
          noScale
        />
      </AnimatedView>
      <AnimatedView
        animation={arrowAnimation}
        delay={750}
        direction="alternate"
        iterationCount="infinite"
      >
        <View style={isSlideLock ? styles.turnedOver : styles.turnedUp}>
          <Icon
            name={isSlideLock ? "arrow-double-down" : "arrow-back-bold"}
            size={isSlideLock ? 24 : 18}
            color="$neutralColor"
            noScale
          />
        </View>
      </AnimatedView>
    </AnimatedView>
  )
}

type LockButtonProps = {
  /**
   * `isSlideLock` and `height` matter only while this is false.
   */
  isLock: boolean
  /** Lifting the finger now would lock the recording. */
  isSlideLock: boolean
  /** The height of the column, which shrinks when the finger moves up. */
  height: number
  onStop: () => void
  /**
   * Filled only in a locked recording, so it can't be focused before then.
   */
  stopButton?: Ref<View>
}

/**
 * Also the height of the stop button. With a radius of half of it, 22, that button is a circle.
 */
const WIDTH = 44

const blocks = {
  column: {
    position: "absolute",
    right: 14,
    bottom: 0,
    width: WIDTH,
    height: TOP_POSITION,
    alignItems: "center",
    gap: 8,
    paddingTop: 12,
    borderRadius: WIDTH / 2,
  },
  stop: { bottom: 8, height: WIDTH, justifyContent: "center", paddingTop: 0 },
  turnedUp: { transform: [{ rotate: "90deg" }] },
  turnedOver: { transform: [{ rotate: "180deg" }] },
} satisfies StyleBlocks
