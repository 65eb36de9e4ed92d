/*
 * Lists the unfollowed or the deleted topics of a room, depending on the route's `mode`. The query
 * returns both kinds together, and `selectInactive` keeps the one asked for. Each row gets the
 * mode too, so that pressing it opens the topic in `RoomChatInactiveTopic`.
 */
import { useGetRoom, useGetTopics, useGetViewer } from "@/data/hooks"
import { canRestoreTopics } from "@/data/permissions"
import { InactiveTopicType, SCALE, TopicsType } from "@/foundation"
import { SteadyList } from "@/platform/lists"
import { useRouteParameters } from "@/platform/navigation"
import { EmptyData, SettingsScreen } from "@/ui"
import { selectInactive } from "./selectInactive"
import { TopicListItem } from "./TopicListItem"
import { texts } from "./texts"

/** The topics that the viewer no longer follows, or the deleted ones for those who can restore them. */
export const RoomInactiveTopicsScreen = () => {
  // A route without a mode shows the deleted topics, so the permission to restore them is checked.
  const { roomId, mode = InactiveTopicType.DELETED } = useRouteParameters("RoomInactiveTopics")
  const { data: room, loading } = useGetRoom({ id: roomId })
  const { data: viewer } = useGetViewer()
  const { data: inactive = [] } = useGetTopics({ roomId, type: TopicsType.INACTIVE })
  const isUnfollowed = mode === InactiveTopicType.UNFOLLOWED
  // Unfollowed topics need no permission. Viewers who can't restore topics get the same message
  // for deleted ones as if there were none.
  const isAllowed = room && viewer && (isUnfollowed || canRestoreTopics({ room, viewer }))
  const topics = selectInactive(inactive, mode)
  return (
    <SettingsScreen
      testID="room_unfollowed_topics_screen"
      title={isUnfollowed ? texts.unfollowedTopics() : texts.deletedTopics()}
      loading={!room && loading}
      isScrolling={false}
    >
      {isAllowed && topics.length > 0 ? (
        <SteadyList
          data-testid="topics_list"
          data={topics}
          extraData={room}
          keyExtractor={({ id }) => id}
          renderItem={({ item }) => (
            <TopicListItem topicId={item.id} room={room} viewer={viewer} inactiveMode={mode} />
          )}
          estimatedItemSize={ROW_HEIGHT}
          style={FILLING}
        />
      ) : (
        <EmptyData
          iconName="hashtag-bold"
          description={isUnfollowed ? texts.allFollowed() : texts.noneDeleted()}
        />
      )}
    </SettingsScreen>
  )
}

const ROW_HEIGHT = 64 * SCALE
/**
 * Kept outside the component, so that the list gets the same object at each render.
 */
const FILLING = { flex: 1 }
