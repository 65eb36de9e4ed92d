/*
 * Draws one tab and reports its `type` when pressed, unless it is already active. It holds no
 * state: the parent decides which tab is active.
 */
import type { ReactNode } from "react"
import { SCALE } from "@/foundation"
import { type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"

/** A tab that switches between photos and files. */
export const Tab = <Type,>({ title, type, isActive, onPress }: TabProps<Type>) => {
  const [styles] = useStyles([blocks])
  return (
    <TouchableOpacity
      role="tab"
      aria-selected={isActive}
      onPress={() => !isActive && onPress({ type })}
      style={[styles.tab, isActive && styles.activeTab]}
    >
      <Text numberOfLines={1} style={[styles.title, isActive && styles.activeTitle]}>
        {title}
      </Text>
    </TouchableOpacity>
  )
}

type TabProps<Type> = {
  title: ReactNode
  type: Type
  isActive: boolean
  /** Not called if the tab is already active. */
  onPress: (tab: { type: Type }) => void
}

/**
 * The inactive tab has a transparent border of the same width, so the title doesn't move when the
 * tab becomes active. Only part of the height follows `SCALE`: at 1 it is 24 + 20 = 44.
 */
const blocks = {
  tab: {
    flexShrink: 1,
    justifyContent: "center",
    minHeight: 24 + 20 * SCALE,
    borderBottomWidth: 2,
    borderBottomColor: "transparent",
  },
  activeTab: { borderBottomColor: "$darkColor" },
  title: { color: "$neutralColor", fontSize: "$middleFontSize", fontWeight: "600" },
  activeTitle: { color: "$darkColor" },
} satisfies StyleBlocks
