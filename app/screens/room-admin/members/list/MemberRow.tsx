import { memo } from "react"
import { View } from "react-native"
import { common } from "@/foundation"
import { Icon, LiveUserRow, type StyleBlocks, Text, useStyles } from "@/ui"
import type { MemberRole } from "./listMembers"

/** A member with their role and, if it is known, their subscription. */
export const MemberRow = memo(({ id, role, isViewer, plan, onLongPress }: MemberRowProps) => {
  const [styles] = useStyles([blocks])
  return (
    <LiveUserRow
      userId={id}
      hasAbout
      isViewer={isViewer}
      onLongPress={isViewer ? undefined : onLongPress}
      roleInformation={
        (role || isViewer) && (
          <View style={styles.role}>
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
  /** Shown instead of what the member has written about themselves. */
  plan?: string
  onLongPress: (id: string) => void
}

const blocks = {
  role: { flexDirection: "row", alignItems: "center", gap: 4 },
  text: { color: "$neutralColor", fontSize: "$smallFontSize" },
} satisfies StyleBlocks
