/*
 * Shows one person who has seen a message, with actions for the profile, muting and a direct chat.
 * It renders nothing until the user is known.
 */
import { memo } from "react"
import { useGetUser, useMuteUser } from "@/data/hooks"
import { getVerificationStatus, noop } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { UsersList } from "@/ui"

export const RoomMessageViewsListItem = memo(({ userId }: { userId: string }) => {
  const { data: user } = useGetUser({ id: userId })
  const toggleMute = useMuteUser()
  if (!user) return null
  const openProfile = () => Navigation.navigate("MemberProfile", { id: userId })
  const actions: Record<string, () => unknown> = {
    [UsersList.swipeableAction.INFO]: openProfile,
    // `toggleMute` may return nothing, hence the `?.`. A failure is ignored.
    [UsersList.swipeableAction.NOTIFICATION]: () => toggleMute({ id: userId })?.catch(noop),
    [UsersList.swipeableAction.MESSAGE]: () => Navigation.navigate("DirectChat", { id: userId }),
  }
  // Actions without an entry in the record do nothing.
  return (
    <UsersList.VerticalListItem
      id={userId}
      visibleAs={user.visibleAs}
      avatar={user.avatar}
      muted={user.muted}
      isVerified={getVerificationStatus(user) ?? undefined}
      onPressItem={openProfile}
      onPressAction={({ action }) => actions[action.key]?.()}
    />
  )
})
