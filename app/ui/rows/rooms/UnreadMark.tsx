import { controls } from "@/foundation"
import { Badge, type BadgeProps } from "../../components/Badge"

/** Marks a room with unread messages. Their number isn't known until the room has been opened. */
export const UnreadMark = ({ isMuted, style }: UnreadMarkProps) => (
  <Badge
    value=" "
    accessibilityLabel={controls.unread()}
    badgeStyle={{ backgroundColor: isMuted ? "$neutralLighterColor" : "$primaryColor" }}
    style={style}
  />
)

type UnreadMarkProps = Pick<BadgeProps, "style"> & { isMuted?: boolean }
