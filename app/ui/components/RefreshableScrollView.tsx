import { useEffect, useRef, useState } from "react"
import { ScrollView, type ScrollViewProps, View } from "react-native"
import { followPull } from "@/platform/gestures"
import { useLatest } from "../hooks"
import { type StyleBlocks, useStyles } from "../theme"
import { Loader } from "./Loader"

/** A vertical scroll view that the user can pull down to load its content again. */
export const RefreshableScrollView = ({ onRefresh, ...rest }: RefreshableScrollViewProps) => {
  const [styles] = useStyles([blocks])
  const [pulled, setPulled] = useState(0)
  const [isRefreshing, setRefreshing] = useState(false)
  const scroll = useRef<ScrollView>(null)
  const latest = useLatest(onRefresh)
  useEffect(
    () =>
      followPull(scroll.current, {
        onMove: setPulled,
        onEnd: async (distance) => {
          setPulled(0)
          if (distance < PULL_TO_REFRESH) return
          setRefreshing(true)
          await latest.current()
          setRefreshing(false)
        },
      }),
    [latest],
  )
  const top = isRefreshing ? REST : Math.min(pulled, PULL_TO_REFRESH) / 2 - SIZE
  return (
    <View style={styles.frame}>
      <ScrollView {...rest} ref={scroll} />
      {(isRefreshing || pulled > 0) && (
        <View pointerEvents="none" style={[styles.disc, { top }]}>
          <Loader size="small" />
        </View>
      )}
    </View>
  )
}

export type RefreshableScrollViewProps = ScrollViewProps & {
  /** Shows a spinner until the promise is resolved. It must not reject. */
  onRefresh: () => Promise<unknown>
}

const SIZE = 36
/** The distance of the spinner from the top while the content loads. */
const REST = 8
/** How far the finger must move. The spinner follows at half the speed and is then at `REST`. */
const PULL_TO_REFRESH = 2 * (SIZE + REST)

const blocks = {
  frame: { flex: 1, overflow: "hidden" },
  disc: {
    position: "absolute",
    alignSelf: "center",
    justifyContent: "center",
    width: SIZE,
    height: SIZE,
    borderRadius: SIZE / 2,
    backgroundColor: "#fff",
    boxShadow: "0 1px 6px rgba(0, 18, 33, .24)",
  },
} satisfies StyleBlocks
