import { SCALE } from "@/foundation"
import { useMenuPopup } from "../hooks"
import { Icon } from "../icons"
import { type StyleBlocks, useStyles } from "../theme"
import { MenuPopup } from "./MenuPopup"
import { TouchableOpacity } from "./Touchable"

/** A small "i" after a label. Pressing it shows an explanation, by default above the mark. */
export const InfoMark = ({ text, isBelow = false }: InfoMarkProps) => {
  const [styles] = useStyles([blocks])
  const popup = useMenuPopup()
  return (
    <>
      <TouchableOpacity accessibilityLabel={text} onPress={popup.open} style={styles.target}>
        <Icon color="$neutralColor" name="info-filled" />
      </TouchableOpacity>
      <MenuPopup
        actions={[{ title: text, disabled: true }]}
        arrow={isBelow ? "top" : "bottom"}
        calcPosition={({ pageX = 0, pageY = 0, width, height }) => ({
          top: isBelow ? pageY + 16 + 4 * SCALE : pageY - height - 28,
          left: pageX - width / 2,
        })}
        close={popup.close}
        data={popup.data}
        isVisible={popup.isVisible}
        overlayStyle={blocks.popup}
      />
    </>
  )
}

export type InfoMarkProps = { text: string; isBelow?: boolean }

const blocks = {
  // The padding enlarges the touch area. The mark can also stand in a line of text.
  target: { padding: 12, margin: -12, marginLeft: -6, verticalAlign: "middle" },
  popup: { width: 240 * SCALE },
} satisfies StyleBlocks
