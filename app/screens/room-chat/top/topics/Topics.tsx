/*
 * Turns the room's topics into a scrolling row of tabs with a button after them. `describeStrip`
 * chooses the topics, and the ids built from its answer drive both the rendered tabs and
 * `useStripPlace`, which scrolls to the current one. The scroll view calls `follow` whenever its
 * own size or that of its content changes.
 */
import { ScrollView, View, type ViewProps } from "react-native"
import { useGetTopics } from "@/data/hooks"
import { DEFAULT_TOPIC_ID, SCALE, SERVICE_TOPIC_IDS, TopicsType } from "@/foundation"
import { type StyleBlocks, useStyles } from "@/ui"
import { useChat } from "../../ChatProvider"
import { useTopicEvents } from "../useTopicEvents"
import { Button } from "./Button"
import { describeStrip } from "./describeStrip"
import { Topic } from "./Topic"
import { useStripPlace } from "./useStripPlace"

/** The horizontal strip with the topics of the room. */
export const Topics = (props: Pick<ViewProps, "testID">) => {
  const chat = useChat()
  const { room } = chat
  const topicId = chat.topic.id
  const [styles] = useStyles([blocks])
  const { id: roomId } = room
  const { data: topics = [] } = useGetTopics({ roomId, type: TopicsType.ALL })
  const strip = describeStrip(chat, topics)
  // The fixed tabs come first, then at most ten others. With the current topic at index 12,
  // `shownIds` holds the first eight ids and then the current one, which makes it the last tab.
  const tabIds = [...(strip.hasShop ? SERVICE_TOPIC_IDS : [DEFAULT_TOPIC_ID]), ...strip.shownIds]
  const { isCurrentAtEnd } = strip
  // The order of `tabIds` has to match the rendered tabs, and their row has to stay the first
  // child of the scroll view, because the hook finds a tab by its index among the children of that
  // row.
  const { list, follow } = useStripPlace({ roomId, topicId, tabIds, isCurrentAtEnd })
  useTopicEvents(roomId, topicId)

  return (
    <ScrollView
      {...props}
      ref={list}
      horizontal
      keyboardShouldPersistTaps="handled"
      onContentSizeChange={follow}
      onLayout={follow}
      showsHorizontalScrollIndicator={false}
      style={styles.strip}
      contentContainerStyle={styles.content}
    >
      <View role="tablist" style={styles.tabs}>
        {tabIds.map((id) => (
          <Topic
            key={id}
            roomId={roomId}
            topicId={id}
            isActive={id === topicId}
            isRoomMuted={room.muted}
            isPeeked={room.isPeeked}
          />
        ))}
      </View>
      <Button
        roomId={roomId}
        isEmptyTopics={strip.isEmptyTopics}
        allowedToAddTopics={strip.allowedToAddTopics}
      />
    </ScrollView>
  )
}

/** Keeps the place of the strip before it is rendered. */
export const EmptyStrip = () => {
  const [styles] = useStyles([blocks])
  return <View style={styles.strip} />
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
  },
  tabs: { flexDirection: "row" },
  content: { alignItems: "stretch", paddingHorizontal: 8 },
} satisfies StyleBlocks
