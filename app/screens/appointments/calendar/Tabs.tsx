/*
 * Draws a scrollable strip of tabs and reports the pressed one. It holds no state: the parent
 * passes the active tab and the counts, and has to change the active tab itself when onPress is
 * called.
 */
import { memo } from "react"
import { ScrollView, View } from "react-native"
import type { useGetAppointmentLists } from "@/data/hooks"
import { SCALE } from "@/foundation"
import { isAndroid } from "@/platform/device"
import { type StyleBlocks, Text, TouchableOpacity, TranslatedText, useStyles } from "@/ui"

/**
 * Taken from the lists that the hook returns, so each tab except for the agenda can look up its
 * appointments by its own name.
 */
export type Tab = keyof ReturnType<typeof useGetAppointmentLists>

/** The strip with the tabs of the calendar. Two of them show how many appointments they have. */
export const Tabs = memo(({ activeTab, count, awaitingCount, onPress }: TabsProps) => {
  const [styles] = useStyles([blocks])
  // Tabs without an entry here get an empty text instead of a number. A count of 0 does too, so an
  // empty tab shows no zero.
  const counts: Partial<Record<Tab, number>> = { ALL: count, AWAITING_PAYMENT: awaitingCount }
  return (
    <View style={[styles.bar, isAndroid && styles.androidBar]}>
      <ScrollView horizontal role="tablist" showsHorizontalScrollIndicator={false}>
        {TABS.map((tab) => {
          const isActive = tab === activeTab
          return (
            <TouchableOpacity
              key={tab}
              role="tab"
              aria-selected={isActive}
              onPress={() => !isActive && onPress(tab)}
              style={[styles.tab, isActive && styles.activeTab]}
            >
              <Text numberOfLines={1} style={[styles.title, isActive && styles.activeTitle]}>
                <TranslatedText
                  id={`general.appointmentCalendar.${tab}`}
                  values={{ 0: counts[tab] || "" }}
                  components={{ 0: <Text style={styles.name} /> }}
                />
              </Text>
            </TouchableOpacity>
          )
        })}
      </ScrollView>
    </View>
  )
})

type TabsProps = {
  activeTab: Tab
  /** The number of appointments from today on. */
  count: number
  /** The number of appointments that aren't paid yet. */
  awaitingCount: number
  /** Not called for the active tab. */
  onPress: (tab: Tab) => void
}

/**
 * The order on the screen. The type rejects a wrong name but doesn't notice a missing one, so a
 * new list must be added here to get a tab. It also needs a text, because the key of the
 * translation ends with this name.
 */
const TABS: readonly Tab[] = ["ALL", "ACCEPTED", "DECLINED", "PAID", "PAST", "AWAITING_PAYMENT"]

/**
 * Each tab has a bottom border of 3, transparent unless it is active. If only the active one had
 * it, the titles would move when the tab changes. The height grows with the text: 44 at a SCALE of
 * 1, and 54 at 1.5.
 */
const blocks = {
  bar: { backgroundColor: "#fff" },
  androidBar: { borderBottomWidth: 0.5, borderBottomColor: "$neutralLighterColor" },
  tab: {
    justifyContent: "center",
    minHeight: 24 + 20 * SCALE,
    paddingHorizontal: 14,
    borderBottomWidth: 3,
    borderBottomColor: "transparent",
  },
  activeTab: { borderBottomColor: "$darkColor" },
  title: { color: "$neutralColor", fontSize: "$middleFontSize" },
  activeTitle: { color: "$darkColor" },
  name: { fontWeight: "800" },
} satisfies StyleBlocks
