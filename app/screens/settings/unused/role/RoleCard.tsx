/*
 * Draws one choice of a radio group as a card with an icon in a disc, a title and, when chosen, a
 * check mark. It keeps no state: a press only calls `onPress`, and the card changes once its
 * parent passes a new `isChosen`.
 */
import { View } from "react-native"
import { SCALE } from "@/foundation"
import { Icon, type IconProps, type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"

export const RoleCard = ({ icon, title, isChosen, onPress }: RoleCardProps) => {
  const [styles] = useStyles([blocks])
  return (
    <TouchableOpacity
      role="radio"
      aria-checked={isChosen}
      onPress={onPress}
      style={[styles.card, isChosen && styles.chosen]}
    >
      <View style={styles.disc}>
        <Icon name={icon} size={60} color="$primaryColor" />
      </View>
      <Text style={styles.title}>{title}</Text>
      {isChosen && <Icon name="check-circle-filled" size={20} color="$primaryColor" />}
    </TouchableOpacity>
  )
}

type RoleCardProps = {
  icon: IconProps["name"]
  title: string
  isChosen: boolean
  onPress: () => void
}

/**
 * Grows with the scale. Half of it is the disc's corner radius, which makes a circle: 76 wide with
 * a radius of 38 at a scale of 1.
 */
const DIAMETER = 76 * SCALE

/**
 * The card has a transparent border from the start, so being chosen only colours it and doesn't
 * shift the content.
 */
const blocks = {
  card: {
    // A long word in large letters goes below the icon.
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    gap: 12,
    padding: 12,
    borderWidth: 2,
    borderRadius: 8,
    borderColor: "transparent",
    backgroundColor: "$neutralLightestColor",
  },
  chosen: { borderColor: "$primaryColor" },
  disc: {
    alignItems: "center",
    justifyContent: "center",
    width: DIAMETER,
    height: DIAMETER,
    borderRadius: DIAMETER / 2,
    backgroundColor: "#fff",
  },
  title: { flex: 1, minWidth: "auto", color: "$darkColor", fontSize: "$middleFontSize" },
} satisfies StyleBlocks
