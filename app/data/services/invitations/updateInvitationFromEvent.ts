import type { FrameHead, Invitation, RecordValues } from "@/data/protocol"
import { EventType } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import type { Api } from "../Api"

export type ReceivedInvitation = RecordValues<Invitation> & { id: string; creatorId: string }

export const updateInvitationFromEvent = async (
  api: Api,
  received: ReceivedInvitation,
  frame: FrameHead,
): Promise<void> => {
  const { db, socket } = api
  if (!received?.id) return
  const { id, creatorId } = received
  if (frame.event === EventType.INVITATION_DECLINED) db.delete("Invitation", id)
  if (frame.event !== EventType.INVITATION_CREATED) return

  db.safeSave("Invitation", received)
  try {
    const [known, fetch] = api.getUser({ id: creatorId })
    if (!known) await fetch?.()
    const creator = db.getById("User", creatorId)
    const invitation = db.getById("Invitation", id)
    if (creator && !creator.muted && invitation)
      api.showInvitationNotification({ invitation, creator, payload: { ...frame, data: received } })
  } catch (error) {
    // The invitation is stored. Only its notification needs the sender.
    ignoreUnreachable("announce an invitation")(error)
  }
  socket?.confirmMessage({ sourceEvent: frame.event, sourceId: id })
}
