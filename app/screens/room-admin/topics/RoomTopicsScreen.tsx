/*
 * Puts together a header with `RoomTitle`, a search field and `TopicList`. The typed text is held
 * here and passed down to the list, which does the filtering. The list needs both the room and the
 * viewer; without them a loader shows while the room is loading, and `UnknownRoom` otherwise.
 */
import { useState } from "react"
import { View } from "react-native"
import { hasNewDetails, useGetRoom, useGetViewer, useSyncMessages } from "@/data/hooks"
import { useRouteParameters } from "@/platform/navigation"
import { Header, InputSearch, Loader, Screen, type StyleBlocks, useStyles } from "@/ui"
import { UnknownRoom } from "../UnknownRoom"
import { RoomTitle } from "./RoomTitle"
import { TopicList } from "./TopicList"

/** The topics of a room with their latest messages. */
export const RoomTopicsScreen = () => {
  const [styles] = useStyles([blocks])
  const { roomId } = useRouteParameters("RoomTopics")
  useSyncMessages({ roomId })
  const { data: room, loading } = useGetRoom({ id: roomId }, hasNewDetails)
  const { data: viewer } = useGetViewer()
  const [searchText, setSearchText] = useState("")
  // The data is checked before `loading`, so a room that is already there stays visible while it
  // is fetched again.
  return (
    <Screen testID="room_topics_screen">
      <Header
        backType="ARROW"
        testID="room_topics_header"
        centerComponent={room && <RoomTitle room={room} />}
      />
      {room && viewer ? (
        <>
          <View style={styles.search}>
            <InputSearch onChangeText={setSearchText} testID="search_input" />
          </View>
          <TopicList room={room} viewer={viewer} searchText={searchText} />
        </>
      ) : loading ? (
        <Loader />
      ) : (
        <UnknownRoom id={roomId} />
      )}
    </Screen>
  )
}

const blocks = {
  search: { paddingVertical: 8, paddingHorizontal: 16 },
} satisfies StyleBlocks
