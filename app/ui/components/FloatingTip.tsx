import { View } from "react-native"
import type { StyleBlocks } from "../theme"
import { TipMessage } from "./TipMessage"
import type { Tip } from "./useTip"

/** The banner of `useTip`. Covers what is below it instead of moving it. */
export const FloatingTip = ({ tip }: { tip: Tip | undefined }) => (
  <View style={blocks.place}>
    <TipMessage {...tip} isVisible={Boolean(tip)} isSlideDown style={blocks.tip} />
  </View>
)

const blocks = {
  place: { height: 0, zIndex: 1 },
  tip: { position: "absolute", top: 0, right: 0, left: 0 },
} satisfies StyleBlocks
