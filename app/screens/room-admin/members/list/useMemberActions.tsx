import { useRef } from "react"
import { useApi } from "@/data/hooks"
import { canBan, canManageMembers } from "@/data/permissions"
import type { Room, User } from "@/data/protocol"
import { common, failureAlert, user as texts } from "@/foundation"
import { type MemberPopupActions, personalActions } from "@/ui"

/** Returns the actions of the popup of a member. They follow the viewer's current permissions. */
export const useMemberActions = ({ room, viewer }: { room: Room; viewer: User }) => {
  const changeAdmins = useApi("changeAdmins")
  const changeAssistants = useApi("changeAssistants")
  const banMember = useApi("banMember")
  const unbanMember = useApi("unbanMember")
  const running = useRef(new Set<string>())
  const roomId = room.id

  /** Tells the user if the request fails. Until it ends, other changes of this member are ignored. */
  const change = async (memberId: string, request: () => Promise<unknown>) => {
    if (running.current.has(memberId)) return
    running.current.add(memberId)
    try {
      await request()
    } catch (failure) {
      failureAlert(failure)
    } finally {
      running.current.delete(memberId)
    }
  }

  const listRoomActions = ({ id }: User) => {
    const action = (title: string, request: () => Promise<unknown>) => ({
      title,
      isClosed: true,
      touchableProps: { onPress: () => change(id, request) },
    })
    const ids = [id]
    const [isAdmin, isAssistant] = [room.admins.includes(id), room.assistants.includes(id)]
    if (room.banned.includes(id))
      return [action(texts.unban(), () => unbanMember({ roomId, memberId: id }))]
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

  return (member: User): MemberPopupActions => ({
    global: personalActions(member),
    local: canManageMembers({ room, viewer }) ? listRoomActions(member) : undefined,
  })
}
