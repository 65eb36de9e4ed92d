/*
 * Renders users as rows in a list and keeps one popup next to it for the row that was pressed
 * long. Rows get only the user's id, and the popup gets the record that `useGetUser` finds for the
 * pressed id.
 */
import { type ReactElement, useState } from "react"
import { useGetUser } from "@/data/hooks"
import type { User } from "@/data/protocol"
import { SCALE } from "@/foundation"
import { SteadyList } from "@/platform/lists"
import { LiveUserRow, MemberPopup, personalActions } from "@/ui"

/** A list of users. A long press opens the actions for a user. */
export const UserList = ({ users, searchText, empty, footer }: UserListProps) => {
  // Also decides whether the popup is open: undefined means closed, and closing sets it back.
  const [pressedId, setPressedId] = useState<string>()
  const { data: pressed } = useGetUser({ id: pressedId })
  return (
    <>
      <SteadyList
        data-testid="users_list"
        data={users}
        searchText={searchText}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <LiveUserRow hasAbout userId={item.id} onLongPress={setPressedId} />
        )}
        estimatedItemSize={ROW_HEIGHT}
        ListEmptyComponent={empty}
        ListFooterComponent={footer}
        style={FILLING}
      />
      <MemberPopup
        visible={Boolean(pressedId)}
        member={pressed}
        getActions={(user) => ({ global: personalActions(user) })}
        onClose={() => setPressedId(undefined)}
      />
    </>
  )
}

type UserListProps = {
  users: readonly User[]
  /** See `SteadyList`. */
  searchText?: string
  /** Shown instead of an empty list. */
  empty?: ReactElement
  footer?: ReactElement
}

/**
 * Only an estimate for the list, scaled by the same `SCALE` factor on which it depends.
 */
const ROW_HEIGHT = 56 * SCALE
const FILLING = { flex: 1 }
