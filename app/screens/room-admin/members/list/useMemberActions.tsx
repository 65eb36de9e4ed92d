import { useRef } from "react"
import { View } from "react-native"
import { useApi, useMuteUser } from "@/data/hooks"
import { canBan, canManageMembers } from "@/data/permissions"
import type { Room, User } from "@/data/protocol"
import { common, failureAlert, user as texts } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import {
  Button,
  Icon,
  type MemberPopupActions,
  type StyleBlocks,
  Text,
  Toggle,
  useStyles,
} from "@/ui"

/** Returns the actions of the popup of a member. They follow the viewer's current permissions. */
export const useMemberActions = ({ room, viewer }: { room: Room; viewer: User }) => {
  const changeAdmins = useApi("changeAdmins")
  const changeAssistants = useApi("changeAssistants")
  const banMember = useApi("banMember")
  const unbanMember = useApi("unbanMember")
  const followUser = useApi("followUser")
  const unFollowUser = useApi("unFollowUser")
  const toggleMute = useMuteUser()
  const running = useRef(new Set<string>())
  const roomId = room.id

  /** Tells the user if the request fails. Until it has ended, further changes of the member wait. */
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

  return (member: User): MemberPopupActions => {
    const { id: userId, isFavorite, muted } = member
    const toggleFollowing = isFavorite ? unFollowUser : followUser
    return {
      global: [
        {
          title: (
            <FollowButton
              isFollowed={isFavorite}
              onPress={() => change(userId, () => toggleFollowing({ userId }))}
            />
          ),
        },
        {
          title: (
            <MuteSwitch
              isMuted={muted}
              onChange={() => toggleMute({ id: userId }).catch(failureAlert)}
            />
          ),
        },
        {
          title: texts.direct(),
          isClosed: true,
          touchableProps: { onPress: () => Navigation.navigate("DirectChat", { id: userId }) },
        },
      ],
      local: canManageMembers({ room, viewer }) ? listRoomActions(member) : undefined,
    }
  }
}

const FollowButton = ({ isFollowed, onPress }: { isFollowed: boolean; onPress: () => void }) => (
  <Button
    rounded
    color="primary"
    icon={
      <Icon
        name={isFollowed ? "check-bold" : "plus-bold"}
        size={isFollowed ? 16 : 12}
        color="#fff"
      />
    }
    title={isFollowed ? common.following() : common.follow()}
    onPress={onPress}
    titleStyle={blocks.follow}
  />
)

const MuteSwitch = ({ isMuted, onChange }: { isMuted: boolean; onChange: () => void }) => {
  const [styles] = useStyles([blocks])
  return (
    <View style={styles.line}>
      <Text style={styles.text}>{texts.mute()}</Text>
      <Toggle accessibilityLabel={texts.mute()} defaultValue={isMuted} onChange={onChange} />
    </View>
  )
}

const blocks = {
  follow: { fontSize: "$smallFontSize", textTransform: "uppercase" },
  line: { flexDirection: "row", alignItems: "center", justifyContent: "space-between", gap: 8 },
  text: { flexShrink: 1, color: "$darkColor", fontSize: "$middleFontSize" },
} satisfies StyleBlocks
