import { LegendList } from "@legendapp/list/react-native"
import { memo } from "react"
import { View } from "react-native"
import { useGetTopics, useGetUser } from "@/data/hooks"
import { canInvite } from "@/data/permissions"
import type { Room, User } from "@/data/protocol"
import { RoomType, SCALE, topicState, UserType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { RenderedMembersHorizontalListHeaderComponent as Counters, UsersList } from "@/ui"

/** The numbers of topics and members, a button to add members, and the pictures of the members. */
export const RoomPeople = ({ room, viewer }: { room: Room; viewer: User }) => {
  const { id: roomId, type, members, membersCount } = room
  // All, not only the active ones. The room's own list also contains the topics of comments.
  const { data: topics } = useGetTopics({ roomId, type: undefined })
  const isGuest = viewer.type === UserType.GUEST
  const addMembers = () =>
    Navigation.navigate("MembersAdd", { path: "RoomInfo", props: { roomId } })
  return (
    <LegendList
      data-testid="watchers_list"
      horizontal
      data={isGuest ? [] : members}
      keyExtractor={(id) => id}
      renderItem={({ item }) => <Member userId={item} />}
      ListHeaderComponent={
        <View style={ALIGNED}>
          <Counters
            topics={topics?.filter(({ state }) => state !== topicState.DELETED).length}
            members={membersCount ?? 1}
            isOneOnOne={type === RoomType.DIRECT || type === RoomType.SUPPORT}
            onTopicsPress={() => Navigation.navigate("RoomTopics", { roomId })}
            onMembersPress={
              isGuest ? undefined : () => Navigation.navigate("RoomMemberList", { roomId })
            }
            onAdd={canInvite({ room, viewer }) ? addMembers : undefined}
          />
        </View>
      }
      estimatedItemSize={TILE}
      showsHorizontalScrollIndicator={false}
      style={STRIP}
    />
  )
}

const Member = memo(({ userId }: { userId: string }) => {
  const { data: user } = useGetUser({ id: userId })
  return (
    <UsersList.HorizontalListItem
      id={userId}
      visibleAs={user?.visibleAs}
      avatar={user?.avatar}
      onPressItem={openProfile}
    />
  )
})

const openProfile = ({ id }: { id: string }) => Navigation.navigate("MemberProfile", { id })

const TILE = 24 + 40 * SCALE
const STRIP = { height: TILE + 16 }
/** Puts the first circle, which is 12 points inside its tile, below the other contents. */
const ALIGNED = { paddingLeft: 4 }
