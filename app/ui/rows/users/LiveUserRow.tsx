import { memo } from "react"
import { hasNewDetails, useGetUser, useMuteUser } from "@/data/hooks"
import { failureAlert, getVerificationStatus } from "@/foundation"
import { dismissKeyboard } from "@/platform/keyboard"
import { Navigation } from "@/platform/navigation"
import { UserRow, type UserRowProps } from "./UserRow"
import { swipeableAction } from "./userActions"

/**
 * A user in a list, by their id. The row renders again when the stored user changes. A press opens
 * the profile, and swiping offers the profile, muting and a direct chat.
 */
export const LiveUserRow = memo(({ userId, hasAbout = false, ...rest }: LiveUserRowProps) => {
  const { data: user } = useGetUser({ id: userId }, hasNewDetails)
  const toggleMute = useMuteUser()
  const openProfile = () => {
    dismissKeyboard()
    Navigation.navigate("MemberProfile", { id: userId })
  }
  const actions: Record<string, () => unknown> = {
    [swipeableAction.INFO]: openProfile,
    // Visible at once, so the row doesn't wait for the answer.
    [swipeableAction.NOTIFICATION]: () => void toggleMute({ id: userId }).catch(failureAlert),
    [swipeableAction.MESSAGE]: () =>
      Navigation.navigate("DirectChat", { id: userId, isChosen: true }),
  }
  return (
    <UserRow
      {...rest}
      id={userId}
      visibleAs={user?.visibleAs ?? ""}
      avatar={user?.avatar}
      about={hasAbout ? user?.about : undefined}
      muted={user?.muted}
      isVerified={getVerificationStatus(user)}
      onPressItem={openProfile}
      onPressAction={({ action }) => actions[action.key]?.()}
    />
  )
})

export type LiveUserRowProps = Pick<
  UserRowProps,
  "isViewer" | "roleInformation" | "renderSecondaryInformation" | "onLongPress"
> & {
  userId: string
  /** Shows what the user has written about themselves below the name. */
  hasAbout?: boolean
}
