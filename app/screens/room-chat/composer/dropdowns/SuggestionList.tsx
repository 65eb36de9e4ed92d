import { LegendList } from "@legendapp/list/react-native"
import type { ReactElement } from "react"
import { useWindowDimensions } from "react-native"
import { keyExtractor, SCALE } from "@/foundation"

/** Up to hundreds of rows to choose from, above a keyboard that leaves little room. */
export const SuggestionList = <Item extends { id: string }>({
  data,
  renderItem,
  maxHeight,
  name,
}: SuggestionListProps<Item>) => {
  const { height: windowHeight } = useWindowDimensions()
  const limit = Math.min(maxHeight, windowHeight * PART_OF_WINDOW)
  return (
    <LegendList
      // The list is an element of the browser, not one of React Native's.
      data-testid={name}
      data={data}
      keyExtractor={keyExtractor}
      renderItem={renderItem}
      estimatedItemSize={SUGGESTION_HEIGHT}
      style={{ height: Math.min(limit, data.length * SUGGESTION_HEIGHT) }}
    />
  )
}

export const SUGGESTION_HEIGHT = 44 * SCALE

type SuggestionListProps<Item> = {
  data: readonly Item[]
  renderItem: (row: { item: Item }) => ReactElement
  maxHeight: number
  /** For tests. */
  name?: string
}

const PART_OF_WINDOW = 0.4
