/*
 * Loads one invitation and its creator by id and passes them to the list row. Accepting only
 * navigates to the room, while declining calls the API and shows an alert if that fails. Rooms
 * passes just the id, so the row looks up the rest itself.
 */
import { memo, useCallback } from "react"
import { useApi, useApiWithState, useGetInvitation, useGetUser } from "@/data/hooks"
import { failureAlert } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { InvitationsList } from "@/ui"

/** An invitation to a room. The user can open the room or decline. */
export const InvitationsListItem = memo(({ invitationId }: { invitationId: string }) => {
  const invitation = useGetInvitation({ id: invitationId }).data
  // The creator's id is unknown until the invitation is there. The hook still has to run on each
  // render, so it gets undefined until then.
  const creator = useGetUser({ id: invitation?.creatorId }).data
  const [declineInvitation, isDeclining] = useApiWithState(useApi("declineInvitation"))
  const decline = useCallback(
    async (event: { id: string; roomId: string }) => {
      // A failure arrives as the second element of the result, so it's checked here instead of
      // being caught.
      const [, failure] = await declineInvitation(event)
      if (failure) failureAlert(failure)
    },
    [declineInvitation],
  )
  // This return must stay below the hooks, since React needs the same hooks in the same order on
  // each render.
  if (!invitation) return null
  return (
    <InvitationsList.VerticalListItem
      id={invitation.id}
      roomId={invitation.roomId ?? ""}
      name={invitation.name}
      image={invitation.image}
      type={invitation.type}
      isOfficial={invitation.isOfficial}
      userName={creator?.visibleAs}
      isDeclining={isDeclining}
      onPressAccept={openRoom}
      onPressDecline={decline}
    />
  )
})

/** Opens a preview of the room, in which the user can join it. */
const openRoom = ({ roomId }: { roomId: string }) => {
  Navigation.navigate("RoomChat", { roomId })
}
