/*
 * Lays an icon over a platform picker and turns it while the picker is open. Focus and blur of the
 * picker drive both the `isOpen` state and the callbacks of the caller. The value itself is not
 * kept here: it passes through to the picker with the remaining props.
 */
import { type ReactNode, type Ref, useState } from "react"
import { View } from "react-native"
import { SCALE } from "@/foundation"
import { isIOS } from "@/platform/device"
import { Picker, type PickerProps } from "@/platform/inputs"
import { Icon as NamedIcon } from "../../icons"
import { type StyleBlocks, type StyleOverride, useStyles } from "../../theme"

/** A select that opens the native picker of the device. */
export const Select = <Value,>({
  Icon,
  disabled = false,
  onOpen,
  onClose,
  pickerProps,
  containerStyle,
  inputStyle,
  iconContainerStyle,
  ...rest
}: SelectProps<Value>) => {
  const [styles] = useStyles([blocks, { containerStyle, inputStyle, iconContainerStyle }])
  // Follows the focus on iOS and stays false elsewhere. It affects the arrow alone.
  const [isOpen, setOpen] = useState(false)
  // `pickerProps` come after the handlers, so an `onFocus` or `onBlur` in them replaces the one
  // here, and the arrow or the callbacks stop working. `style` comes last, so a style in
  // `pickerProps` is ignored. The disabled style follows `inputStyle`, so its grey wins over a
  // custom text colour.
  return (
    <View style={styles.containerStyle}>
      <Picker
        {...rest}
        disabled={disabled}
        onFocus={() => {
          // Other devices keep the focus after closing the picker, so the arrow would stay turned.
          setOpen(isIOS)
          // Called on every platform, even where the arrow doesn't turn.
          onOpen?.()
        }}
        onBlur={() => {
          setOpen(false)
          onClose?.()
        }}
        {...pickerProps}
        style={[styles.inputStyle, disabled && styles.disabled]}
      />
      <View style={[styles.iconContainerStyle, isOpen && styles.turned]}>
        {Icon ?? (
          <NamedIcon
            name="arrow-down-bold"
            size={14}
            color={disabled ? "$neutralColor" : "$darkColor"}
          />
        )}
      </View>
    </View>
  )
}

export type SelectProps<Value> = Pick<
  PickerProps<Value>,
  "items" | "value" | "onChange" | "placeholder" | "disabled" | "testID"
> & {
  /** What the user chooses, for screen readers. */
  accessibilityLabel: string
  /** Replaces the arrow. */
  Icon?: ReactNode
  onOpen?: () => void
  /**
   * Called when the picker loses the focus. Where the focus outlasts the picker, that is later
   * than the closing.
   */
  onClose?: () => void
  /** More props for the picker. */
  pickerProps?: Partial<PickerProps<Value>>
  containerStyle?: StyleOverride
  inputStyle?: StyleOverride
  iconContainerStyle?: StyleOverride
  /**
   * Reaches the picker through the remaining props, not the surrounding container.
   */
  ref?: Ref<View>
}

/**
 * At a scale of 1, the input is at least 40 high, and its right padding is 20: 14 for the arrow
 * and 6 between it and the text. The padding keeps long labels from running under the icon, which
 * takes no space in the layout.
 */
const blocks = {
  containerStyle: { flexDirection: "row", alignItems: "center" },
  inputStyle: {
    flexGrow: 1,
    flexShrink: 1,
    minWidth: 0,
    minHeight: 20 + 20 * SCALE,
    margin: 0,
    paddingVertical: 0,
    paddingRight: 14 * SCALE + 6,
    paddingLeft: 0,
    borderWidth: 0,
    borderRadius: 0,
    backgroundColor: "transparent",
    color: "$darkColor",
    fontFamily: "System",
    fontSize: "$middleFontSize",
    textOverflow: "ellipsis",
    appearance: "none",
    cursor: "pointer",
  },
  disabled: { opacity: 1, color: "$neutralColor" },
  // The icon lies over the picker, so presses must pass through it.
  iconContainerStyle: {
    position: "absolute",
    right: 0,
    pointerEvents: "none",
    transitionProperty: "transform",
    transitionDuration: "150ms",
  },
  turned: { transform: [{ rotate: "180deg" }] },
} satisfies StyleBlocks
