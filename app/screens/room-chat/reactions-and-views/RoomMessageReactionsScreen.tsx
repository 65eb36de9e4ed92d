/*
 * Draws the list from `useGetReactions`, while an effect asks the service who has reacted to the
 * message named by the route. The answer to that request isn't used here, so the rows depend only
 * on what the data hook delivers.
 */
import { useEffect } from "react"
import { useApi, useGetReactions } from "@/data/hooks"
import { hasOtherRecords } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { useRouteParameters } from "@/platform/navigation"
import { EmptyData, Screen, TitleHeader } from "@/ui"
import { PeopleList } from "./PeopleList"
import { RoomMessageReactionsListItem } from "./RoomMessageReactionsListItem"
import { texts } from "./texts"

/** Shows the reactions to a message, with the people who reacted. */
export const RoomMessageReactionsScreen = () => {
  const { roomId, messageUUID } = useRouteParameters("RoomMessageReactions")
  // Until there is data, the list gets no ids and `PeopleList` has the notice about missing
  // reactions to show.
  const { data: reactions = [] } = useGetReactions({ messageUUID }, hasOtherRecords)
  const getReactedUsers = useApi("getReactedUsers")
  // Runs again when the route names another message, and requests nothing unless both ids are
  // there.
  useEffect(() => {
    // If the request fails, the stored reactions are shown.
    if (roomId && messageUUID)
      getReactedUsers({ roomId, messageUUID }).catch(ignoreUnreachable("fetch who has reacted"))
  }, [roomId, messageUUID, getReactedUsers])
  return (
    <Screen testID="room_message_reactions_screen">
      <TitleHeader
        title={texts.reactions()}
        backType="CROSS"
        testID="message_reactions_header"
        titleTestID="message_reactions_text"
      />
      <PeopleList
        ids={reactions.map(({ id }) => id)}
        renderRow={(id) => <RoomMessageReactionsListItem reactionId={id} />}
        empty={<EmptyData iconName="emoji" description={texts.noReactions()} />}
      />
    </Screen>
  )
}
