import { InputWithLabel, type InputWithLabelProps, Text } from "@/ui"
import { cleanAmount } from "./cleanAmount"

/** A field for an amount or a percentage, with its sign before the number. */
export const PriceField = ({ sign, value, onChange, ...rest }: PriceFieldProps) => (
  <InputWithLabel
    maxLength={16}
    {...rest}
    value={value}
    onChangeText={(typed) => onChange(cleanAmount(typed))}
    // The second keyboard has no decimal separator.
    inputMode={value.includes(".") ? "numeric" : "decimal"}
    leftIcon={<Text>{sign}</Text>}
  />
)

type PriceFieldProps = Omit<InputWithLabelProps, "value" | "onChange" | "onChangeText"> & {
  sign: string
  value: string
  onChange: (amount: string) => void
}
