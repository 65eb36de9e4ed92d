/*
 * Shows the people of a room as a searchable list with section titles, and a popup with actions
 * for a person pressed long. The people from `usePeople` are filtered by `searchPeople`, then
 * `listMembers` arranges them as entries. A long press stores an id, from which the popup gets its
 * user. `useMemberActions` supplies the popup's actions and the ids of members being changed,
 * which mark their rows.
 */
import { useCallback, useDeferredValue, useMemo, useState } from "react"
import { useGetUser } from "@/data/hooks"
import { canInvite, canSeeMemberDetails } from "@/data/permissions"
import type { Room, User } from "@/data/protocol"
import { SCALE } from "@/foundation"
import { SteadyList } from "@/platform/lists"
import { InputSearch, ListStatus, MemberPopup, NoResults, type StyleBlocks } from "@/ui"
import { searchPeople } from "../searchPeople"
import { AddPeopleRow } from "./AddPeopleRow"
import { listMembers, type MemberEntry } from "./listMembers"
import { MemberRow } from "./MemberRow"
import { SectionTitle } from "./SectionTitle"
import { useMemberActions } from "./useMemberActions"
import { usePeople } from "./usePeople"
import { describePlan, useSubscriptions } from "./useSubscriptions"

export const MemberList = ({ room, viewer }: { room: Room; viewer: User }) => {
  const { people, isLoading, error, load } = usePeople(room, viewer.id)
  const [typed, setTyped] = useState("")
  // The typed letter appears before the list is filtered, so that typing stays fast.
  const searchText = useDeferredValue(typed)
  // Titles and members share one list and are told apart by the `title` field. Titles also serve
  // as keys, so no two may be equal.
  const entries = useMemo(
    () => listMembers({ room, viewer, people: searchPeople(people, searchText) }),
    [room, viewer, people, searchText],
  )
  // A viewer who can't see the details of members passes 0, however many subscribers the room has.
  const subscriberCount = canSeeMemberDetails({ room, viewer }) ? room.subscribers.length : 0
  const subscriptions = useSubscriptions(room.id, subscriberCount)

  // Only the id is kept, so the popup shows the stored user as it is now. Clearing the id closes
  // the popup.
  const [pressedId, setPressedId] = useState<string>()
  const { data: pressed } = useGetUser({ id: pressedId })
  const { getActions, changing } = useMemberActions({ room, viewer })

  // Changes its identity with the plans and the running changes. It is also the list's
  // `extraData`, so visible rows are drawn again even if `entries` stayed the same.
  const renderEntry = useCallback(
    ({ item }: { item: MemberEntry }) =>
      "title" in item ? (
        <SectionTitle {...item} />
      ) : (
        <MemberRow
          id={item.id}
          role={item.role}
          isViewer={item.id === viewer.id}
          isChanging={changing.includes(item.id)}
          plan={item.isSubscriber ? describePlan(subscriptions.get(item.id)) : undefined}
          onLongPress={setPressedId}
        />
      ),
    [viewer.id, subscriptions, changing],
  )
  return (
    <>
      {canInvite({ room, viewer }) && <AddPeopleRow roomId={room.id} roomName={room.name} />}
      <InputSearch testID="input_search" onChangeText={setTyped} containerStyle={blocks.search} />
      <SteadyList
        searchText={searchText}
        data-testid="room_members"
        data={entries}
        extraData={renderEntry}
        keyExtractor={(entry) => ("title" in entry ? entry.title : entry.id)}
        getItemType={(entry) => ("title" in entry ? "title" : "member")}
        renderItem={renderEntry}
        estimatedItemSize={ROW_HEIGHT}
        ListFooterComponent={
          <ListStatus
            isLoading={isLoading}
            error={error}
            onReload={load}
            hasRows={entries.length > 0}
            empty={<NoResults />}
          />
        }
        style={FILLING}
      />
      <MemberPopup
        visible={Boolean(pressedId)}
        member={pressed}
        getActions={getActions}
        onClose={() => setPressedId(undefined)}
      />
    </>
  )
}

/**
 * Only an estimate for the list, used for titles and members alike.
 */
const ROW_HEIGHT = 56 * SCALE
const FILLING = { flex: 1 }

const blocks = {
  search: { marginVertical: 8, marginHorizontal: 16 },
} satisfies StyleBlocks
