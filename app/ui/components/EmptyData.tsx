import type { PropsWithChildren } from "react"
import { View } from "react-native"
import { Icon, type IconProps } from "../icons"
import { type StyleBlocks, useStyles } from "../theme"
import { FadeInView } from "./FadeInView"
import { Text } from "./Text"

/** Takes the place of a page or a list without content, and says why. Buttons can follow. */
export const EmptyData = ({ iconName, description, role = "status", children }: EmptyDataProps) => {
  const [styles] = useStyles([blocks])
  return (
    <FadeInView role={role} style={styles.container}>
      <View style={styles.circle}>
        <Icon name={iconName} size={96} noScale color="#fff" />
      </View>
      <Text style={styles.description}>{description}</Text>
      {children}
    </FadeInView>
  )
}

export type EmptyDataProps = PropsWithChildren<{
  iconName: IconProps["name"]
  description: string
  role?: "status" | "alert"
}>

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
