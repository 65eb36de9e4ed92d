/*
 * Shows two tabs of users with one search field above a single list. `useFollowing` delivers the
 * ids for both tabs, and `useFound` turns these ids into stored user records that match the search
 * text. The results are merged into `tabs`, from which the labels take their counts and the
 * selected entry feeds `UserList` and `ListStatus`. A failure belongs to one tab, whereas loading
 * state and `reload` are shared.
 */
import { useState } from "react"
import { View } from "react-native"
import { useSearchUsers } from "@/data/hooks"
import { hasOtherRecords } from "@/foundation"
import {
  EmptyData,
  InputSearch,
  ListStatus,
  NoResults,
  SettingsScreen,
  type StyleBlocks,
  Text,
  TouchableOpacity,
  TranslatedText,
  useStyles,
} from "@/ui"
import { useDebouncedCallback } from "@/ui/hooks"
import { texts } from "./texts"
import { UserList } from "./UserList"
import { type Loaded, useFollowing } from "./useFollowing"

/** The people whom the viewer follows, and those who follow the viewer. */
export const PeopleScreen = () => {
  const [styles] = useStyles([blocks])
  // One text serves both tabs, so a search changes both counts and stays in force when the tab
  // changes.
  const [searchText, setSearchText] = useState("")
  // The field gets no value back from here, so typing shows at once while the search waits for the
  // pause.
  const searchLater = useDebouncedCallback(setSearchText, SEARCH_DELAY)
  const { followings, followers, isLoading, reload } = useFollowing()
  // `useFound` is a hook. Calling it twice in a fixed literal keeps the order of hooks the same in
  // each render, which a loop over a varying list would not.
  const tabs = [
    {
      id: "general.contacts.subscriptions",
      ...followings,
      users: useFound(followings, searchText),
    },
    { id: "general.contacts.followers", ...followers, users: useFound(followers, searchText) },
  ] as const
  // Keeps the id and not the tab, because `tabs` is rebuilt in each render and a stored entry
  // would go stale.
  const [selectedId, setSelectedId] = useState<(typeof tabs)[number]["id"]>(tabs[0].id)
  const { ids, error, users } = tabs.find(({ id }) => id === selectedId)!
  return (
    <SettingsScreen title={texts.people()} testID="people" isScrolling={false}>
      <View role="tablist" style={styles.tabs}>
        {tabs.map(({ id, ids, error, users }) => {
          const isSelected = id === selectedId
          // While the first load runs, the label has no number instead of a misleading 0. With 3
          // ids of which the search matches 1, it shows 1.
          const isKnown = !error && (ids.length > 0 || !isLoading)
          return (
            <TouchableOpacity
              key={id}
              role="tab"
              aria-selected={isSelected}
              onPress={() => setSelectedId(id)}
              style={[styles.tab, isSelected && styles.selectedTab]}
            >
              <Text style={[styles.title, isSelected && styles.selectedTitle]}>
                <TranslatedText
                  id={id}
                  values={{ 0: isKnown ? users.length : "" }}
                  components={{ 0: <Text style={styles.name} /> }}
                />
              </Text>
            </TouchableOpacity>
          )
        })}
      </View>
      <InputSearch
        onChangeText={searchLater}
        disabled={tabs.every(({ ids }) => ids.length === 0)}
        containerStyle={blocks.search}
      />
      <UserList
        key={selectedId}
        searchText={searchText}
        users={users}
        footer={
          <ListStatus
            isLoading={isLoading && !ids.length}
            error={error}
            onReload={reload}
            hasRows={users.length > 0}
            empty={
              searchText ? (
                <NoResults />
              ) : (
                <EmptyData iconName="contacts-filled" description={texts.emptyPeople()} />
              )
            }
          />
        }
      />
    </SettingsScreen>
  )
}

/** The stored users among the loaded ones whose names contain the text. */
const useFound = ({ ids }: Loaded, searchText: string) => {
  const search = { searchValue: searchText, includeUserIds: ids }
  // Runs even for an empty list of ids, since a hook can't be skipped.
  const { data: users = [] } = useSearchUsers(search, hasOtherRecords)
  // Without ids, the search finds all stored users.
  return ids.length ? users : []
}

/** In ms. */
const SEARCH_DELAY = 300

/**
 * The transparent border reserves the 2 units that `selectedTab` colours, so selecting a tab moves
 * nothing.
 */
const blocks = {
  tabs: { flexDirection: "row" },
  tab: {
    flex: 1,
    alignItems: "center",
    justifyContent: "center",
    minHeight: 48,
    padding: 8,
    borderBottomWidth: 2,
    borderBottomColor: "transparent",
  },
  selectedTab: { borderBottomColor: "$darkColor" },
  title: { color: "$neutralColor", fontSize: "$middleFontSize", textAlign: "center" },
  selectedTitle: { color: "$darkColor" },
  name: { fontWeight: "bold" },
  search: { marginVertical: 8, marginHorizontal: 16 },
} satisfies StyleBlocks
