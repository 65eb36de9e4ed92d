import { useState } from "react"
import { Dimensions, FlatList, View } from "react-native"
import { useAsync, useDebouncedCallback, useKeyboard, useSafeArea } from "@/data/hooks"
import { SCALE } from "@/foundation"
import { dismissKeyboard } from "@/platform/keyboard"
import { Icon, InputSearch, type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"
import type { EmojiEntry } from "./emojis"
import { messages } from "./messages"
import { useRecentEmojis } from "./useRecentEmojis"

/** A panel below a text field to pick emoji from. */
export const Emoji = ({ onPress }: { onPress?: (emoji: EmojiEntry) => void }) => {
  const [styles] = useStyles([blocks])
  const [tab, setTab] = useState<(typeof tabs)[number]>(tabs[1])
  const [sought, setSought] = useState("")
  const [recent, remember] = useRecentEmojis()
  const search = useDebouncedCallback(setSought, 300)
  // The list of all emoji is large: only whoever opens the panel loads it.
  const [data] = useAsync(() => import("./emojis"))
  const found = data?.findEmojis(sought) ?? []
  const { height: keyboardHeight, willOpen } = useKeyboard()
  const { bottom } = useSafeArea()

  const renderCell = ({ item }: { item: EmojiEntry }) => (
    <TouchableOpacity
      onPress={() => {
        remember(item)
        if (!onPress) return
        onPress(item)
        dismissKeyboard()
      }}
      style={CELL}
    >
      <Text style={styles.emoji}>{item.char}</Text>
    </TouchableOpacity>
  )
  const list = {
    keyExtractor,
    renderItem: renderCell,
    keyboardShouldPersistTaps: "handled",
  } as const
  return (
    <View style={styles.panel}>
      {found.length > 0 && (
        <FlatList
          {...list}
          horizontal
          data={found}
          initialNumToRender={3}
          showsHorizontalScrollIndicator={false}
          style={styles.found}
        />
      )}
      <InputSearch
        onChangeText={search}
        leftIcon={
          willOpen ? (
            <Icon
              name="arrow-back-bold"
              size={15}
              color="$neutralColor"
              onPress={dismissKeyboard}
            />
          ) : undefined
        }
      />
      <View role="tablist" style={styles.tabs}>
        {tabs.map((each) => (
          <TouchableOpacity
            key={each.icon}
            role="tab"
            aria-selected={each === tab}
            accessibilityLabel={each.name()}
            onPress={() => setTab(each)}
            style={[styles.tab, each === tab && styles.activeTab]}
          >
            <Icon
              name={each.icon}
              size={26}
              noScale
              color={each === tab ? "$darkColor" : "$neutralColor"}
            />
          </TouchableOpacity>
        ))}
      </View>
      <FlatList
        {...list}
        // Another tab begins at its top.
        key={tab.icon}
        data={tab.category ? data?.emojisOf(tab.category) : recent}
        numColumns={COLUMNS}
        style={{ height: keyboardHeight ? keyboardHeight - TABS_HEIGHT : WINDOW.height / 3 }}
        contentContainerStyle={{ paddingBottom: bottom }}
      />
    </View>
  )
}

/** The first one shows what was picked before. */
const tabs = [
  { icon: "clock", name: messages.recent, category: undefined },
  { icon: "emoji", name: messages.smileys, category: "Smileys & People" },
  { icon: "flower", name: messages.animals, category: "Animals & Nature" },
  { icon: "food", name: messages.food, category: "Food & Drink" },
  { icon: "city", name: messages.travel, category: "Travel & Places" },
  { icon: "ball", name: messages.activities, category: "Activities" },
  { icon: "heart", name: messages.symbols, category: "Symbols" },
  { icon: "lightbulb", name: messages.objects, category: "Objects" },
  { icon: "flag", name: messages.flags, category: "Flags" },
] as const

const keyExtractor = ({ char }: EmojiEntry) => char

const WINDOW = Dimensions.get("window")
const TABS_HEIGHT = 46
const COLUMNS = Math.ceil(8 / SCALE)
const WIDTH = Math.floor(WINDOW.width / COLUMNS)
const CELL = {
  width: WIDTH,
  height: WIDTH - 5,
  alignItems: "center",
  justifyContent: "center",
} as const
/** An emoji is wider than its font size says. */
const FONT_SIZE = Math.min(37, (WIDTH - 5) / 1.3 / SCALE)

const blocks = {
  panel: { zIndex: 1, backgroundColor: "$neutralLightestColor" },
  found: { flexGrow: 0, backgroundColor: "$lightColor" },
  tabs: { flexDirection: "row", height: TABS_HEIGHT },
  tab: {
    flex: 1,
    alignItems: "center",
    justifyContent: "center",
    borderBottomWidth: 2,
    borderBottomColor: "transparent",
  },
  activeTab: { borderBottomColor: "$darkColor" },
  emoji: { fontSize: FONT_SIZE, lineHeight: FONT_SIZE * 1.2 },
} satisfies StyleBlocks
