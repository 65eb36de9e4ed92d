/*
 * Draws a search field, a row of tabs and a grid of emoji, and hands the picked one to `onPress`.
 * The emoji arrive through a dynamic import; until then a category tab shows a loading or failure
 * state, and a search finds nothing. Typing fills a horizontal strip of results, while the tab
 * alone decides what the grid holds. Both lists share one cell renderer, and a press in either
 * goes through `choose`, which records the emoji as recent before it reports it. The sizes are
 * worked out once, when the module loads.
 */
import { memo, type RefObject, useCallback, useState } from "react"
import { Dimensions, FlatList, View } from "react-native"
import { COLUMN_WIDTH, common, failureMessage, SCALE } from "@/foundation"
import { dismissKeyboard } from "@/platform/keyboard"
import { useIsConnected } from "@/platform/network"
import { useSafeArea } from "@/platform/safeArea"
import {
  Icon,
  InputSearch,
  ListStatus,
  type StyleBlocks,
  Text,
  TouchableOpacity,
  useStyles,
} from "@/ui"
import { useAsync, useDebouncedCallback, useKeyboard, useLatest } from "@/ui/hooks"
import type { EmojiEntry } from "./emojis"
import { movingFocus } from "./movingFocus"
import { texts } from "./texts"
import { useRecentEmojis } from "./useRecentEmojis"

/** An emoji picker below a text field. */
export const Emoji = ({ onPress }: { onPress?: (emoji: EmojiEntry) => void }) => {
  const [styles] = useStyles([blocks])
  // Starts with the smileys, because the recent list at index 0 is empty until storage has been
  // read, and stays so for a new user.
  const [tab, setTab] = useState<(typeof tabs)[number]>(tabs[1])
  const [searchText, setSearchText] = useState("")
  const [recent, remember] = useRecentEmojis()
  // The search field gets no value from here, so it shows each letter at once, while the filter
  // over all emoji waits for a pause of 300 ms.
  const search = useDebouncedCallback(setSearchText, 300)
  // The list of all emoji is large, so load it only when the user opens the picker. Without a
  // network, try again when it returns.
  const [data, failure] = useAsync(() => import("./emojis"), [useIsConnected()])
  // Empty before the data has loaded, for an empty search and for one without a match. In all
  // three cases the strip of results isn't drawn.
  const found = data?.findEmojis(searchText) ?? []
  // The height sizes the grid: a keyboard of 300 leaves it 300 - 46 = 254, so that tabs and grid
  // together are as high as the keyboard. Without a keyboard, the grid takes a third of the
  // window.
  const { height: keyboardHeight, willOpen } = useKeyboard()
  const { bottom } = useSafeArea()

  // A ref, so that `renderCell` and the memoised cells needn't change with each render, while a
  // press still runs the newest function. An old one would hold an old `remember`, whose list
  // lacks the latest picks and would overwrite them in storage.
  const choose = useLatest((emoji: EmojiEntry) => {
    remember(emoji)
    if (!onPress) return
    onPress(emoji)
    dismissKeyboard()
  })
  const renderCell = useCallback(
    ({ item }: { item: EmojiEntry }) => <Cell emoji={item} choose={choose} />,
    [choose],
  )
  // With `handled`, a tap on an emoji counts while the keyboard is open. By default, the first tap
  // would only close the keyboard.
  const list = {
    keyExtractor,
    renderItem: renderCell,
    keyboardShouldPersistTaps: "handled",
  } as const
  return (
    <View style={styles.panel}>
      <View style={styles.search}>
        <InputSearch
          onChangeText={search}
          leftIcon={
            willOpen ? (
              <Icon
                name="arrow-back-bold"
                size={15}
                color="$neutralColor"
                accessibilityLabel={common.goBack()}
                onPress={dismissKeyboard}
              />
            ) : undefined
          }
        />
        {found.length > 0 && (
          <View {...movingFocus(1)} style={styles.found}>
            <FlatList
              {...list}
              horizontal
              data={found}
              initialNumToRender={9}
              windowSize={3}
              showsHorizontalScrollIndicator={false}
            />
          </View>
        )}
      </View>
      <View role="tablist" style={styles.tabs}>
        {tabs.map((item) => (
          <TouchableOpacity
            key={item.icon}
            role="tab"
            aria-selected={item === tab}
            accessibilityLabel={item.name()}
            onPress={() => setTab(item)}
            style={[styles.tab, item === tab && styles.activeTab]}
          >
            <Icon
              name={item.icon}
              size={26}
              noScale
              color={item === tab ? "$darkColor" : "$neutralColor"}
            />
          </TouchableOpacity>
        ))}
      </View>
      <View {...movingFocus(COLUMNS)}>
        <FlatList
          {...list}
          // A new key scrolls the list to the top when the user changes the tab.
          key={tab.icon}
          data={tab.category ? data?.emojisOf(tab.category) : recent}
          ListEmptyComponent={
            tab.category && !data ? (
              <ListStatus
                hasRows
                isLoading={!failure}
                error={failure ? failureMessage(failure) : undefined}
              />
            ) : undefined
          }
          numColumns={COLUMNS}
          initialNumToRender={7}
          maxToRenderPerBatch={2}
          windowSize={3}
          style={{ height: keyboardHeight ? keyboardHeight - TABS_HEIGHT : WINDOW.height / 3 }}
          contentContainerStyle={{ paddingBottom: bottom }}
        />
      </View>
    </View>
  )
}

/** Memoised, because the list renders all its cells again whenever it adds some. */
const Cell = memo(({ emoji, choose }: CellProps) => {
  const [styles] = useStyles([blocks])
  return (
    <TouchableOpacity onPress={() => choose.current(emoji)} style={CELL}>
      <Text style={styles.emoji}>{emoji.char}</Text>
    </TouchableOpacity>
  )
})

/**
 * Read `choose.current` at the press and not while drawing, since a memoised cell may have been
 * drawn long before.
 */
type CellProps = { emoji: EmojiEntry; choose: RefObject<(emoji: EmojiEntry) => void> }

/** The first tab shows the recently used emoji. */
const tabs = [
  { icon: "clock", name: texts.recent, category: undefined },
  { icon: "emoji", name: texts.smileys, category: "Smileys & People" },
  { icon: "flower", name: texts.animals, category: "Animals & Nature" },
  { icon: "food", name: texts.food, category: "Food & Drink" },
  { icon: "city", name: texts.travel, category: "Travel & Places" },
  { icon: "ball", name: texts.activities, category: "Activities" },
  { icon: "heart", name: texts.symbols, category: "Symbols" },
  { icon: "lightbulb", name: texts.objects, category: "Objects" },
  { icon: "flag", name: texts.flags, category: "Flags" },
] as const

const keyExtractor = ({ char }: EmojiEntry) => char

const WINDOW = Dimensions.get("window")
const TABS_HEIGHT = 46
/**
 * Rounded up: 8 columns at a scale of 1, and 7 at 1.25, where 8 / 1.25 is 6.4.
 */
const COLUMNS = Math.ceil(8 / SCALE)
/**
 * Rounded down, so that a full line never exceeds the space: 390 for 8 columns gives 48 per cell
 * and 384 per line.
 */
const WIDTH = Math.floor(Math.min(COLUMN_WIDTH, WINDOW.width) / COLUMNS)
/**
 * A width of 48 gives a height of 43. At a scale of 1, the font size below is then 43 / 1.3, about
 * 33, which is under its limit of 37.
 */
const CELL = {
  width: WIDTH,
  height: WIDTH - 5,
  alignItems: "center",
  justifyContent: "center",
} as const
/** Emoji are wider than their font size. */
const FONT_SIZE = Math.min(37, (WIDTH - 5) / 1.3 / SCALE)

/**
 * Each tab has a transparent border as thick as the active one's, so its icon doesn't move when
 * it's chosen.
 */
const blocks = {
  panel: { zIndex: 1, backgroundColor: "$neutralLightestColor" },
  // The results are above the field, but the keyboard reaches them after it.
  search: { flexDirection: "column-reverse" },
  found: { backgroundColor: "$lightColor" },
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
