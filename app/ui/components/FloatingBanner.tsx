import { View } from "react-native"
import type { StyleBlocks } from "../theme"
import { TipMessage } from "./TipMessage"
import type { Banner } from "./useBanner"

/** The banner of `useBanner`. Covers what is below it instead of moving it. */
export const FloatingBanner = ({ banner }: { banner: Banner | undefined }) => (
  <View style={blocks.place}>
    <TipMessage {...banner} isVisible={Boolean(banner)} isSlideDown style={blocks.banner} />
  </View>
)

const blocks = {
  place: { height: 0, zIndex: 1 },
  banner: { position: "absolute", top: 0, right: 0, left: 0 },
} satisfies StyleBlocks
