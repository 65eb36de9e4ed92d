/*
 * Puts a member row inside a swipeable row, whose right-hand actions depend on whether the member
 * is muted and is the viewer. A chosen action goes to `onPressAction` with the member's id and
 * current `muted` value, while `onPressItem` is passed on to the inner row.
 */
import { memo } from "react"
import { type SwipeAction, SwipeableRow } from "../components/SwipeableRow"
import { withPressHandler } from "../rows/swipeButton"
import { userActions } from "../rows/users/userActions"
import { MemberRow, type MemberRowProps } from "./MemberRow"

/** A member with swipe actions. */
export const SwipeableMemberRow = memo(
  ({ viewer, muted = false, onPressAction, ...member }: SwipeableMemberRowProps) => {
    // Read without removing it from `member`, because the inner row needs the `id` too.
    const { id } = member
    return (
      <SwipeableRow
        rightActions={withPressHandler(
          userActions({ muted, isViewer: viewer?.id === id }, keys),
          (action) => onPressAction?.({ id, muted, action }),
        )}
      >
        <MemberRow {...member} />
      </SwipeableRow>
    )
  },
)

export type SwipeableMemberRowProps = MemberRowProps & {
  /**
   * Without a viewer, no member counts as the viewer.
   */
  viewer?: { id: string } | null
  muted?: boolean
  onPressAction?: (event: { id: string; muted: boolean; action: SwipeAction }) => void
}

export const membersListSwipeableConstants = {
  info: "_INFO_",
  notification: "_NOTIFICATION_",
  message: "_MESSGE_",
} as const

const keys = {
  INFO: membersListSwipeableConstants.info,
  NOTIFICATION: membersListSwipeableConstants.notification,
  MESSAGE: membersListSwipeableConstants.message,
}
