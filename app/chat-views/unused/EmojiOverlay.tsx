import { Pressable, StyleSheet } from "react-native"
import { common } from "@/foundation"

/** Lies below the panel, which closes when the user taps anywhere else. */
export const EmojiOverlay = ({ close }: { close: () => void }) => (
  <Pressable
    onPress={close}
    tabIndex={-1}
    accessibilityLabel={common.close()}
    style={StyleSheet.absoluteFill}
  />
)
