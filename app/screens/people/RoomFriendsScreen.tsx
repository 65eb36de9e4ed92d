/*
 * Lists friends that the previous screen hands over as route parameters, under a headline with
 * their number and the room's name. Nothing is loaded here, so the list is as current as the
 * navigation that opened it. Pressing a person leads to the profile.
 */
import { useMemo } from "react"
import { View } from "react-native"
import { Navigation, useRouteParameters } from "@/platform/navigation"
import { PickerScreen, type StyleBlocks, Text, UsersList, useStyles } from "@/ui"
import { texts } from "./texts"

/** The people in a room whom the viewer follows. */
export const RoomFriendsScreen = () => {
  const { friends, roomName } = useRouteParameters("RoomFriends")
  const [styles] = useStyles([blocks])
  // The picker takes sections, so all friends go into one. The memo keeps the same array until
  // `friends` changes, instead of a new one in each render.
  const sections = useMemo(() => [{ items: friends }], [friends])
  return (
    <PickerScreen
      testIDs={{
        screen: "room_friends_screen",
        header: "room_friends_screen_header",
        list: "room_friends_list",
      }}
      title={texts.myFriends()}
      sections={sections}
      renderItem={({ id, visibleAs, avatar, about }) => (
        <UsersList.VerticalListItem
          id={id}
          visibleAs={visibleAs}
          avatar={avatar}
          about={about}
          onPressItem={openProfile}
        />
      )}
      listHeader={
        <View style={styles.headline}>
          <Text style={styles.text}>
            {`${friends.length} ${texts.yourFriendsIn()} "${roomName}"`}
          </Text>
        </View>
      }
    />
  )
}

/**
 * Needs nothing from the component, so it stays the same function across renders.
 */
const openProfile = ({ id }: { id: string }) => Navigation.navigate("MemberProfile", { id })

const blocks = {
  headline: { padding: 16 },
  text: { color: "$neutralColor", fontSize: "$smallUpFontSize" },
} satisfies StyleBlocks
