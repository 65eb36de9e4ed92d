/*
 * Draws the top of the member popup as one pressable area. The picture, or an avatar made from the
 * name if there is none, lies at the back, with an info icon and a shaded strip of text over it.
 * `lastSeen` comes from the parent instead of `member`, since the parent may have a newer value
 * from the server.
 */
import { StyleSheet, View } from "react-native"
import type { User } from "@/data/protocol"
import { common, isOnline, SCALE } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { useFormattedDate } from "../../hooks"
import { Icon } from "../../icons"
import { type StyleBlocks, useStyles } from "../../theme"
import { Avatar } from "../Avatar"
import { Image } from "../Image"
import { LinearGradient } from "../LinearGradient"
import { Text } from "../Text"
import { TouchableOpacity } from "../Touchable"

/** Shows the picture, name and presence of the member. Pressing it opens the profile. */
export const MemberHeader = ({ member, lastSeen, onClose }: MemberHeaderProps) => {
  const [styles] = useStyles([blocks])
  // Without a formatted date the empty string keeps "undefined" out of the presence line, which
  // then shows just its label.
  const date = useFormattedDate(lastSeen, DATE) ?? ""
  // The popup is closed first, so it doesn't stay open over the profile. The browser test expects
  // this order.
  const openProfile = () => {
    onClose()
    Navigation.navigate("MemberProfile", { id: member.id })
  }
  return (
    <TouchableOpacity activeOpacity={0.8} onPress={openProfile} style={styles.header}>
      {member.avatar ? (
        <Image source={member.avatar} containerStyle={blocks.filling} style={FILLING} />
      ) : (
        <Avatar rounded size={75} title={member.visibleAs} containerStyle={blocks.avatar} />
      )}
      <View style={styles.info}>
        <Icon name="info-filled" size={16} color="#fff" />
      </View>
      <LinearGradient colors={SHADE} style={styles.texts}>
        <Text numberOfLines={2} style={[styles.text, styles.name]}>
          {member.visibleAs}
        </Text>
        <Text style={[styles.text, styles.presence]}>
          {isOnline(lastSeen) ? common.online() : `${common.lastSeen()} ${date}`}
        </Text>
      </LinearGradient>
    </TouchableOpacity>
  )
}

type MemberHeaderProps = { member: User; lastSeen?: Date | string | null; onClose: () => void }

/**
 * Lives outside the component, so `useFormattedDate` gets the same object on each render.
 */
const DATE = { dateStyle: "medium", timeStyle: "short" } as const
const FILLING = { width: "100%", height: "100%" } as const
/** Keeps white text readable on any picture. */
const SHADE = ["rgba(0, 0, 0, 0)", "rgba(0, 0, 0, .5)"]

/**
 * The picture, the icon and the texts are positioned absolutely, so `alignItems` centres only the
 * avatar. The strip of texts is tied to the bottom edge and grows upwards: a name of two lines
 * covers more of the picture, while the header keeps its height.
 */
const blocks = {
  header: { height: 140 * SCALE, alignItems: "center", backgroundColor: "$neutralLighterColor" },
  filling: StyleSheet.absoluteFill,
  avatar: { marginTop: 10 },
  info: {
    position: "absolute",
    top: 0,
    right: 0,
    padding: 6,
    backgroundColor: "rgba(0, 0, 0, .2)",
  },
  texts: {
    position: "absolute",
    right: 0,
    bottom: 0,
    left: 0,
    paddingTop: 16,
    paddingBottom: 8,
    paddingHorizontal: 12,
  },
  text: {
    color: "#fff",
    // Keeps right-to-left names aligned with the line below.
    textAlign: "left",
    textShadowColor: "rgba(0, 0, 0, .6)",
    textShadowOffset: { width: 0, height: 1 },
    textShadowRadius: 2,
  },
  name: { fontSize: "$middleFontSize", fontWeight: "800" },
  presence: { fontSize: "$smallFontSize" },
} satisfies StyleBlocks
