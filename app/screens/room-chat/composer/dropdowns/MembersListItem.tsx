/*
 * Draws one person as a pressable row with an avatar, a name and up to two lines of detail. The
 * name is chosen once and then used for the avatar, the title and the press, so `onPressItem`
 * reports exactly what the user saw. The row is memoised with React's shallow comparison, so
 * callers should pass constant style and avatar objects and a stable callback; a new object in
 * each render draws the row again.
 */
import { memo } from "react"
import { View } from "react-native"
import { common, isOnline, SCALE } from "@/foundation"
import {
  Avatar,
  type AvatarProps,
  type StyleBlocks,
  type StyleOverride,
  Text,
  TouchableHighlight,
  useStyles,
} from "@/ui"
import { useFormattedDate } from "@/ui/hooks"

/** A row of a list from which the user chooses people. */
export const MembersListItem = memo(
  ({
    id,
    name,
    visibleAs,
    avatar,
    lastSeen,
    description,
    onPressItem,
    avatarProps,
    containerStyle,
    titleStyle,
  }: MembersListItemProps) => {
    const [styles] = useStyles([blocks, { containerStyle, titleStyle }])
    // Runs even without `lastSeen`, because a hook can't be called conditionally. The result is
    // shown only if the person isn't online.
    const lastSeenDate = useFormattedDate(lastSeen)
    // `||` also skips empty strings: with `visibleAs` "" and `name` "Ann", the row shows "Ann".
    const shownName = visibleAs || name || ""
    return (
      <TouchableHighlight
        onPress={() => onPressItem?.({ id, name, actualizedName: shownName })}
        style={styles.containerStyle}
      >
        <Avatar rounded size={36} title={shownName} source={{ uri: avatar }} {...avatarProps} />
        <View style={styles.texts}>
          <Text numberOfLines={Math.round(SCALE)} style={styles.titleStyle}>
            {shownName}
          </Text>
          {lastSeen && (
            <Text numberOfLines={1} style={styles.detail}>
              {isOnline(lastSeen) ? common.online() : lastSeenDate}
            </Text>
          )}
          {description && (
            <Text numberOfLines={1} style={styles.detail}>
              {description}
            </Text>
          )}
        </View>
      </TouchableHighlight>
    )
  },
)

type MembersListItemProps = {
  id: string
  /** The person's own user name. */
  name?: string | null
  /** The name that the viewer sees, for example from the address book. */
  visibleAs?: string
  avatar?: string | null
  lastSeen?: Date | string | null
  description?: string
  onPressItem?: (member: PressedMember) => void
  /**
   * Spread after the row's own values, so it can replace the size of 36, the title and the source.
   */
  avatarProps?: Partial<AvatarProps>
  containerStyle?: StyleOverride
  titleStyle?: StyleOverride
}

/** `actualizedName` is the name that the row has shown. */
export type PressedMember = { id: string; name?: string | null; actualizedName: string }

/**
 * `containerStyle` and `titleStyle` must keep the names of the props, since the caller's styles
 * are handed to `useStyles` under the same keys.
 */
const blocks = {
  containerStyle: {
    flexDirection: "row",
    alignItems: "center",
    gap: 10,
    minHeight: 44,
    paddingVertical: 4,
    paddingHorizontal: 12,
  },
  texts: { flex: 1, minWidth: 0 },
  titleStyle: { color: "$darkColor", fontSize: "$middleFontSize" },
  detail: { color: "$neutralColor", fontSize: "$tinyFontSize" },
} satisfies StyleBlocks
