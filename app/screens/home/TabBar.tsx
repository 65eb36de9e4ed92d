/*
 * Renders one button per tab and reports presses, with the selection and the marks passed in by
 * the parent. The selected tab has a filled icon in a darker color, and a marked tab has a dot.
 */
import { View } from "react-native"
import { SCALE } from "@/foundation"
import { filled, Icon, type StyleBlocks, TouchableOpacity, useStyles } from "@/ui"
import type { Tab, TabKey } from "./tabs"
import { texts } from "./texts"

export const TabBar = ({ tabs, selected, marked, onPress }: TabBarProps) => {
  const [styles] = useStyles([blocks])
  return (
    <View role="tablist" style={styles.bar}>
      {tabs.map(({ key, icon, title }) => {
        const isSelected = key === selected
        // The dot alone would tell a screen reader nothing, so the label of a marked tab also gets
        // the word for new content.
        const isMarked = marked.includes(key)
        return (
          <TouchableOpacity
            key={key}
            role="tab"
            aria-selected={isSelected}
            accessibilityLabel={isMarked ? `${title()}, ${texts.new()}` : title()}
            testID={`${key}_tab`}
            onPress={() => onPress(key)}
            style={styles.tab}
          >
            <View>
              <Icon
                name={isSelected ? `${icon}-filled` : icon}
                size={28}
                color={isSelected ? "$darkColor" : "$neutralColor"}
              />
              {isMarked && <View {...filled} testID={`${key}_dot`} style={styles.dot} />}
            </View>
          </TouchableOpacity>
        )
      })}
    </View>
  )
}

export type TabBarProps = {
  tabs: readonly Tab[]
  selected: TabKey
  /** The tabs with a dot for new content. */
  marked: readonly TabKey[]
  onPress: (key: TabKey) => void
}

/**
 * The dot is placed relative to the view around the icon. Inside the button itself, which fills
 * its share of the bar, it would sit at the far corner.
 */
const blocks = {
  bar: {
    flexDirection: "row",
    borderTopWidth: 0.5,
    borderTopColor: "$neutralLighterColor",
    backgroundColor: "#fff",
  },
  tab: { flex: 1, alignItems: "center", justifyContent: "center", minHeight: 52 * SCALE },
  dot: {
    position: "absolute",
    top: 0,
    right: 0,
    width: 8,
    height: 8,
    borderRadius: 4,
    backgroundColor: "$primaryColor",
  },
} satisfies StyleBlocks
