/*
 * Draws one option as a radio button with a text and an optional description beside it. It keeps
 * no state: a press calls `onPress`, and the mark moves only when the parent passes a new
 * `isChosen`.
 */
import { Radio, Text } from "../components"
import { type StyleBlocks, useStyles } from "../theme"

/** A radio button in a `SettingsSection` with the role "radiogroup". */
export const ChoiceRow = ({ text, description, isChosen, onPress, testID }: ChoiceRowProps) => {
  const [styles] = useStyles([blocks])
  return (
    <Radio
      testID={testID}
      size={22}
      isChecked={isChosen}
      onChange={onPress}
      containerStyle={blocks.row}
    >
      <Text style={styles.text}>{text}</Text>
      {description && <Text style={styles.description}>{description}</Text>}
    </Radio>
  )
}

export type ChoiceRowProps = {
  text: string
  description?: string
  isChosen: boolean
  /**
   * The parent must also clear `isChosen` on the option chosen before, because the rows don't know
   * each other.
   */
  onPress: () => void
  testID?: string
}

const blocks = {
  row: { gap: 12, minHeight: 48, marginVertical: 0, paddingVertical: 8, paddingHorizontal: 16 },
  text: { color: "$darkColor", fontSize: "$middleFontSize" },
  description: { color: "$neutralColor", fontSize: "$smallUpFontSize" },
} satisfies StyleBlocks
