import { StyleSheet } from "react-native"
import { common } from "@/foundation"
import { type StyleBlocks, useStyles } from "../../theme"
import { TouchableOpacity } from "../Touchable"

/**
 * The dimmed background that closes the popup. It is rendered last, so that screen readers reach it
 * last, but lies below everything else.
 */
export const CloseArea = ({ close }: { close: () => void }) => {
  const [styles] = useStyles([blocks])
  return (
    <TouchableOpacity
      accessibilityLabel={common.close()}
      activeOpacity={1}
      onPress={close}
      style={styles.area}
    />
  )
}

const blocks = {
  area: { ...StyleSheet.absoluteFill, zIndex: -1 },
} satisfies StyleBlocks
