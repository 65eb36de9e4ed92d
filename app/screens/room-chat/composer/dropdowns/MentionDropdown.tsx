/*
 * Filters the viewer out of the given users and draws the rest as compact rows in a height-limited
 * list. A press goes straight from the row to the caller's `onPressItem`, which has to write the
 * mention and hide the dropdown.
 */
import { memo, useMemo } from "react"
import { useGetViewer } from "@/data/hooks"
import type { User } from "@/data/protocol"
import { Dropdown, type StyleBlocks } from "@/ui"
import { MembersListItem, type PressedMember } from "./MembersListItem"
import { SUGGESTION_HEIGHT, SuggestionList } from "./SuggestionList"

/** Suggests people for a mention. Leaves out the viewer. */
export const MentionDropdown = memo(
  ({ isVisible = false, isFixed, users, onPressItem }: MentionDropdownProps) => {
    const viewerId = useGetViewer(false).data?.id
    // Until the viewer is loaded, `viewerId` is undefined and nobody is left out. The filter runs
    // again once the id arrives.
    const others = useMemo(() => users.filter(({ id }) => id !== viewerId), [users, viewerId])
    if (!isVisible) return null
    return (
      <Dropdown testID="dropdown" isVisible isFixed={isFixed}>
        <SuggestionList
          testID="members_list"
          data={others}
          maxHeight={300}
          renderItem={({ item: { id, name, visibleAs, avatar } }) => (
            <MembersListItem
              id={id}
              name={name}
              visibleAs={visibleAs}
              avatar={avatar}
              onPressItem={onPressItem}
              avatarProps={SMALL}
              containerStyle={blocks.row}
            />
          )}
        />
      </Dropdown>
    )
  },
)

type MentionDropdownProps = {
  isVisible?: boolean
  isFixed?: boolean
  users: readonly User[]
  onPressItem: (member: PressedMember) => void
}

/**
 * Kept outside of the component, so that the memoised rows get the same object each time.
 */
const SMALL = { size: 20 }
/**
 * `SuggestionList` computes its height from this row height, so both must use the same constant.
 */
const blocks = { row: { height: SUGGESTION_HEIGHT } } satisfies StyleBlocks
