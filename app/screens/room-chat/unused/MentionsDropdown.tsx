/*
 * Lets the user pick people from a searchable list and reports each new selection to the caller.
 * The selection is local state with two sources: presses on a row or on a chosen person, and the
 * ids in `activeIds`. Both go through `toggleUser`, so the same id selects a person once and
 * deselects them the next time. The search only narrows the rows and leaves the selection alone.
 */
import { useEffect, useMemo, useState } from "react"
import { View } from "react-native"
import type { User } from "@/data/protocol"
import { common, SCALE } from "@/foundation"
import { Dropdown, Icon, InputMultiSearch, type StyleBlocks, useStyles } from "@/ui"
import { useLatest } from "@/ui/hooks"
import { MembersListItem } from "../composer/dropdowns/MembersListItem"
import { SUGGESTION_HEIGHT, SuggestionList } from "../composer/dropdowns/SuggestionList"
import { texts } from "../composer/texts"

/** A list with a search field, from which the user chooses several people. */
export const MentionsDropdown = ({
  isVisible = false,
  users,
  activeIds = NONE,
  onChange,
  onClose,
}: MentionsDropdownProps) => {
  const [styles] = useStyles([blocks])
  // Holds the user objects as they were when chosen. A later change in `users` doesn't update
  // them.
  const [selected, setSelected] = useState<readonly User[]>([])
  const [searchValue, setSearchValue] = useState("")
  const latestOnChange = useLatest(onChange)

  // Also runs after the first render. The ref keeps a new `onChange` function from triggering a
  // report by itself.
  useEffect(() => latestOnChange.current?.(selected), [selected, latestOnChange])
  useEffect(() => {
    if (!isVisible) setSelected([])
  }, [isVisible])
  // For example, "a" active among users "a" and "b" gives "a|a,b".
  const [toggled, setToggled] = useState<string>()
  // Compare the ids, because `users` is a new list after each change of a user.
  const change = [activeIds, users.map(({ id }) => id)].join("|")
  // Setting state during the render makes React render again before it shows anything, so no frame
  // has the old selection. Without the comparison this would loop forever.
  if (toggled !== change) {
    setToggled(change)
    // Toggles instead of replacing: if "a" is selected and `activeIds` is "a" and "b", "a" is
    // removed and "b" added, which leaves "b".
    setSelected(activeIds.reduce((some, id) => toggleUser(some, users, id), selected))
  }

  const toggle = ({ id }: { id: string }) => setSelected((some) => toggleUser(some, users, id))
  const found = useMemo(() => findByName(users, searchValue), [users, searchValue])
  const selectedIds = new Set(selected.map(({ id }) => id))
  return (
    <Dropdown testID="dropdown" isVisible={isVisible}>
      <View testID="multi_search_input" style={styles.header}>
        <InputMultiSearch
          size="small"
          data={selected.map(({ id, visibleAs, avatar }) => ({
            id,
            visibleAs,
            avatar: avatar ?? undefined,
          }))}
          onChange={setSearchValue}
          onItemPress={toggle}
          placeholder={texts.mentionsPlaceholder()}
          containerStyle={blocks.search}
        />
        <Icon
          testID="close_button"
          accessibilityLabel={common.close()}
          name="cross-bold"
          color="$neutralColor"
          onPress={onClose}
        />
      </View>
      <SuggestionList
        testID="members_list"
        data={found}
        maxHeight={300}
        renderItem={({ item: { id, name, visibleAs, avatar } }) => (
          <View style={[styles.row, selectedIds.has(id) && styles.selectedRow]}>
            <MembersListItem
              id={id}
              name={name}
              visibleAs={visibleAs}
              avatar={avatar}
              avatarProps={SMALL}
              onPressItem={toggle}
              containerStyle={blocks.member}
            />
            {selectedIds.has(id) && (
              <View style={styles.badge}>
                <Icon name="check-bold" size={8} color="#fff" />
              </View>
            )}
          </View>
        )}
      />
    </Dropdown>
  )
}

type MentionsDropdownProps = {
  isVisible?: boolean
  users: readonly User[]
  /** Ids of people to select or deselect. Applied when these ids or those of `users` change. */
  activeIds?: readonly string[]
  /** Called with the selected people, in the order in which they were selected. */
  onChange?: (selected: readonly User[]) => void
  onClose?: () => void
}

const toggleUser = (selected: readonly User[], users: readonly User[], id: string) => {
  // Looks in the selection first, so a person who is no longer in `users` can still be deselected.
  if (selected.some((user) => user.id === id)) return selected.filter((user) => user.id !== id)
  const user = users.find((candidate) => candidate.id === id)
  // An unknown id returns the same array, so React sees no change and `onChange` isn't called.
  return user ? [...selected, user] : selected
}

/**
 * An empty search matches everyone. People without a name count as having an empty one, so any
 * other search hides them.
 */
const findByName = (users: readonly User[], searchValue: string) => {
  const searched = searchValue.toLowerCase()
  return users.filter(({ name }) => (name ?? "").toLowerCase().includes(searched))
}

const NONE: readonly string[] = []
const SMALL = { size: 20 }

const blocks = {
  header: { flexDirection: "row", alignItems: "center", paddingRight: 12 },
  search: { flexGrow: 1, flexShrink: 1, flexBasis: 0 },
  row: { flexDirection: "row", alignItems: "center", height: SUGGESTION_HEIGHT, paddingRight: 12 },
  selectedRow: { backgroundColor: "$neutralLightestColor" },
  member: { flex: 1, height: SUGGESTION_HEIGHT },
  badge: {
    width: 16 * SCALE,
    height: 16 * SCALE,
    alignItems: "center",
    justifyContent: "center",
    borderRadius: 8 * SCALE,
    backgroundColor: "$primaryColor",
  },
} satisfies StyleBlocks
