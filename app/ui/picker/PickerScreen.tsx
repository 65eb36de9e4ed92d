import { type ReactElement, type ReactNode, useMemo, useState } from "react"
import { View } from "react-native"
import { SCALE } from "@/foundation"
import { guardPresses } from "@/platform/inputs"
import { SteadyList } from "@/platform/lists"
import {
  InputMultiSearch,
  type InputMultiSearchProps,
  ListStatus,
  NoResults,
  Screen,
  Text,
  TitleHeader,
} from "../components"
import { useDebouncedCallback } from "../hooks"
import { type StyleBlocks, useStyles } from "../theme"

/**
 * A screen on which the user chooses from a list. `useSelection` keeps the chosen items. The list
 * shows what is in `sections`, so the caller filters them by the text that `onSearch` reports.
 *
 * ```tsx
 * const [selected, toggle] = useSelection<Chip>()
 * const [searchText, setSearchText] = useState("")
 * const { data: users, isLoading } = useGetUsers({ ids })
 * return (
 *   <PickerScreen
 *     title={texts.people()}
 *     sections={[{ items: search(users, searchText) }]}
 *     renderItem={(user, isSelected) => (
 *       <UserRow user={user} isSelected={isSelected} onPress={toggle} />
 *     )}
 *     selected={selected}
 *     onDeselect={toggle}
 *     onSearch={setSearchText}
 *     isLoading={isLoading}
 *     footer={<StickedButtons buttons={[{ title: common.next(), action: proceed }]} />}
 *   />
 * )
 * ```
 */
export const PickerScreen = <Item extends { id: string }, Chosen extends Chip = Chip>({
  title,
  testIDs = {},
  sections,
  renderItem,
  selected = [],
  onDeselect,
  onSearch,
  isLoading = false,
  empty,
  listHeader,
  footer,
}: PickerScreenProps<Item, Chosen>) => {
  const [styles] = useStyles([blocks])
  const [searchText, setSearchText] = useState("")
  const rows = useMemo(() => listRows(sections), [sections])
  const selectedIds = useMemo(() => new Set(selected.map(({ id }) => id)), [selected])
  const search = (text: string) => {
    setSearchText(text)
    onSearch?.(text)
  }
  const searchLater = useDebouncedCallback(search, SEARCH_DELAY)
  const changeText = (text: string) => {
    searchLater(text)
    if (text) return
    // The field is also cleared when an item is chosen. Then all others appear at once.
    searchLater.cancel()
    search("")
  }

  return (
    <Screen testID={testIDs.screen}>
      {title && (
        <TitleHeader
          title={title}
          backType="CROSS"
          testID={testIDs.header}
          titleTestID={testIDs.title}
        />
      )}
      {onSearch && (
        <View testID={testIDs.search}>
          <InputMultiSearch
            data={selected}
            onChange={changeText}
            onItemPress={({ id }) => {
              const item = selected.find((chosen) => chosen.id === id)
              if (item) onDeselect?.(item)
            }}
          />
        </View>
      )}
      <SteadyList
        searchText={searchText}
        data-testid={testIDs.list}
        data={rows}
        extraData={[selectedIds, renderItem]}
        keyExtractor={({ key }) => key}
        getItemType={(row) => ("item" in row ? "item" : "title")}
        renderItem={({ item: row }) =>
          "item" in row ? (
            renderItem(row.item, selectedIds.has(row.item.id))
          ) : (
            <Text testID={row.testID} role="heading" style={styles.sectionTitle}>
              {row.title}
            </Text>
          )
        }
        estimatedItemSize={ROW_HEIGHT}
        ListHeaderComponent={listHeader}
        ListFooterComponent={
          <ListStatus
            isLoading={isLoading}
            hasRows={rows.length > 0}
            empty={searchText ? <NoResults /> : empty}
          />
        }
        style={FILLING}
      />
      {footer && (
        // It can appear where the button of the previous screen was.
        <View ref={guardPresses}>{footer}</View>
      )}
    </Screen>
  )
}

type Chip = InputMultiSearchProps["data"][number]

export type PickerSection<Item> = {
  /** Without a title, the items follow those of the previous section directly. */
  title?: string
  titleTestID?: string
  items: readonly Item[]
}

export type PickerScreenProps<Item extends { id: string }, Chosen extends Chip = Chip> = {
  /** Without it, there is no header. */
  title?: string
  testIDs?: { [Part in "screen" | "header" | "title" | "search" | "list"]?: string }
  /** Empty sections aren't shown. Keep the identity of the list while it doesn't change. */
  sections: readonly PickerSection<Item>[]
  /** Returns a memoised row. */
  renderItem: (item: Item, isSelected: boolean) => ReactNode
  /** Shown as chips in the search field. */
  selected?: readonly Chosen[]
  /** Called when the user presses a chip. */
  onDeselect?: (item: Chosen) => void
  /**
   * Called half a second after the user stopped typing, and immediately when the text is cleared.
   * Without it, there is no search field.
   */
  onSearch?: (text: string) => void
  isLoading?: boolean
  /** Shown when there is nothing to choose from. */
  empty?: ReactElement
  /** Scrolls with the list. */
  listHeader?: ReactElement
  /** Stays at the bottom. Usually `StickedButtons` that confirm the choice. */
  footer?: ReactNode
}

type Row<Item> = { key: string } & ({ item: Item } | { title: string; testID?: string })

const listRows = <Item extends { id: string }>(
  sections: readonly PickerSection<Item>[],
): Row<Item>[] =>
  sections.flatMap(({ title, titleTestID, items }, index) => [
    ...(title && items.length ? [{ key: `${index}`, title, testID: titleTestID }] : []),
    ...items.map((item) => ({ key: `${index}|${item.id}`, item })),
  ])

/** In ms. */
const SEARCH_DELAY = 500
const ROW_HEIGHT = 56 * SCALE
const FILLING = { flex: 1 }

const blocks = {
  sectionTitle: {
    paddingTop: 16,
    paddingBottom: 8,
    paddingHorizontal: 16,
    color: "$neutralColor",
    fontSize: "$smallFontSize",
    textTransform: "uppercase",
  },
} satisfies StyleBlocks
