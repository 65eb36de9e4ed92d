/*
 * Lays out an optional icon and a title in a touchable row. The order of the props decides what a
 * caller controls: `isGuarded` comes before `rest` and can be overridden, while `disabled`, the
 * role and the style come after it and are fixed here.
 */
import { SCALE } from "@/foundation"
import { Icon, type IconProps, isTrashCan } from "../../icons"
import { type StyleBlocks, type StyleOverride, useStyles } from "../../theme"
import { Text } from "../Text"
import { TouchableHighlight, type TouchableHighlightProps } from "../Touchable"

/** A row of a menu. A disabled one looks the same but is only text. */
export const MenuPopupItem = ({
  title,
  leftIcon,
  disabled = false,
  containerStyle,
  titleStyle,
  ...rest
}: MenuPopupItemProps) => {
  const [styles] = useStyles([blocks, { containerStyle, titleStyle }])
  return (
    <TouchableHighlight
      underlayColor="rgba(0, 0, 0, .3)"
      isGuarded={isTrashCan(leftIcon?.name)}
      {...rest}
      disabled={disabled}
      role={disabled ? "none" : "button"}
      style={styles.containerStyle}
    >
      {leftIcon && (
        <Icon size={20} color="$primaryColor" containerStyle={blocks.icon} {...leftIcon} />
      )}
      <Text style={styles.titleStyle}>{title}</Text>
    </TouchableHighlight>
  )
}

export type MenuPopupItemProps = Omit<TouchableHighlightProps, "children" | "style"> & {
  title: string
  /**
   * Spread after the defaults, so an item can change the size, the colour or the container of its
   * icon.
   */
  leftIcon?: IconProps
  containerStyle?: StyleOverride
  titleStyle?: StyleOverride
}

/**
 * With `SCALE` at 1, a title beside an icon starts at 12 + 20 + 10 = 42, and one without an icon
 * at 12.
 */
const blocks = {
  containerStyle: {
    flexDirection: "row",
    alignItems: "center",
    gap: 10,
    minHeight: 44 * SCALE,
    paddingVertical: 8,
    paddingLeft: 12,
    paddingRight: 8,
  },
  // A fixed width keeps the titles aligned: larger icons are centred over it.
  icon: { alignItems: "center", width: 20 * SCALE },
  titleStyle: {
    flex: 1,
    color: "$darkColor",
    fontSize: "$middleFontSize",
    lineHeight: 20,
    hyphens: "auto",
    wordBreak: "break-word",
  },
} satisfies StyleBlocks
