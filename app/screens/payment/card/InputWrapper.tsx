import { useWindowDimensions } from "react-native"
import { SCALE } from "@/foundation"
import { InputWithLabel, type InputWithLabelProps, type StyleBlocks, useStyles } from "@/ui"

/** A field that takes less space on small phones and above the keyboard. */
export const InputWrapper = (props: InputWithLabelProps) => {
  const [styles] = useStyles([blocks])
  const isSmall = useIsSmallHeight()
  return (
    <InputWithLabel
      {...props}
      containerStyle={[styles.field, isSmall && styles.smallField, props.containerStyle]}
      errorContainerStyle={isSmall && styles.smallError}
    />
  )
}

export const useIsSmallHeight = (): boolean =>
  Math.round(useWindowDimensions().height) < 700 * SCALE

const blocks = {
  field: { marginTop: 8 },
  smallField: { marginTop: 4 },
  smallError: { marginBottom: 0 },
} satisfies StyleBlocks
