/*
 * Lists what registration offers and leads the guest to it. Whether the dialog is visible is
 * decided by shared modal state, so other code can open it without passing props. The cross and
 * the overlay's own closing both call `hideWithNextFireTimeout`, so they have the same effect on
 * that state. The main button calls `logOut` instead.
 */
import { View } from "react-native"
import { modalSlice, useGuestHandler, useModalState } from "@/data/hooks"
import { common } from "@/foundation"
import { Button, Icon, Overlay, RowWithIcon, type StyleBlocks, Text, useStyles } from "@/ui"
import { texts } from "./texts"

/** A dialog over the current screen that asks a guest to register. */
export const GuestModal = () => {
  const [styles] = useStyles([blocks])
  const { modalVisible } = useModalState()
  // Registering begins with leaving the guest session, which is why the button signs out and
  // doesn't navigate by itself.
  const { logOut } = useGuestHandler()
  return (
    <Overlay
      isVisible={modalVisible}
      centered
      onClose={modalSlice.hideWithNextFireTimeout}
      accessibilityLabel={texts.registerInPelno()}
    >
      <View style={styles.card}>
        <Icon
          name="cross-bold"
          size={18}
          color="$neutralColor"
          onPress={modalSlice.hideWithNextFireTimeout}
          containerStyle={blocks.close}
          testID="close_registration_popup_button"
          accessibilityLabel={common.close()}
        />
        <Text style={styles.headline}>{texts.registerInPelno()}</Text>
        <View style={styles.rows}>
          <RowWithIcon iconName="emoji-plus" iconSize={30} text={texts.allActivities()} />
          <RowWithIcon iconName="megaphone" iconSize={30} text={texts.ownRooms()} />
          <RowWithIcon iconName="guest-money" iconSize={30} text={texts.earn()} />
        </View>
        <Button
          title={texts.register().toUpperCase()}
          color="primary"
          onPress={logOut}
          testID="register_button"
        />
      </View>
    </Overlay>
  )
}

/**
 * The card is 340 wide where there is room. `maxWidth` lets it shrink, so in a space of 300 it is
 * 300 wide and not cut off.
 */
const blocks = {
  card: {
    width: 340,
    maxWidth: "100%",
    padding: 20,
    borderRadius: 16,
    backgroundColor: "#fff",
  },
  close: { alignSelf: "flex-end" },
  headline: {
    marginVertical: 12,
    color: "$darkColor",
    fontSize: "$extraLargeFontSize",
    fontWeight: "700",
    textAlign: "center",
  },
  rows: { gap: 16, marginBottom: 24 },
} satisfies StyleBlocks
