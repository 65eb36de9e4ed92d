import { View } from "react-native"
import { useApi } from "@/data/hooks"
import type { User } from "@/data/protocol"
import { SCALE } from "@/foundation"
import { useAsync } from "../../hooks"
import { type StyleBlocks, useStyles } from "../../theme"
import { RenderedSeparator } from "../RenderedSeparator"
import { Action, type ActionProps } from "./Action"
import { MemberHeader } from "./MemberHeader"

/** The content of the popup. It asks the server when the member was last seen. */
export const WrapperMemberPopup = ({ member, getActions, onClose }: WrapperMemberPopupProps) => {
  const [styles] = useStyles([blocks])
  const getUsersLastSeen = useApi("getUsersLastSeen")
  const [reply] = useAsync(() => getUsersLastSeen({ ids: [member.id] }))
  const lastSeen = reply ? reply.data?.[0]?.lastSeen : member.lastSeen
  const { global = [], local } = getActions?.(member) ?? {}
  const draw = (actions: readonly ActionProps[]) =>
    actions.map((action, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: actions have no id, and their order is fixed
      <Action key={index} {...action} onClose={onClose} />
    ))
  return (
    <View style={styles.card}>
      <MemberHeader member={member} lastSeen={lastSeen} onClose={onClose} />
      {draw(global)}
      {local && <RenderedSeparator />}
      {local && draw(local)}
    </View>
  )
}

export type WrapperMemberPopupProps = {
  member: User
  getActions?: (member: User) => MemberPopupActions | undefined
  onClose: () => void
}

export type MemberPopupActions = {
  global: readonly ActionProps[]
  /** Actions that the viewer's rights in the room allow. Shown below a separator. */
  local?: readonly ActionProps[]
}

const blocks = {
  card: {
    width: 240 * SCALE,
    maxWidth: "100%",
    borderRadius: 6,
    backgroundColor: "#fff",
    overflow: "hidden",
  },
} satisfies StyleBlocks
