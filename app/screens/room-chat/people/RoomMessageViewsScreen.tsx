/*
 * Requests the viewers of a message and lists them under a header, which is visible before the
 * reply arrives. The reply holds only ids. They are turned into strings and looked up as users,
 * and each row then follows its own user.
 */
import { useApi, useAsync, useGetUsers, useLocale, useRouteParameters } from "@/data/hooks"
import { shouldUpdateCollection } from "@/foundation"
import { LiveUserRow, Screen, TitleHeader } from "@/ui"
import { messages } from "./messages"
import { PeopleList } from "./PeopleList"

/** Shows the people who have seen a message. */
export const RoomMessageViewsScreen = () => {
  useLocale()
  const { roomId, topicId, messageUUID } = useRouteParameters("RoomMessageViews")
  const getMessageViewers = useApi("getMessageViewers")
  const [reply] = useAsync(
    () => getMessageViewers({ roomId, topicId, messageUUID }),
    [roomId, topicId, messageUUID],
  )
  return (
    <Screen testID="room_message_views_screen">
      <TitleHeader
        title={messages.viewers()}
        backType="CROSS"
        testID="message_views_header"
        titleTestID="message_views_text"
      />
      {reply?.data && <Viewers ids={reply.data.map(String)} />}
    </Screen>
  )
}

/** Mount it when the ids are known, because missing users are fetched on mount. */
const Viewers = ({ ids }: { ids: readonly string[] }) => {
  const { data: users = [] } = useGetUsers({ ids }, hasOtherMembers)
  return (
    <PeopleList ids={users.map(({ id }) => id)} renderRow={(id) => <LiveUserRow userId={id} />} />
  )
}

/**
 * The list updates only when users are added or removed, as changes within a user are left to the
 * rows.
 */
const hasOtherMembers = shouldUpdateCollection(["insertions", "deletions"])
