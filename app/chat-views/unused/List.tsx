import type { ComponentType, Ref } from "react"
import { FlatList, type FlatListProps } from "react-native"
import {
  RenderedMembersHorizontalListItem,
  RenderedMembersListItem,
  RenderedMembersListItemSwipeable,
} from "@/ui"
import { chooseListRow, directionType, type ListRowName, listType } from "./chooseListRow"
import { RenderedGroupsForwardMessageListItem } from "./RenderedGroupsForwardMessageListItem"
import { RenderedMessagesListItem } from "./RenderedMessagesListItem"
import { RenderedMetaListItem } from "./RenderedMetaListItem"
import { RenderMetaTopicListItem } from "./RenderMetaTopicListItem"

/**
 * A list of forward targets, members or messages. Each row gets the fields of its item as props.
 */
export const List = <Item extends ListItem>({
  type = listType.messages,
  direction = directionType.vertical,
  data = [],
  onPressItem,
  onLongPressItem,
  onPressAction,
  itemProps,
  itemPropsByIndex,
  newList = false,
  renderItem,
  ...rest
}: ListProps<Item>) => {
  if (newList) {
    return (
      <FlatList
        {...IN_SMALL_STEPS}
        data={data}
        renderItem={renderItem}
        keyExtractor={keyExtractor}
        {...rest}
      />
    )
  }
  const handlers = { onPressItem, onLongPressItem, onPressAction }
  const renderRow = ({ item, index }: { item: Item; index: number }) => {
    const name = chooseListRow(type, direction, item.type)
    if (!name) return null
    const Row = ROWS[name] as ComponentType<object>
    const own = itemPropsByIndex?.[index]
    return <Row {...item} {...handlers} {...itemProps} {...own} index={index} />
  }
  return (
    <FlatList
      data={withoutRepeated(data)}
      horizontal={direction === directionType.horizontal}
      keyExtractor={keyExtractor}
      renderItem={renderRow}
      {...rest}
    />
  )
}

/** Must be a plain object: the fields of a live record can't be spread into props. */
type ListItem = { id?: string | number; type?: string }

/** All other props are passed to `FlatList`. */
export type ListProps<Item> = Omit<FlatListProps<Item>, "data" | "renderItem"> & {
  type?: listType
  direction?: directionType
  data?: readonly Item[]
  /** The three handlers are passed to every row. The arguments depend on the row. */
  onPressItem?: (...event: never[]) => void
  onLongPressItem?: (...event: never[]) => void
  onPressAction?: (...event: never[]) => void
  /** More props for every row. */
  itemProps?: object
  /** Props for single rows, by index. They override all others. */
  itemPropsByIndex?: readonly (object | undefined)[]
  /** Renders the rows with `renderItem`. */
  newList?: boolean
  renderItem?: FlatListProps<Item>["renderItem"]
  ref?: Ref<FlatList<Item>>
}

const ROWS: Record<ListRowName, ComponentType<never>> = {
  forwardTarget: RenderedGroupsForwardMessageListItem,
  member: RenderedMembersListItem,
  memberTile: RenderedMembersHorizontalListItem,
  swipeableMember: RenderedMembersListItemSwipeable,
  message: RenderedMessagesListItem,
  topicCreated: RenderMetaTopicListItem,
  joinedOrLeft: RenderedMetaListItem,
}

const IN_SMALL_STEPS = {
  onEndReachedThreshold: 0.5,
  initialNumToRender: 10,
  maxToRenderPerBatch: 10,
  updateCellsBatchingPeriod: 10,
  windowSize: 5,
}

const keyExtractor = (item: ListItem) => String(item.id ?? item)

/** Removes items whose id has occurred before. */
const withoutRepeated = <Item extends ListItem>(items: readonly Item[]): Item[] => {
  const ids = new Set<unknown>()
  return items.filter(({ id }) => {
    if (id === undefined) return true
    const isNew = !ids.has(id)
    ids.add(id)
    return isNew
  })
}
