/*
 * Draws a row with a room's picture, name, unread count and either its newest message or an
 * invitation, and adds swipe actions to it. The same content goes into a plain view for an
 * invitation and into a pressable one otherwise, so an invitation can be swiped but not opened.
 * Presses and actions are reported to the parent with the room's id; the row keeps no state of its
 * own.
 */
import { memo, type ReactNode } from "react"
import { View } from "react-native"
import { getTopicDisplayName, invitation, RoomType, SCALE } from "@/foundation"
import {
  Badge,
  Icon,
  LastMessage,
  type LastMessageProps,
  RoomAvatar,
  RoomName,
  roomActions,
  type StyleBlocks,
  type SwipeAction,
  type SwipeActionEvent,
  SwipeableRow,
  Text,
  TouchableHighlight,
  useMessageTime,
  useStyles,
  withPressHandler,
} from "@/ui"
import { findCompanion, type RoomMember } from "./findCompanion"

/** A room, or an invitation to one. */
export const RenderedGroupsListItem = memo((props: GroupsListItemProps) => {
  const { id, type, muted = false, invited = false, onPressItem, onPressAction } = props
  const [styles] = useStyles([blocks])
  const companion = findCompanion(props)
  // The companion is used if there is one, otherwise the room's own name and image. The choice is
  // made once for both fields: a companion without a picture doesn't get the room's image.
  const { name, avatar: image } = companion ?? { name: props.name, avatar: props.image }
  // Sums over the topics, counting a missing counter as 0: 2, null and 3 give 5. Without topics
  // the result is undefined. Boolean() hides the badge for both undefined and 0, and keeps a 0
  // from being rendered as bare text.
  const unread = props.topics?.reduce((sum, { unreadCounter }) => sum + (unreadCounter ?? 0), 0)
  const topic = props.lastMessage?.topic?.name
  const content = (
    <>
      <RoomAvatar name={name} image={image} />
      <View style={styles.lines}>
        <RoomName name={name} type={type === RoomType.CHANNEL ? type : undefined}>
          {muted && <Icon name="volume-off" size={12} color="$neutralColor" />}
          {Boolean(unread) && (
            <Badge
              value={unread}
              badgeStyle={muted ? blocks.mutedBadge : blocks.badge}
              style={styles.atEnd}
            />
          )}
        </RoomName>
        {topic && (
          <Text numberOfLines={1} style={styles.topic}>{`#${getTopicDisplayName(topic)}`}</Text>
        )}
        {invited ? <Invitation {...props} /> : <Newest {...props} />}
      </View>
    </>
  )
  return (
    <View>
      <SwipeableRow
        rightActions={withPressHandler(actionsOf(muted), (action) =>
          onPressAction?.({ id, action }),
        )}
      >
        {invited ? (
          <View style={styles.row}>{content}</View>
        ) : (
          <TouchableHighlight onPress={() => onPressItem?.({ id })} style={styles.row}>
            {content}
          </TouchableHighlight>
        )}
      </SwipeableRow>
      {props.renderCustomActions?.(props)}
    </View>
  )
})

export type GroupsListItemProps = {
  id: string
  name?: string | null
  image?: string | null
  type?: RoomType | null
  topics?: readonly { unreadCounter?: number | null }[]
  muted?: boolean
  /** Whether the viewer is invited to the room, by `invitedBy`. */
  invited?: boolean
  invitedBy?: string
  lastMessage?: Omit<LastMessageProps, "style"> & {
    /** In ISO 8601, like `modified`, which is used if `created` is missing. */
    created?: string
    modified?: string
    topic?: { name?: string | null } | null
  }
  members?: readonly (RoomMember | null | undefined)[]
  viewer?: { id: string } | null
  onPressItem?: (event: { id: string }) => void
  onPressAction?: (event: SwipeActionEvent) => void
  /** The result is shown below the row. */
  renderCustomActions?: (props: GroupsListItemProps) => ReactNode
}

const Invitation = ({ type, invitedBy = "" }: GroupsListItemProps) => {
  const [styles] = useStyles([blocks])
  // Any type but CHANNEL, also a missing one, gets the text for groups.
  const invite = type === RoomType.CHANNEL ? invitation.inviteToChannel : invitation.inviteToGroup
  return (
    <Text numberOfLines={1} style={styles.note}>
      {invite({ userName: invitedBy })}
    </Text>
  )
}

/**
 * The default covers a room without a last message: all fields are then undefined, and the time
 * hook is still called, as hooks must run in every render.
 */
const Newest = ({ lastMessage = {} }: GroupsListItemProps) => {
  const { created, modified, type, state, content, creatorName } = lastMessage
  const [styles] = useStyles([blocks])
  const time = useMessageTime(created ?? modified)
  return (
    <View style={styles.line}>
      <View style={styles.preview}>
        <LastMessage type={type} state={state} content={content} creatorName={creatorName} />
      </View>
      <Text style={styles.time}>{time}</Text>
    </View>
  )
}

/**
 * Keys are paired with the actions by position, so roomActions must return the info action first
 * and the mute action second, and no more than these two. For a muted room the keys are "info" and
 * "unmute". The ! only quiets the type check; a third action would get an undefined key.
 */
const actionsOf = (muted: boolean): SwipeAction[] => {
  const keys = ["info", muted ? "unmute" : "mute"]
  return roomActions({ muted }).map((action, index) => ({ ...action, key: keys[index]! }))
}

const blocks = {
  row: {
    flexDirection: "row",
    alignItems: "center",
    gap: 12,
    minHeight: 70 * SCALE,
    paddingVertical: 8,
    paddingHorizontal: 16,
    backgroundColor: "#fff",
  },
  lines: { flex: 1, minWidth: 0, gap: 2 },
  badge: { backgroundColor: "$primaryColor" },
  mutedBadge: { backgroundColor: "$neutralLighterColor" },
  atEnd: { marginLeft: "auto" },
  topic: { color: "$darkColor", fontSize: "$smallFontSize", fontWeight: "600" },
  note: { color: "$neutralColor", fontSize: "$smallFontSize" },
  line: { flexDirection: "row", alignItems: "baseline", gap: 8 },
  preview: { flex: 1, alignItems: "flex-start" },
  time: { color: "$neutralColor", fontSize: "$tinyFontSize" },
} satisfies StyleBlocks
