/*
 * Draws one category of earnings: a row with the title and amount, and below it a way into the
 * tutorial. The total decides which: 0 or an unknown total gives the large button with the
 * invitation, any other amount gives the description with a small link. Both call the same
 * `showTutorial`, and the parent decides what opens.
 */
import { View } from "react-native"
import { SCALE } from "@/foundation"
import { Icon, LinearGradient, type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"
import type { Category } from "./describeCategories"
import { EarnedRow } from "./EarnedRow"
import { TextWithLink } from "./TextWithLink"
import { texts } from "./texts"

/** One way to earn money. Unless it has earned something, a large button offers the tutorial. */
export const CategorySection = ({ category, showTutorial }: CategorySectionProps) => {
  // `themeValue` looks up `$primaryColor` for the gradient, whose colours are passed as a prop and
  // not through the style blocks.
  const [styles, themeValue] = useStyles([blocks])
  const { title, total, page, description, invitation, icon } = category
  return (
    <View>
      <EarnedRow title={title} total={total} page={page} />
      {!total ? (
        <TouchableOpacity onPress={showTutorial} style={styles.button}>
          <LinearGradient
            colors={["rgb(253, 61, 128)", String(themeValue("$primaryColor"))]}
            style={styles.badge}
          >
            <Icon name={icon} size={24} color="#fff" />
          </LinearGradient>
          <Text style={styles.invitation}>{invitation}</Text>
        </TouchableOpacity>
      ) : (
        <TextWithLink text={description} link={texts.showTutorial()} onPress={showTutorial} />
      )}
    </View>
  )
}

type CategorySectionProps = { category: Category; showTutorial: () => void }

/**
 * The radius of the badge is half of its side, which makes it a circle. All three sizes grow with
 * `SCALE`: at 1.5 the side is 66 and the radius 33.
 */
const blocks = {
  button: {
    flexDirection: "row",
    alignItems: "center",
    gap: 12,
    padding: 10,
    borderRadius: 12,
    backgroundColor: "$neutralLightestColor",
  },
  badge: {
    alignItems: "center",
    justifyContent: "center",
    width: 44 * SCALE,
    height: 44 * SCALE,
    borderRadius: 22 * SCALE,
  },
  invitation: { flex: 1, color: "$darkColor", fontSize: "$middleFontSize", hyphens: "auto" },
} satisfies StyleBlocks
