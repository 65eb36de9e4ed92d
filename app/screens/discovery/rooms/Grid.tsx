import { LegendList, type LegendListRef } from "@legendapp/list/react-native"
import { memo, useCallback, useEffect, useMemo, useRef } from "react"
import { View } from "react-native"
import type { User } from "@/data/protocol"
import { chunkArray, SCALE } from "@/foundation"
import { NoResults, type StyleBlocks, useStyles } from "@/ui"
import { type Entry, isPlaceholder } from "./chooseRooms"
import { DiscoveryCard, PlaceholderCard } from "./DiscoveryCard"

/** Rows of two cards with the same height. */
export const Grid = memo(({ entries, friends, onCreate }: GridProps) => {
  const rows = useMemo(() => chunkArray([...entries], COLUMNS), [entries])
  const list = useRef<LegendListRef>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: other rooms are shown from the first one
  useEffect(() => {
    list.current?.scrollToOffset({ offset: 0, animated: false })
  }, [entries])
  const renderRow = useCallback(
    ({ item }: { item: Entry[] }) => <Row entries={item} friends={friends} onCreate={onCreate} />,
    [friends, onCreate],
  )
  return (
    <LegendList
      ref={list}
      // `LegendList` renders a DOM element, which doesn't support `testID`.
      data-testid="discovery_list"
      data={rows}
      keyExtractor={keyOf}
      renderItem={renderRow}
      estimatedItemSize={ROW_HEIGHT}
      // Renders the cards early enough for fast scrolling.
      drawDistance={AHEAD}
      ListEmptyComponent={<NoResults />}
      style={FILLING}
    />
  )
})

type GridProps = { entries: readonly Entry[]; friends?: readonly User[]; onCreate: () => void }

const Row = memo(({ entries, friends, onCreate }: GridProps) => {
  const [styles] = useStyles([blocks])
  return (
    <View style={styles.row}>
      {entries.map((entry) => (
        <View key={entry.id} style={styles.cell}>
          {isPlaceholder(entry) ? (
            <PlaceholderCard description={entry.description} onCreate={onCreate} />
          ) : (
            <DiscoveryCard room={entry} friends={friends} />
          )}
        </View>
      ))}
      {entries.length < COLUMNS && <View style={styles.cell} />}
    </View>
  )
})

/** With a very large text size, long words don't fit into half of the screen. */
const COLUMNS = SCALE > 1.5 ? 1 : 2
const keyOf = ([first]: Entry[]): string => first!.id
const ROW_HEIGHT = 240 * SCALE
const AHEAD = 1500
const FILLING = { flex: 1 }

const blocks = {
  row: {
    flexDirection: "row",
    alignItems: "stretch",
    gap: 12,
    paddingTop: 12,
    paddingHorizontal: 16,
  },
  cell: { flex: 1 },
} satisfies StyleBlocks
