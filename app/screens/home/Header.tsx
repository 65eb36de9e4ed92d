/*
 * Draws the bar of the home screen, whose title and icons depend on the selected tab. Actions that
 * need an account go through `guestHandler`, while scanning a code and searching are open to
 * guests. Handlers that leave the tab or open the popup first dismiss the keyboard. The discovery
 * actions are passed in from the parent, which holds the handle of that tab; the only state here
 * is whether the account popup is open.
 */
import { memo, useState } from "react"
import { View } from "react-native"
import { shareOwnLink, useGetViewer, useGuestHandler } from "@/data/hooks"
import type { User } from "@/data/protocol"
import { common, getVerificationStatus, invitation, isYulp, SCALE } from "@/foundation"
import { dismissKeyboard } from "@/platform/keyboard"
import { Navigation } from "@/platform/navigation"
import { useIsConnected } from "@/platform/network"
import { SwitchAccountPopup } from "@/screens/settings"
import {
  Avatar,
  Header as Bar,
  fontSizeInBar,
  Icon,
  type StyleBlocks,
  sizeInBar,
  Text,
  TouchableOpacity,
  useStyles,
  WaitingForNetwork,
} from "@/ui"
import { CategoryChip } from "./CategoryChip"
import type { TabKey } from "./tabs"
import { texts } from "./texts"

/** The bar above the tabs, with the picture of the signed-in user. */
export const Header = memo((props: HeaderProps) => {
  // `memo` compares the props one by one, so a parent that passes a new function in each render
  // would undo it.
  const { type, backgroundColor, textColor, goToCategories, search, clearSelection } = props
  // The color is known only at run time, so it comes as a second block next to the fixed ones. The
  // text shown while offline uses the same `title` style.
  const [styles] = useStyles([blocks, { title: { color: textColor } }])
  // Without a connection, the waiting text replaces the whole title row, including the arrow for
  // switching accounts.
  const isConnected = useIsConnected()
  const viewer = useGetViewer().data
  const { guestHandler, isGuestViewer } = useGuestHandler()
  const [isSwitching, setIsSwitching] = useState(false)

  // A signed-in user sees their own name above the settings; a guest sees the general headline.
  // The name is `undefined` until the viewer has loaded.
  const title = type === "Settings" && !isGuestViewer ? viewer?.name : TITLES[type]()
  const openProfile = guestHandler(() => {
    dismissKeyboard()
    // The press can come before the viewer has loaded. Then there is no id to open, and only the
    // keyboard closes.
    if (viewer) Navigation.navigate("MemberProfile", { id: viewer.id })
  })
  return (
    <>
      <Bar
        leftComponent={
          <TouchableOpacity
            accessibilityLabel={viewer?.visibleAs}
            onPress={openProfile}
            style={styles.viewer}
          >
            <ViewerAvatar viewer={viewer} />
          </TouchableOpacity>
        }
        centerComponent={
          isConnected ? (
            <View style={styles.titleRow}>
              <Text numberOfLines={2} role="heading" style={styles.title}>
                {title}
              </Text>
              {type === "Settings" && !isGuestViewer && !isYulp && (
                <Icon
                  name="arrow-down-bold"
                  size={sizeInBar(14)}
                  color="$primaryColor"
                  accessibilityLabel={texts.switchAccount()}
                  onPress={() => {
                    dismissKeyboard()
                    // The popup is mounted only while this is true, so each opening starts with
                    // fresh state.
                    setIsSwitching(true)
                  }}
                />
              )}
            </View>
          ) : (
            <WaitingForNetwork numberOfLines={2} style={[styles.title, styles.waiting]} />
          )
        }
        rightComponent={
          <View style={styles.icons}>
            {type === "Rooms" && (
              <>
                <Icon
                  name="people-plus"
                  size={sizeInBar(20)}
                  color={textColor}
                  accessibilityLabel={invitation.direct()}
                  onPress={guestHandler(() => {
                    dismissKeyboard()
                    // Returns the result of sharing, so that `guestHandler` receives it. Without a
                    // viewer, there is no link to share.
                    return viewer && shareOwnLink(viewer)
                  })}
                />
                <Icon
                  name="qrcode"
                  size={sizeInBar(24)}
                  color={textColor}
                  accessibilityLabel={texts.scanQRCode()}
                  onPress={() => {
                    dismissKeyboard()
                    Navigation.navigate("QRCodeScanner")
                  }}
                />
              </>
            )}
            {type === "Discovery" && (
              <Icon
                name="loupe"
                size={sizeInBar(19)}
                color={textColor}
                accessibilityLabel={common.search()}
                onPress={search}
              />
            )}
            <Icon
              name="create"
              size={sizeInBar(19)}
              color={textColor}
              accessibilityLabel={common.create()}
              onPress={guestHandler(() => {
                dismissKeyboard()
                Navigation.navigate("RoomAdd")
              })}
            />
          </View>
        }
        containerStyle={[{ backgroundColor }, type === "Discovery" && blocks.withoutLine]}
      />
      {type === "Discovery" && (
        <CategoryChip goToCategories={goToCategories} clearSelection={clearSelection} />
      )}
      {isSwitching && <SwitchAccountPopup onClose={() => setIsSwitching(false)} />}
    </>
  )
})

/**
 * Both colors come from the parent, which picks them by edition. `type` decides which icons
 * appear, and whether the category chip is shown.
 */
export type HeaderProps = {
  /** The selected tab. */
  type: TabKey
  backgroundColor: string
  textColor: string
  /** The three handlers control the discovery tab. */
  goToCategories: () => void
  search: () => void
  clearSelection: () => void
}

/**
 * A missing or empty `avatar` gives no source at all, instead of an image with an empty address.
 * The name is passed in either case.
 */
const ViewerAvatar = ({ viewer }: { viewer?: User }) => (
  <Avatar
    rounded
    size={sizeInBar(36, 44)}
    title={viewer?.visibleAs}
    source={viewer?.avatar ? { uri: viewer.avatar } : undefined}
    isVerified={getVerificationStatus(viewer)}
  />
)

/**
 * `satisfies` makes the compiler reject a new tab without a headline. The entries are functions
 * that are called during rendering, so the text isn't fixed when the module loads.
 */
const TITLES = {
  Rooms: texts.roomsHeadline,
  Discovery: texts.discoveryHeadline,
  Earnings: texts.earningsHeadline,
  Settings: texts.settingsHeadline,
} satisfies Record<TabKey, () => string>

/**
 * The gap between the icons is divided by `SCALE`: with a scale of 1.2, it would be 20 instead of
 * 24, which leaves more room for the title. `withoutLine` has no theme color, so it is used
 * directly and not through `useStyles`.
 */
const blocks = {
  viewer: {
    alignItems: "center",
    justifyContent: "center",
    minWidth: 40,
    minHeight: 40,
    borderRadius: 22,
  },
  titleRow: { flexDirection: "row", alignItems: "center", gap: 12 },
  title: {
    // With `flex: 1`, a right-to-left name would begin at the other end of the bar.
    flexShrink: 1,
    // Limits the growth with the text size, because the title shares the bar with three icons.
    fontSize: fontSizeInBar(18),
    fontWeight: "bold",
  },
  // Smaller, because this text is longer than any title.
  waiting: { fontSize: fontSizeInBar(13, 5) },
  icons: { flexDirection: "row", alignItems: "center", gap: 24 / SCALE, paddingRight: 8 },
  withoutLine: { borderBottomWidth: 0 },
} satisfies StyleBlocks
