/*
 * Requests the viewers of a message and shows a status with a reload action until `reply.data`
 * exists. The ids in the answer are then turned into strings and handed to `Viewers`, which looks
 * up the user records and draws a row for each one it gets.
 */
import { useReducer } from "react"
import { useApi, useGetUsers } from "@/data/hooks"
import { failureMessage, hasOtherRecords } from "@/foundation"
import { useRouteParameters } from "@/platform/navigation"
import { EmptyData, ListStatus, LiveUserRow, Screen, TitleHeader } from "@/ui"
import { useAsync } from "@/ui/hooks"
import { PeopleList } from "./PeopleList"
import { texts } from "./texts"

/** Shows the people who have seen a message. */
export const RoomMessageViewsScreen = () => {
  const { roomId, topicId, messageUUID } = useRouteParameters("RoomMessageViews")
  const getMessageViewers = useApi("getMessageViewers")
  // `reload` raises the count, say from 0 to 1, and as a dependency below it makes `useAsync` send
  // the request again.
  const [attempt, reload] = useReducer((count: number) => count + 1, 0)
  const [reply, failure, isLoading] = useAsync(
    () => getMessageViewers({ roomId, topicId, messageUUID }),
    [roomId, topicId, messageUUID, attempt],
  )
  return (
    <Screen testID="room_message_views_screen">
      <TitleHeader
        title={texts.viewers()}
        backType="CROSS"
        testID="message_views_header"
        titleTestID="message_views_text"
      />
      {reply?.data ? (
        <Viewers ids={reply.data.map(String)} />
      ) : (
        <ListStatus
          isLoading={isLoading}
          error={failure ? failureMessage(failure) : undefined}
          onReload={reload}
        />
      )}
    </Screen>
  )
}

/** Mount it when the ids are known, because missing users are fetched on mount. */
const Viewers = ({ ids }: { ids: readonly string[] }) => {
  const { data: users = [] } = useGetUsers({ ids }, hasOtherRecords)
  // Only an answer without ids shows the notice. If there are ids but no users yet, it would be
  // wrong to say that nobody has seen the message.
  return (
    <PeopleList
      ids={users.map(({ id }) => id)}
      renderRow={(id) => <LiveUserRow userId={id} />}
      empty={
        ids.length === 0 ? (
          <EmptyData iconName="eye-filled" description={texts.noViewers()} />
        ) : undefined
      }
    />
  )
}
