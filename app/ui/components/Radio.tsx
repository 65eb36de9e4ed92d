import type { PropsWithChildren } from "react"
import { type GestureResponderEvent, View } from "react-native"
import { SCALE } from "@/foundation"
import { filled, type StyleBlocks, type StyleOverride, useStyles } from "../theme"
import { TouchableOpacity, type TouchableOpacityProps } from "./Touchable"

/** A radio button. Pressing its children selects it too. */
export const Radio = ({
  isChecked = false,
  defaultChecked = false,
  isDisabled = false,
  size = 20,
  onChange,
  children,
  containerStyle,
  radioContainerStyle,
  disabledStyle,
  ...rest
}: RadioProps) => {
  const side = size * SCALE
  const [styles, themeValue] = useStyles([
    blocks,
    { containerStyle, radioContainerStyle, disabledStyle },
  ])
  const color = themeValue(isChecked && !defaultChecked ? "$primaryColor" : "$neutralColor")
  const circle = (diameter: number) => ({
    width: diameter,
    height: diameter,
    borderRadius: diameter / 2,
  })
  return (
    <TouchableOpacity
      {...rest}
      role="radio"
      // Only one button of a group may be checked. The children say why this one is locked.
      aria-checked={isChecked}
      disabled={isDisabled || defaultChecked}
      onPress={onChange}
      style={[styles.containerStyle, isDisabled && styles.disabledStyle]}
    >
      <View style={[styles.radioContainerStyle, { height: side * 1.5 }]}>
        <View
          style={[
            styles.ring,
            circle(side),
            { borderColor: color },
            defaultChecked && styles.lockedRing,
          ]}
        />
        {(isChecked || defaultChecked) && (
          <View {...filled} style={[styles.dot, circle(side / 2), { backgroundColor: color }]} />
        )}
      </View>
      {children && <View style={styles.children}>{children}</View>}
    </TouchableOpacity>
  )
}

export type RadioProps = PropsWithChildren<
  Pick<TouchableOpacityProps, "testID" | "accessibilityLabel"> & {
    isChecked?: boolean
    /** Selected and locked. */
    defaultChecked?: boolean
    isDisabled?: boolean
    /** The diameter, before scaling with the user's text size. */
    size?: number
    onChange?: (event: GestureResponderEvent) => void
    containerStyle?: StyleOverride
    radioContainerStyle?: StyleOverride
    disabledStyle?: StyleOverride
  }
>

const blocks = {
  // Padding with a negative margin enlarges the touch area without changing the layout.
  containerStyle: {
    flexDirection: "row",
    alignItems: "center",
    gap: 6,
    paddingVertical: 5,
    marginVertical: -5,
  },
  disabledStyle: { opacity: 0.5 },
  radioContainerStyle: { alignItems: "center", justifyContent: "center", flexShrink: 0 },
  ring: { borderWidth: 2 },
  lockedRing: { opacity: 0.5 },
  dot: { position: "absolute" },
  children: { flexGrow: 1, flexShrink: 1 },
} satisfies StyleBlocks
