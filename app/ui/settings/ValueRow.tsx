import { Text } from "../components"
import { type StyleBlocks, useStyles } from "../theme"
import { SettingsRow, type SettingsRowProps } from "./SettingsRow"

/** Shows a value. With `onPress`, the row opens the place where the user can change it. */
export const ValueRow = ({ value, ...rest }: ValueRowProps) => {
  const [styles] = useStyles([blocks])
  return (
    <SettingsRow
      {...rest}
      actionElement={
        <Text style={[styles.value, Boolean(rest.onPress) && styles.pressable]}>{value}</Text>
      }
    />
  )
}

export type ValueRowProps = Pick<
  SettingsRowProps,
  "text" | "description" | "disabled" | "testID" | "onPress"
> & { value: string | number }

const blocks = {
  value: { color: "$neutralColor", fontSize: "$middleDownFontSize" },
  pressable: { color: "$primaryColor" },
} satisfies StyleBlocks
