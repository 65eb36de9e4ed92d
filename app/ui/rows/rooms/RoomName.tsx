/*
 * Lays out, in one line, an optional type icon, the name, an optional official mark and whatever
 * the caller adds as children. Other rows use it so that names and icons look alike.
 */
import { memo, type ReactNode } from "react"
import { View } from "react-native"
import { controls, RoomType, SCALE } from "@/foundation"
import { Text } from "../../components/Text"
import { Icon } from "../../icons"
import { type StyleBlocks, type StyleOverride, useStyles } from "../../theme"

/** The name of a room, with icons for its type. The `children` follow the name. */
export const RoomName = memo((props: RoomNameProps) => {
  const { name, type, isOfficial, nameStyle, nameTestID, testID, children } = props
  // The caller's style is passed as a second block under the same key, `name`, so it applies to
  // the text and not to the row around it.
  const [styles] = useStyles([blocks, { name: nameStyle }])
  const icon = type && TYPE_ICONS[type]
  return (
    <View style={styles.container} testID={testID}>
      {icon && <Icon name={icon} size={18} color="$darkColor" />}
      <Text numberOfLines={Math.round(SCALE)} style={styles.name} testID={nameTestID}>
        {name}
      </Text>
      {isOfficial && (
        <Icon
          name="official"
          size={15}
          color="$primaryColor"
          accessibilityLabel={controls.official()}
        />
      )}
      {children}
    </View>
  )
})

export type RoomNameProps = {
  name?: string | null
  type?: RoomType | null
  isOfficial?: boolean
  nameStyle?: StyleOverride
  nameTestID?: string
  testID?: string
  children?: ReactNode
}

/**
 * Types without an entry get no icon. The cast makes every value optional, so that a lookup with
 * such a type is typed as possibly undefined.
 */
const TYPE_ICONS = {
  [RoomType.CHANNEL]: "megaphone-filled",
  [RoomType.NOTIFICATION_CHANNEL]: "megaphone-filled",
  [RoomType.DIRECT]: "person-filled",
} as { [Type in RoomType]?: "megaphone-filled" | "person-filled" }

/**
 * The name may shrink, which leaves room for the icons and children beside a long name.
 */
const blocks = {
  container: { flexDirection: "row", alignItems: "center", gap: 4, width: "100%" },
  name: { flexShrink: 1, color: "$darkColor", fontSize: "$largeFontSize", fontWeight: "bold" },
} satisfies StyleBlocks
