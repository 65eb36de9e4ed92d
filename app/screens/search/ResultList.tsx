/*
 * Renders a growing slice of the given results and leaves the look of a row to the caller. The
 * page count lives here, so it survives when more results are added and starts again at one on a
 * new mount.
 */
import { Fragment, type ReactNode, useState } from "react"
import { View } from "react-native"
import { ShowMoreButton, type StyleBlocks, useStyles } from "@/ui"

/** The results of one kind. Shows ten, and ten more with each press of the button. */
export const ResultList = <Item extends { id: string }>({
  data,
  searchValue,
  renderItem,
}: ResultListProps<Item>) => {
  const [styles] = useStyles([blocks])
  const [pages, setPages] = useState(1)
  // With 25 items the limit goes 10, 20, 30; at 30 the button disappears.
  const count = pages * PAGE_SIZE
  return (
    <View testID="search_list">
      {data.slice(0, count).map((item) => (
        <Fragment key={item.id}>{renderItem(item, searchValue)}</Fragment>
      ))}
      {data.length > count && (
        <View style={styles.more}>
          <ShowMoreButton onPress={() => setPages(pages + 1)} />
        </View>
      )}
    </View>
  )
}

export type ResultListProps<Item> = {
  data: readonly Item[]
  searchValue: string
  renderItem: (item: Item, searchValue: string) => ReactNode
}

const PAGE_SIZE = 10

const blocks = {
  more: { alignItems: "center", paddingVertical: 12 },
} satisfies StyleBlocks
