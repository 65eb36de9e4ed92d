import { Pressable } from "react-native"
import { common } from "@/foundation"

/** Lies below the panel, which closes when the user taps anywhere else. */
export const EmojiOverlay = ({ close }: { close: () => void }) => (
  <Pressable onPress={close} tabIndex={-1} accessibilityLabel={common.close()} style={covering} />
)

const covering = { position: "absolute", top: 0, right: 0, bottom: 0, left: 0 } as const
