/*
 * Draws the frame shared by the account popups: an overlay holding a sheet with a title bar and,
 * below it, the caller's content. It keeps no state of its own and is visible for as long as it is
 * mounted, so the owner has to stop rendering it once onClose is called. The overlay and the cross
 * both report through that one callback, and the title also serves as the overlay's accessibility
 * label.
 */
import type { PropsWithChildren } from "react"
import { View } from "react-native"
import { common } from "@/foundation"
import { Icon, Overlay, type StyleBlocks, Text, useStyles } from "@/ui"

/** A sheet at the bottom of the screen. */
export const AccountPopup = ({ title, onClose, children }: AccountPopupProps) => {
  const [styles] = useStyles([blocks])
  return (
    <Overlay isVisible onClose={onClose} accessibilityLabel={title}>
      <View style={styles.sheet}>
        <View style={styles.header}>
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
          <Icon
            name="cross-bold"
            size={18}
            color="$neutralColor"
            onPress={onClose}
            accessibilityLabel={common.close()}
          />
        </View>
        {children}
      </View>
    </Overlay>
  )
}

type AccountPopupProps = PropsWithChildren<{ title: string; onClose: () => void }>

/**
 * The automatic top margin pushes the sheet down and the side margins centre it: in a window 800
 * wide it takes 500 and leaves 150 on both sides, in one 400 wide it fills the width. Hidden
 * overflow clips the header's background to the rounded corners. The title may shrink, so that a
 * long one does not push the cross out.
 */
const blocks = {
  sheet: {
    width: "100%",
    maxWidth: 500,
    maxHeight: "90%",
    marginTop: "auto",
    marginHorizontal: "auto",
    paddingBottom: "var(--bottom-inset)",
    borderTopLeftRadius: 12,
    borderTopRightRadius: 12,
    backgroundColor: "$neutralLightestColor",
    overflow: "hidden",
  },
  header: {
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
    gap: 16,
    minHeight: 52,
    paddingVertical: 8,
    paddingHorizontal: 16,
    backgroundColor: "$headerColor",
  },
  title: {
    flexShrink: 1,
    color: "$toolbarColor",
    fontSize: "$middleFontSize",
    fontWeight: "bold",
  },
} satisfies StyleBlocks
