import { View, type ViewProps } from "react-native"
import { RenderedSeparator, Text } from "../components"
import { type StyleBlocks, useStyles } from "../theme"

/** A group of rows. For `ChoiceRow`s it needs the role "radiogroup" and a label. */
export const SettingsSection = ({
  title,
  isSeparated = false,
  children,
  ...rest
}: SettingsSectionProps) => {
  const [styles] = useStyles([blocks])
  return (
    <View role="group" accessibilityLabel={title} {...rest}>
      {isSeparated && <RenderedSeparator containerStyle={blocks.separator} />}
      {title && (
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
      )}
      {children}
    </View>
  )
}

export type SettingsSectionProps = Pick<
  ViewProps,
  "role" | "accessibilityLabel" | "testID" | "children"
> & {
  title?: string
  /** Shows a line above the section. */
  isSeparated?: boolean
}

const blocks = {
  separator: { marginVertical: 8 },
  title: {
    paddingTop: 12,
    paddingHorizontal: 16,
    color: "$neutralColor",
    fontSize: "$smallFontSize",
  },
} satisfies StyleBlocks
