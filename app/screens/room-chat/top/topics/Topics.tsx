import { useMemo } from "react"
import { ScrollView, type ViewProps } from "react-native"
import { useGetTopics, useLocale } from "@/data/hooks"
import type { Room, User } from "@/data/protocol"
import { DEFAULT_TOPIC_ID, RoomType, SCALE, SERVICE_TOPIC_IDS, TopicsType } from "@/foundation"
import { type StyleBlocks, useStyles } from "@/ui"
import { useTellingTopic } from "../useTellingTopic"
import { Button } from "./Button"
import { describeStrip } from "./describeStrip"
import { type RoomOfTopic, Topic } from "./Topic"
import { useStripPlace } from "./useStripPlace"

/** The topics of a room side by side, above its messages. */
export const Topics = ({ room, viewer, topicId = DEFAULT_TOPIC_ID, ...rest }: TopicsProps) => {
  const [styles] = useStyles([blocks])
  useLocale()
  const { id: roomId } = room
  const { data: topics = [] } = useGetTopics({ roomId, type: TopicsType.ALL })
  const strip = describeStrip({ room, viewer, topics, topicId })
  const tabIds = [...(strip.hasShop ? SERVICE_TOPIC_IDS : [DEFAULT_TOPIC_ID]), ...strip.shownIds]
  const { isCurrentAtEnd } = strip
  const { list, follow } = useStripPlace({ roomId, topicId, tabIds, isCurrentAtEnd })
  useTellingTopic(roomId, topicId)

  const tab = { room: useRoomOfTopic(room, viewer), viewerId: viewer.id }
  return (
    <ScrollView
      {...rest}
      ref={list}
      horizontal
      role="tablist"
      keyboardShouldPersistTaps="handled"
      onContentSizeChange={follow}
      onLayout={follow}
      showsHorizontalScrollIndicator={false}
      style={styles.strip}
      contentContainerStyle={styles.content}
    >
      {tabIds.map((id) => (
        <Topic key={id} {...tab} topicId={id} isActive={id === topicId} />
      ))}
      <Button
        roomId={roomId}
        isEmptyTopics={strip.isEmptyTopics}
        allowedToAddTopics={strip.allowedToAddTopics}
      />
    </ScrollView>
  )
}

type TopicsProps = Pick<ViewProps, "testID"> & {
  room: Room
  viewer: Pick<User, "id">
  /** The current one. */
  topicId?: string
}

const useRoomOfTopic = (room: Room, viewer: Pick<User, "id">): RoomOfTopic => {
  const { id, type, muted, isPeeked } = room
  const isAdmin = type !== RoomType.NOTIFICATION_CHANNEL && room.admins.includes(viewer.id)
  return useMemo(
    () => ({ id, type, muted, isPeeked, isAdmin }),
    [id, type, muted, isPeeked, isAdmin],
  )
}

const blocks = {
  strip: {
    flexGrow: 0,
    flexShrink: 0,
    height: 45 * SCALE,
    zIndex: 1,
    borderBottomWidth: 0.5,
    borderBottomColor: "$neutralLighterColor",
    backgroundColor: "#fff",
    // Drawn further than its start, it opens the list of topics; the browser has no part in that.
    overscrollBehavior: "contain",
  },
  content: { alignItems: "stretch", paddingHorizontal: 8 },
} satisfies StyleBlocks
