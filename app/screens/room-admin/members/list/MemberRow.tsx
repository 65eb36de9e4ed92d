import { memo } from "react"
import { View } from "react-native"
import { common } from "@/foundation"
import { Icon, LiveUserRow, Loader, type StyleBlocks, Text, useStyles } from "@/ui"
import type { MemberRole } from "./listMembers"

/** A member with their role and, if it is known, their subscription. */
export const MemberRow = memo((props: MemberRowProps) => {
  const { id, role, isViewer, isChanging, plan, onLongPress } = props
  const [styles] = useStyles([blocks])
  return (
    <LiveUserRow
      userId={id}
      hasAbout
      isViewer={isViewer}
      onLongPress={isViewer ? undefined : onLongPress}
      roleInformation={
        (role || isViewer || isChanging) && (
          <View style={styles.role}>
            {isChanging && <Loader size="small" />}
            {role && <Text style={styles.text}>{common[role]()}</Text>}
            {isViewer && <Icon name="check-circle-filled" size={14} color="$neutralLighterColor" />}
          </View>
        )
      }
      renderSecondaryInformation={plan ? () => <Text style={styles.text}>{plan}</Text> : undefined}
    />
  )
})

type MemberRowProps = {
  id: string
  role?: MemberRole
  isViewer: boolean
  /** Their role is being changed, or they are being banned. */
  isChanging: boolean
  /** Shown instead of what the member has written about themselves. */
  plan?: string
  onLongPress: (id: string) => void
}

const blocks = {
  role: { flexDirection: "row", alignItems: "center", gap: 4 },
  text: { color: "$neutralColor", fontSize: "$smallFontSize" },
} satisfies StyleBlocks
