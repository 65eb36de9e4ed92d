import { controls } from "@/foundation"
import { Badge, type BadgeProps } from "../../components/Badge"

/** That there is something unread. How much isn't known before the room has been opened. */
export const UnreadMark = ({ isMuted, style }: UnreadMarkProps) => (
  <Badge
    value=" "
    accessibilityLabel={controls.unread()}
    badgeStyle={{ backgroundColor: isMuted ? "$neutralLighterColor" : "$primaryColor" }}
    style={style}
  />
)

type UnreadMarkProps = Pick<BadgeProps, "style"> & { isMuted?: boolean }
