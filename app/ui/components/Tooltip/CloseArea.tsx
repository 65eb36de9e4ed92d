import { StyleSheet } from "react-native"
import { common } from "@/foundation"
import { createStyle } from "../../theme/styles"
import { TouchableOpacity } from "../Touchable"

/** The dimmed screen: last to be read, and below everything else. */
export const CloseArea = ({ close }: { close: () => void }) => (
  <TouchableOpacity
    accessibilityLabel={common.close()}
    activeOpacity={1}
    onPress={close}
    style={style}
  />
)

const style = createStyle({ ...StyleSheet.absoluteFill, zIndex: -1 })
