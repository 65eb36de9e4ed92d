import { useApi, useAsync, useGetUsers, useLocale, useRouteParameters } from "@/data/hooks"
import { shouldUpdateCollection } from "@/foundation"
import { Screen } from "@/ui"
import { messages } from "./messages"
import { PeopleHeader } from "./PeopleHeader"
import { PeopleList } from "./PeopleList"
import { RoomMessageViewsListItem } from "./RoomMessageViewsListItem"

/** Who has seen a message. */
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
      <PeopleHeader title={messages.viewers()} name="message_views" />
      {reply?.data && <Viewers ids={reply.data.map(String)} />}
    </Screen>
  )
}

/** Mounted once they are known, so that those not stored are fetched. */
const Viewers = ({ ids }: { ids: readonly string[] }) => {
  const { data: users = [] } = useGetUsers({ ids }, hasOtherMembers)
  return (
    <PeopleList
      ids={users.map(({ id }) => id)}
      renderRow={(id) => <RoomMessageViewsListItem userId={id} />}
    />
  )
}

const hasOtherMembers = shouldUpdateCollection(["insertions", "deletions"])
