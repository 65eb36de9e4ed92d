import { common } from "@/foundation"
import { Badge, type BadgeProps } from "../../components/Badge"

/** That there is something unread; how much, only those hear who don't see it. */
export const UnreadMark = ({ count, isMuted, style }: UnreadMarkProps) => (
  <Badge
    value=" "
    accessibilityLabel={common.unreadMessages(count)}
    badgeStyle={{ backgroundColor: isMuted ? "$neutralLighterColor" : "$primaryColor" }}
    style={style}
  />
)

type UnreadMarkProps = Pick<BadgeProps, "style"> & { count: number; isMuted?: boolean }
