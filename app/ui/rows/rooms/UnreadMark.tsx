import { controls } from "@/foundation"
import { Badge, type BadgeProps } from "../../components/Badge"
import type { StyleBlocks } from "../../theme"

/** Marks a room with unread messages. Their number isn't known until the room has been opened. */
export const UnreadMark = ({ isMuted, style }: UnreadMarkProps) => (
  <Badge
    value=" "
    accessibilityLabel={controls.unread()}
    badgeStyle={isMuted ? blocks.muted : blocks.unread}
    style={style}
  />
)

type UnreadMarkProps = Pick<BadgeProps, "style"> & { isMuted?: boolean }

const blocks = {
  unread: { backgroundColor: "$primaryColor" },
  muted: { backgroundColor: "$neutralLighterColor" },
} satisfies StyleBlocks
