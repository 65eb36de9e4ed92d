import { StyleSheet } from "react-native"
import { common } from "@/foundation"
import { createStyle } from "../../theme/styles"
import { TouchableOpacity } from "../Touchable"

/**
 * The dimmed background that closes the popup. It is rendered last, so that screen readers reach it
 * last, but lies below everything else.
 */
export const CloseArea = ({ close }: { close: () => void }) => (
  <TouchableOpacity
    accessibilityLabel={common.close()}
    activeOpacity={1}
    onPress={close}
    style={style}
  />
)

const style = createStyle({ ...StyleSheet.absoluteFill, zIndex: -1 })
