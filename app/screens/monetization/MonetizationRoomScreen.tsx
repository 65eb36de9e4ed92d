/*
 * Loads the room and the viewer, and renders `Features` only when both are there. `Features` then
 * fetches the earnings and the plans once for the whole screen and hands them down to the
 * sections. Which sections appear depends on the edition, except for the donations, which are in
 * each.
 */
import { useGetRoom, useGetViewer } from "@/data/hooks"
import { canMonetize } from "@/data/permissions"
import type { Room } from "@/data/protocol"
import { common, failureMessage, isHIX, isPelno } from "@/foundation"
import { useRouteParameters } from "@/platform/navigation"
import { ListStatus, SettingsScreen } from "@/ui"
import { DonationSection } from "./DonationSection"
import { ProductSection } from "./ProductSection"
import { SubscriptionSection } from "./SubscriptionSection"
import { useEarnings } from "./useEarnings"
import { usePlans } from "./usePlans"

/** Switches the paid features of a room on and off, and shows what each has earned. */
export const MonetizationRoomScreen = () => {
  const { roomId } = useRouteParameters("MonetizationRoom")
  // A room that is already known stays on the screen while it is fetched again, since `loading`
  // counts only without a room.
  const { data: room, loading } = useGetRoom({ id: roomId })
  const { data: viewer } = useGetViewer()
  return (
    <SettingsScreen title={common.monetize()} testID="monetization_room" loading={!room && loading}>
      {room && viewer && <Features room={room} isEditable={canMonetize({ room, viewer })} />}
    </SettingsScreen>
  )
}

/**
 * A component of its own, because its hooks need a loaded room and can't be called conditionally
 * in the parent.
 */
const Features = ({ room, isEditable }: { room: Room; isEditable: boolean }) => {
  const earnings = useEarnings(room.id)
  const plans = usePlans(room)
  // One message stands for both requests, and a failure of the earnings comes first. Reloading
  // therefore repeats both.
  const failure = earnings.failure ?? plans.failure
  const refresh = () => {
    earnings.refresh()
    plans.refresh()
  }
  const shared = { room, isEditable, earnings }
  return (
    <>
      {Boolean(failure) && (
        <ListStatus hasRows error={failureMessage(failure)} onReload={refresh} />
      )}
      {(isPelno || isHIX) && <ProductSection {...shared} />}
      <DonationSection {...shared} />
      {isPelno && <SubscriptionSection {...shared} plans={plans} />}
    </>
  )
}
