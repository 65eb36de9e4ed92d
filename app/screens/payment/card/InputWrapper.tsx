/*
 * Tightens the space around a labelled input in low windows, and shares the test for this, so that
 * the whole form shrinks at the same height.
 */
import { useWindowDimensions } from "react-native"
import { SCALE } from "@/foundation"
import { InputWithLabel, type InputWithLabelProps, type StyleBlocks } from "@/ui"

/** A field that takes less space on small phones and above the keyboard. */
export const InputWrapper = (props: InputWithLabelProps) => {
  const isSmall = useIsSmallHeight()
  // The styles come after the spread props, so a caller's containerStyle is merged in last instead
  // of replacing the margins.
  return (
    <InputWithLabel
      {...props}
      containerStyle={[blocks.field, isSmall && blocks.smallField, props.containerStyle]}
      errorContainerStyle={isSmall && blocks.smallError}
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
