/*
 * Renders a box with an optional label, both inside one touchable, which is why the label toggles
 * too. The component keeps no state: a press reports the opposite of `isChecked`, and the box
 * changes when the parent passes the new value back. The dimensions of the box are calculated from
 * `size`, and the rest comes from the defaults and the caller's overrides.
 */
import type { PropsWithChildren } from "react"
import { View } from "react-native"
import { SCALE } from "@/foundation"
import { Icon } from "../icons"
import { type StyleBlocks, type StyleOverride, useStyles } from "../theme"
import { TouchableOpacity, type TouchableOpacityProps } from "./Touchable"

/** A checkbox. Pressing its children toggles it too. */
export const Checkbox = ({
  isChecked = false,
  disabled = false,
  size = 20,
  onChange,
  children,
  containerStyle,
  checkboxContainerStyle,
  checkboxStyle,
  checkboxCheckedStyle,
  checkboxDisabledStyle,
  ...rest
}: CheckboxProps) => {
  // Already contains SCALE, so the icon is told not to scale again. With a size of 20 and a SCALE
  // of 1.5, the box is 30 wide, its container 45 high and the icon 15.
  const side = size * SCALE
  // The overrides use the same names as the defaults in `blocks`, so each style is looked up only
  // once below.
  const [styles] = useStyles([
    blocks,
    {
      containerStyle,
      checkboxContainerStyle,
      checkboxStyle,
      checkboxCheckedStyle,
      checkboxDisabledStyle,
    },
  ])
  return (
    <TouchableOpacity
      {...rest}
      aria-pressed={isChecked}
      disabled={disabled}
      onPress={() => onChange?.(!isChecked)}
      style={[styles.containerStyle, disabled && styles.checkboxDisabledStyle]}
    >
      <View style={[styles.checkboxContainerStyle, { height: side * 1.5 }]}>
        <View
          style={[
            styles.checkboxStyle,
            { width: side, height: side },
            isChecked && styles.checkboxCheckedStyle,
          ]}
        >
          {isChecked && <Icon name="check-bold" size={side / 2} noScale color="#fff" />}
        </View>
      </View>
      {children && <View style={styles.children}>{children}</View>}
    </TouchableOpacity>
  )
}

export type CheckboxProps = PropsWithChildren<
  Pick<TouchableOpacityProps, "testID" | "accessibilityLabel"> & {
    /**
     * If the parent ignores `onChange`, the box stays as it is.
     */
    isChecked?: boolean
    disabled?: boolean
    /**
     * The side of the box before scaling with the text size.
     */
    size?: number
    /** Called with the new value. */
    onChange?: (isChecked: boolean) => void
    containerStyle?: StyleOverride
    checkboxContainerStyle?: StyleOverride
    checkboxStyle?: StyleOverride
    checkboxCheckedStyle?: StyleOverride
    checkboxDisabledStyle?: StyleOverride
  }
>

/**
 * React Native counts borders as part of the width and height, so the thicker border of a checked
 * box doesn't enlarge it. At a side of 20 it leaves 12 inside, enough for the icon of 10.
 */
const blocks = {
  // Padding with a negative margin enlarges the touch area without changing the layout.
  containerStyle: {
    flexDirection: "row",
    alignItems: "center",
    gap: 6,
    paddingVertical: 5,
    marginVertical: -5,
  },
  checkboxContainerStyle: { alignItems: "center", justifyContent: "center", flexShrink: 0 },
  checkboxStyle: {
    alignItems: "center",
    justifyContent: "center",
    borderWidth: 2,
    borderRadius: 2,
    borderColor: "$neutralColor",
  },
  checkboxCheckedStyle: {
    borderWidth: 4,
    borderColor: "$primaryColor",
    backgroundColor: "$primaryColor",
  },
  checkboxDisabledStyle: { opacity: 0.6 },
  children: { flexGrow: 1, flexShrink: 1 },
} satisfies StyleBlocks
