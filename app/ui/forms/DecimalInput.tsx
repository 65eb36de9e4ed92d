import { InputWithLabel, type InputWithLabelProps, Text } from "../components"
import { type StyleBlocks, useStyles } from "../theme"

/**
 * A field for a number with at most two decimals, after a comma or a point. Anything else can't be
 * typed or pasted, so that for instance "1.234,50" isn't mistaken for 1.23.
 */
export const DecimalInput = ({
  value = "",
  onChangeText,
  unit,
  digits = 16,
  decimals = 2,
  ...rest
}: DecimalInputProps) => {
  const [styles] = useStyles([blocks])
  const pattern = new RegExp(`^\\d{0,${digits}}${decimals ? `(\\.\\d{0,${decimals}})?` : ""}$`)
  return (
    <InputWithLabel
      placeholder="0"
      isShowDefaultTitle
      {...rest}
      value={value}
      onChangeText={(typed) => {
        const text = typed.trim().replace(",", ".")
        if (pattern.test(text)) onChangeText(text)
      }}
      inputMode={decimals && !value.includes(".") ? "decimal" : "numeric"}
      leftIcon={unit && <Text style={[styles.unit, rest.disabled && styles.disabled]}>{unit}</Text>}
    />
  )
}

export type DecimalInputProps = Omit<
  InputWithLabelProps,
  "inputMode" | "leftIcon" | "maxLength"
> & {
  /** With a point, for example "12.5". */
  value?: string
  onChangeText: (text: string) => void
  /** Shown before the number. */
  unit?: string
  /** The maximum number of digits before the point. */
  digits?: number
  /** The maximum number of digits after the point. */
  decimals?: number
}

const blocks = {
  unit: { color: "$darkColor", fontSize: "$middleDownFontSize" },
  disabled: { color: "$neutralColor" },
} satisfies StyleBlocks
