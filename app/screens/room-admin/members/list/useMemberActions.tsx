/*
 * Offers what a viewer can do with a member and keeps track of the changes under way. `getActions`
 * is evaluated against the current room and viewer, and picks the room actions that fit the
 * member's present role. Pressing one runs its request through `change`, which marks the member
 * until the request has ended, and that mark withholds the room actions in the meantime.
 */
import { useState } from "react"
import { useApi } from "@/data/hooks"
import { canBan, canManageMembers } from "@/data/permissions"
import type { Room, User } from "@/data/protocol"
import { common, failureAlert, user as texts } from "@/foundation"
import { type MemberPopupActions, personalActions } from "@/ui"

/**
 * Returns the actions of the popup of a member, which follow the viewer's current permissions, and the
 * ids of the members who are being changed. Until that is done, the popup offers no other change.
 */
export const useMemberActions = ({ room, viewer }: { room: Room; viewer: User }) => {
  const changeAdmins = useApi("changeAdmins")
  const changeAssistants = useApi("changeAssistants")
  const banMember = useApi("banMember")
  const unbanMember = useApi("unbanMember")
  const [changing, setChanging] = useState<readonly string[]>([])
  const roomId = room.id

  /** Tells the user if the request fails. */
  const change = async (memberId: string, request: () => Promise<unknown>) => {
    // Builds on the latest state, because changes of several members can overlap.
    setChanging((ids) => [...ids, memberId])
    // The failure is handled here, so the next line also releases the member after a refused
    // request.
    await request().catch(failureAlert)
    setChanging((ids) => ids.filter((id) => id !== memberId))
  }

  const listRoomActions = ({ id }: User) => {
    const action = (title: string, request: () => Promise<unknown>) => ({
      title,
      isClosed: true,
      touchableProps: { onPress: () => change(id, request) },
    })
    const ids = [id]
    const [isAdmin, isAssistant] = [room.admins.includes(id), room.assistants.includes(id)]
    // A banned member can only be unbanned; roles are offered again after that.
    if (room.banned.includes(id))
      return [action(texts.unban(), () => unbanMember({ roomId, memberId: id }))]
    // A plain member is offered both roles, an admin only the removal of that role, and an
    // assistant only the removal of theirs. Somebody in both lists is treated as an assistant.
    // Refused entries are `false` and are filtered out at the end.
    return [
      !isAssistant &&
        action(isAdmin ? common.removeAdmin() : common.addAdmin(), () =>
          changeAdmins({ roomId, ids, isAdd: !isAdmin }),
        ),
      (isAssistant || !isAdmin) &&
        action(isAssistant ? common.removeAssistant() : common.addAssistant(), () =>
          changeAssistants({ roomId, ids, isAdd: !isAssistant }),
        ),
      canBan({ room, viewer, member: { id } }) &&
        action(texts.ban(), () => banMember({ roomId, memberId: id })),
    ].filter((offered) => offered !== false)
  }

  const getActions = (member: User): MemberPopupActions => {
    const canChange = canManageMembers({ room, viewer }) && !changing.includes(member.id)
    return {
      global: personalActions(member),
      local: canChange ? listRoomActions(member) : undefined,
    }
  }
  return { getActions, changing }
}
