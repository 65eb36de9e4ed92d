/*
 * Places an icon in a coloured circle beside a text. The circle keeps its size and look, while the
 * caller can restyle the text and choose the name, size and colour of the icon.
 */
import { View } from "react-native"
import { SCALE } from "@/foundation"
import { Icon, type IconProps } from "../icons"
import { lato, type StyleBlocks, type StyleOverride, useStyles } from "../theme"
import { Text } from "./Text"

/** A reason or a feature with an icon, in a short list. */
export const RowWithIcon = ({
  text,
  iconName,
  iconSize,
  iconColor = "$primaryColor",
  textStyle,
}: RowWithIconProps) => {
  const [styles] = useStyles([blocks, { textStyle }])
  return (
    <View style={styles.rowWithIcon}>
      <View style={styles.iconContainer}>
        <Icon name={iconName} size={iconSize} color={iconColor} />
      </View>
      <Text style={styles.textStyle}>{text}</Text>
    </View>
  )
}

export type RowWithIconProps = {
  text: string
  iconName: IconProps["name"]
  iconSize?: number
  iconColor?: string
  textStyle?: StyleOverride
}

/**
 * Width, height and radius share the factor `SCALE`, so 60 by 60 with a radius of 30 stays a
 * circle at every text size. The circle can't shrink, so in a narrow row the text gives way.
 */
const blocks = {
  rowWithIcon: { flexDirection: "row", alignItems: "center", gap: 12 },
  iconContainer: {
    width: 60 * SCALE,
    height: 60 * SCALE,
    flexShrink: 0,
    alignItems: "center",
    justifyContent: "center",
    borderRadius: 30 * SCALE,
    backgroundColor: "$headerColor",
    overflow: "hidden",
  },
  textStyle: {
    ...lato.regular,
    width: 209 * SCALE,
    flexShrink: 1,
    color: "$secondaryColor",
    fontSize: "$middleFontSize",
  },
} satisfies StyleBlocks
