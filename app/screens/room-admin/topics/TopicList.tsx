/*
 * Lists a room's active topics between a row for adding one and the rows that sum up the inactive
 * ones. Active and inactive topics come from two queries, and the search narrows only the first,
 * so the rows at both ends stay during a search. Permissions decide about the row for adding and
 * the one for deleted topics. Each `TopicListItem` gets a topic's id and fetches the details
 * itself.
 */
import { useMemo } from "react"
import { useGetTopics } from "@/data/hooks"
import { canCreateTopic, canRestoreTopics } from "@/data/permissions"
import type { Room, User } from "@/data/protocol"
import {
  getTopicDisplayName,
  hasOtherRecords,
  InactiveTopicType,
  SCALE,
  TopicsType,
} from "@/foundation"
import { SteadyList } from "@/platform/lists"
import { Navigation } from "@/platform/navigation"
import { LinkRow, NoResults, RenderedSeparator } from "@/ui"
import { InactiveTopicsRow } from "./InactiveTopicsRow"
import { selectInactive } from "./selectInactive"
import { TopicListItem } from "./TopicListItem"
import { texts } from "./texts"

/** The active topics. A search filters them by name. The inactive ones are summed up at the end. */
export const TopicList = ({ room, viewer, searchText }: TopicListProps) => {
  const roomId = room.id
  const { data: topics = [] } = useGetTopics({ roomId }, hasOtherRecords)
  const { data: inactive = [] } = useGetTopics({ roomId, type: TopicsType.INACTIVE })
  // Matches any part of the displayed name, ignoring case: `gener` finds General.
  const found = useMemo(() => {
    const searched = searchText.toLowerCase()
    return topics.filter(({ name }) => getTopicDisplayName(name).toLowerCase().includes(searched))
  }, [topics, searchText])

  const inRoom = { room, viewer }
  const unfollowed = selectInactive(inactive, InactiveTopicType.UNFOLLOWED)
  // Without the permission the list is empty, which also leaves out the row and the separator in
  // the footer.
  const deleted = canRestoreTopics(inRoom)
    ? selectInactive(inactive, InactiveTopicType.DELETED)
    : []
  const addTopic = () => Navigation.navigate("RoomAddTopic", { roomId })
  // The rows depend on the room as well as on `data`, so it is passed as `extraData` to have them
  // follow changed rights. The message about missing results appears only during a search.
  return (
    <SteadyList
      searchText={searchText}
      data-testid="topics_list"
      data={found}
      extraData={room}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) => <TopicListItem topicId={item.id} room={room} viewer={viewer} />}
      estimatedItemSize={ROW_HEIGHT}
      ListHeaderComponent={
        canCreateTopic(inRoom) ? (
          <LinkRow
            text={`#${texts.newTopic()}`}
            description={texts.newTopicHint()}
            icon="plus-bold"
            onPress={addTopic}
            testID="add_new_topic"
            buttonTestID="add_new_topic_button"
          />
        ) : undefined
      }
      ListEmptyComponent={searchText ? <NoResults /> : undefined}
      ListFooterComponent={
        <>
          {unfollowed.length > 0 && (
            <InactiveTopicsRow
              roomId={roomId}
              mode={InactiveTopicType.UNFOLLOWED}
              topics={unfollowed}
            />
          )}
          {unfollowed.length > 0 && deleted.length > 0 && <RenderedSeparator />}
          {deleted.length > 0 && (
            <InactiveTopicsRow roomId={roomId} mode={InactiveTopicType.DELETED} topics={deleted} />
          )}
        </>
      }
      style={FILLING}
    />
  )
}

type TopicListProps = { room: Room; viewer: User; searchText: string }
const ROW_HEIGHT = 64 * SCALE
const FILLING = { flex: 1 }
