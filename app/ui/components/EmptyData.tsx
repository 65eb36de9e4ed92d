/*
 * Centres a picture in a circle, a text and optional children, and fades them in together. The
 * measures that depend on `SCALE` are computed once, when the module loads.
 */
import type { PropsWithChildren } from "react"
import { View } from "react-native"
import { SCALE } from "@/foundation"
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
        <Icon name={iconName} size={(96 / 180) * DIAMETER} noScale color="#fff" />
      </View>
      <Text style={styles.description}>{description}</Text>
      {children}
    </FadeInView>
  )
}

export type EmptyDataProps = PropsWithChildren<{
  iconName: IconProps["name"]
  description: string
  /**
   * Screen readers announce a "status" when they are idle, whereas an "alert" interrupts them.
   */
  role?: "status" | "alert"
}>

// Large texts need the space more than the picture does.
const DIAMETER = Math.min(180, 240 / SCALE)

/**
 * With a `SCALE` of 2, the circle shrinks from 180 to 120, the icon in it from 96 to 64, and the
 * top margin from 25% to 12.5%. A `SCALE` below 1 enlarges none of them. The percentage refers to
 * the width of the parent, not to its height.
 */
const blocks = {
  container: {
    flex: 1,
    alignItems: "center",
    marginTop: `${Math.min(25, 25 / SCALE)}%`,
    paddingHorizontal: 16,
  },
  circle: {
    alignItems: "center",
    justifyContent: "center",
    width: DIAMETER,
    height: DIAMETER,
    borderRadius: DIAMETER / 2,
    backgroundColor: "rgb(226, 220, 230)",
  },
  description: {
    marginTop: 20,
    color: "$neutralColor",
    fontSize: "$middleFontSize",
    textAlign: "center",
  },
} satisfies StyleBlocks
