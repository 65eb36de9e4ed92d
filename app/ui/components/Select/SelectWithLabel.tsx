import { View } from "react-native"
import { type StyleBlocks, type StyleOverride, useStyles } from "../../theme"
import { Text } from "../Text"
import { Select, type SelectProps } from "./Select"

/** A select with a title above it, half as wide as its row. */
export const SelectWithLabel = <Value,>({
  title,
  selectContainer,
  ...rest
}: SelectWithLabelProps<Value>) => {
  const [styles] = useStyles([blocks, { selectContainer }])
  return (
    <View style={styles.selectContainer}>
      <Text aria-hidden style={styles.title}>
        {title}
      </Text>
      <Select
        accessibilityLabel={title}
        {...rest}
        containerStyle={blocks.line}
        inputStyle={blocks.text}
      />
    </View>
  )
}

export type SelectWithLabelProps<Value> = Pick<
  SelectProps<Value>,
  "value" | "items" | "disabled" | "onChange" | "testID"
> & { title: string; selectContainer?: StyleOverride }

const blocks = {
  // Aligns the underlines of two selects side by side if only one title wraps.
  selectContainer: { width: "50%", justifyContent: "flex-end" },
  title: { color: "$neutralColor", fontSize: "$tinyFontSize", lineHeight: 16 },
  line: { borderBottomWidth: 1, borderBottomColor: "$neutralLighterColor" },
  text: { fontSize: "$middleDownFontSize" },
} satisfies StyleBlocks
