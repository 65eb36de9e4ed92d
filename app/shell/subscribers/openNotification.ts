/*
 * Turns an event that `readNotification` has read into a navigation. Invitations and messages lead
 * to the chat of their room, comments to the chat or to their own screen, and reminders to the
 * calendar; for other events the current screen stays. For messages and comments, the current
 * route decides how the target opens, so it is read just before navigating.
 */
import { EventType, MessageType } from "@/foundation"
import { Navigation, type Routes } from "@/platform/navigation"
import type { NotifiedEvent } from "./readNotification"

/** Opens the screen that the notification is about. */
export const openNotification = async (notified: NotifiedEvent): Promise<void> => {
  const { event, type, roomId = "", appointmentId } = notified
  if (event === EventType.INVITATION_CREATED)
    await Navigation.navigate("RoomChat", { roomId, disableBackToRooms: true })
  else if (isRoomMessage(notified))
    await (notified.isComment ? openComment(notified) : openMessage(notified))
  else if (event === EventType.MESSAGE_ADDED && type === MessageType.APPOINTMENT_REMINDER)
    await Navigation.navigate("AppointmentCalendar", { appointmentId })
}

/** Verification codes and reminders are messages too, but aren't shown in a room. */
export const isRoomMessage = ({ event, type }: NotifiedEvent): boolean =>
  event === EventType.MESSAGE_ADDED &&
  type !== MessageType.VERIFICATION &&
  type !== MessageType.APPOINTMENT_REMINDER

const openMessage = async ({ roomId = "", topicId, uuid }: NotifiedEvent) => {
  const target = { roomId, topicId, messageUuid: uuid }
  const route = await Navigation.getCurrentRoute()
  if (route?.routeName !== "RoomChat") return Navigation.navigate("RoomChat", target)
  // With topic 8 open, a message of topic 8 keeps the current parameters, such as a running
  // search, and `target` is spread last so that its `messageUuid` wins. With topic 1 open, the
  // chat is replaced, so nothing of the old topic carries over.
  const isOpen = route.params?.roomId === roomId && route.params.topicId === topicId
  return isOpen
    ? // Also closes a file that covers the chat.
      Navigation.navigate("RoomChat", { ...(route.params as Routes["RoomChat"]), ...target })
    : Navigation.replace("RoomChat", target)
}

const openComment = async ({ roomId = "", topicId, id, uuid }: NotifiedEvent) => {
  const target = { roomId, topicId, messageUuid: uuid, commentId: id }
  const route = await Navigation.getCurrentRoute()
  // Only the room is compared, not the topic or the kind of screen: with any screen of room 7 in
  // front, a comment in room 7 opens `RoomChatWithMessage`.
  if (route?.params?.roomId !== roomId)
    return Navigation.navigate("RoomChat", { ...target, backToTopic: true })
  const parameters = { ...target, dismissKeyboard: false, disableBackToRooms: true }
  return Navigation.navigate("RoomChatWithMessage", parameters, "Comments")
}
