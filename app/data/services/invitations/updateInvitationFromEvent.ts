import { cast, InvitationDatabaseJSONSchema, type SocketFrame } from "@/data/protocol"
import { EventType } from "@/foundation"
import type { Api } from "../Api"

export const updateInvitationFromEvent = async (
  api: Api,
  data: unknown,
  frame: Omit<SocketFrame, "data">,
): Promise<void> => {
  const { db, socket } = api
  const received = cast(InvitationDatabaseJSONSchema, data)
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
  } catch {
    // Without its sender the invitation stands in the list all the same.
  }
  socket?.confirmMessage({ sourceEvent: frame.event, sourceId: id })
}
