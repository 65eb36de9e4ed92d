import { View } from "react-native"
import { Icon, type IconProps } from "../icons"
import { type StyleBlocks, useStyles } from "../theme"
import { FadeInView } from "./FadeInView"
import { Text } from "./Text"

/** Shown instead of an empty list. */
export const EmptyData = ({ iconName, description }: EmptyDataProps) => {
  const [styles] = useStyles([blocks])
  return (
    <FadeInView style={styles.container}>
      <View style={styles.circle}>
        <Icon name={iconName} size={96} noScale color="#fff" />
      </View>
      <Text style={styles.description}>{description}</Text>
    </FadeInView>
  )
}

export type EmptyDataProps = { iconName: IconProps["name"]; description: string }

const blocks = {
  container: { flex: 1, alignItems: "center", marginTop: "25%", paddingHorizontal: 16 },
  circle: {
    alignItems: "center",
    justifyContent: "center",
    width: 180,
    height: 180,
    borderRadius: 90,
    backgroundColor: "rgb(226, 220, 230)",
  },
  description: {
    marginTop: 20,
    color: "$neutralColor",
    fontSize: "$middleFontSize",
    textAlign: "center",
  },
} satisfies StyleBlocks
