/*
 * Draws a user with a picture, a name and optional details, and wraps the row in a `SwipeableRow`
 * only if swipe actions can be reported. Details are chosen by priority: a render function first,
 * then the plain text, and for the line below the name the last visit at the end. In lists where
 * users are chosen, the same row acts as a checkbox whose state belongs to the parent.
 * `userActions` reads `muted` and `isViewer` directly from the props.
 */
import { memo, type ReactNode } from "react"
import { View } from "react-native"
import { SCALE } from "@/foundation"
import { Avatar, type AvatarProps } from "../../components/Avatar"
import { type SwipeActionEvent, SwipeableRow } from "../../components/SwipeableRow"
import { Text } from "../../components/Text"
import { TouchableHighlight } from "../../components/Touchable"
import { Icon } from "../../icons"
import { type StyleBlocks, type StyleOverride, useStyles } from "../../theme"
import { withPressHandler } from "../swipeButton"
import { useLastSeen } from "./useLastSeen"
import { userActions } from "./userActions"

/** A user in a list. */
export const UserRow = memo((props: UserRowProps) => {
  const { id, visibleAs, avatar, isVerified, avatarProps, about, description } = props
  const { roleInformation, renderDescription, renderSecondaryInformation } = props
  const { onPressItem, onPressAction, onLongPress } = props
  const { isSelected, containerStyle, contentStyle, titleStyle } = props
  // The three style props have the same names as entries of `blocks` and come after them, so a
  // renamed entry would lose its connection to the prop.
  const [styles] = useStyles([blocks, { containerStyle, contentStyle, titleStyle }])
  // Called even if `about` will hide the result, because hooks must run in the same order at each
  // render.
  const lastSeen = useLastSeen(props.lastSeen)
  // An undefined `isSelected` gives a plain row, while false gives an unchecked checkbox. The `||`
  // chains skip empty results: with an `about` of "" and a recent visit, the line shows "Online".
  // `avatarProps` are spread last, so they can replace the size, the picture and even the tick.
  const row = (
    <TouchableHighlight
      delayLongPress={200}
      onLongPress={onLongPress && (() => onLongPress(id))}
      onPress={() => onPressItem?.({ id })}
      style={[styles.containerStyle, isSelected && styles.selected]}
      testID={visibleAs ?? undefined}
      {...(isSelected !== undefined && { role: "checkbox", "aria-checked": isSelected })}
    >
      <Avatar
        rounded
        isVerified={isVerified}
        size={36}
        source={{ uri: avatar ?? "" }}
        title={visibleAs ?? ""}
        icon={isSelected ? TICK : undefined}
        {...avatarProps}
      />
      <View style={styles.contentStyle}>
        <View style={styles.line}>
          <Text numberOfLines={Math.round(SCALE)} style={styles.titleStyle}>
            {visibleAs}
          </Text>
          {renderDescription?.() ||
            (description ? <Text style={styles.description}>{description}</Text> : null)}
        </View>
        {roleInformation}
        {renderSecondaryInformation?.() ||
          (about || lastSeen ? (
            <Text numberOfLines={1} style={styles.secondary}>
              {about || lastSeen}
            </Text>
          ) : null)}
      </View>
    </TouchableHighlight>
  )
  // This return must stay below the hooks, since `onPressAction` may appear or vanish between
  // renders.
  if (!onPressAction) return row
  // The handler adds the user's id, because an action knows only its own key.
  return (
    <SwipeableRow
      hitSlop={{ width: 100, right: 0 }}
      rightActions={withPressHandler(userActions(props), (action) => onPressAction({ id, action }))}
    >
      {row}
    </SwipeableRow>
  )
})

export type UserRowProps = {
  id: string
  /**
   * Also the source of the avatar's initial and the row's `testID`.
   */
  visibleAs?: string | null
  avatar?: string | null
  /** Without it, there is no badge at all. */
  isVerified?: boolean | null
  muted?: boolean
  /**
   * Reduces the swipe actions to the profile, since the others make no sense for oneself.
   */
  isViewer?: boolean
  /** For lists in which users are chosen. A selected row shows a tick instead of the picture. */
  isSelected?: boolean
  lastSeen?: Date | string | null
  /** Shown instead of `lastSeen`. */
  about?: string | null
  /** Shown at the end of the name's line. */
  description?: string | null
  /** Shown below the name. */
  roleInformation?: ReactNode
  /** Replaces `description`, unless it returns nothing. */
  renderDescription?: () => ReactNode
  /** Replaces `about`, unless it returns nothing. */
  renderSecondaryInformation?: () => ReactNode
  avatarProps?: AvatarProps
  containerStyle?: StyleOverride
  contentStyle?: StyleOverride
  titleStyle?: StyleOverride
  onPressItem?: (event: { id: string }) => void
  /** Without it, the row has no swipe actions. */
  onPressAction?: (event: SwipeActionEvent) => void
  /**
   * Called with the bare id, unlike `onPressItem`, which gets an object. It fires after 200 ms.
   */
  onLongPress?: (id: string) => void
}

/**
 * Created once and shared by all selected rows. The radius of 18 is half of the avatar's size of
 * 36, which makes the background a circle.
 */
const TICK = (
  <Icon
    name="check-bold"
    size={16}
    color="#fff"
    containerStyle={{ borderRadius: 18 * SCALE, backgroundColor: "$primaryColor" }}
  />
)

/**
 * `flexShrink` lets a long name give way to the description at the end of the line.
 */
const blocks = {
  containerStyle: {
    flexDirection: "row",
    alignItems: "center",
    gap: 12,
    minHeight: 56,
    paddingVertical: 8,
    paddingHorizontal: 16,
    backgroundColor: "#fff",
  },
  selected: { backgroundColor: "$lightColor" },
  contentStyle: { flex: 1, gap: 2 },
  line: { flexDirection: "row", alignItems: "center", justifyContent: "space-between", gap: 8 },
  titleStyle: { flexShrink: 1, color: "$darkColor", fontSize: "$smallUpFontSize" },
  description: { color: "$neutralColor", fontSize: "$smallFontSize" },
  secondary: { color: "$neutralColor", fontSize: "$smallFontSize" },
} satisfies StyleBlocks
