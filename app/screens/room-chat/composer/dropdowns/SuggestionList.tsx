import { LegendList } from "@legendapp/list/react-native"
import type { ReactElement } from "react"
import { useWindowDimensions } from "react-native"
import { keyExtractor, SCALE } from "@/foundation"

/** A list of suggestions. Its height is limited, because the keyboard covers much of the screen. */
export const SuggestionList = <Item extends { id: string }>({
  data,
  renderItem,
  maxHeight,
  testID,
}: SuggestionListProps<Item>) => {
  const { height: windowHeight } = useWindowDimensions()
  const limit = Math.min(maxHeight, windowHeight * PART_OF_WINDOW)
  return (
    <LegendList
      // The list is a DOM element, which doesn't know React Native's `testID`.
      data-testid={testID}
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
  testID?: string
}

const PART_OF_WINDOW = 0.4
