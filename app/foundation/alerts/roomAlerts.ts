import { showAlert } from "@/platform/dialogs"
import { showWaiting } from "@/platform/inputs"
import { Navigation } from "@/platform/navigation"
import { alerts } from "../texts/alerts"
import { common } from "../texts/common"
import { failureAlert } from "./failureAlert"

type RoomAlert = { name: string; roomId: string; isChannel?: boolean }
type RoomAction = (room: { id: string }) => unknown

export const leaveRoomAlert = (
  room: RoomAlert & {
    leaveRoom: RoomAction
    /** A direct room: leaving it blocks the other person. */
    isDirect?: boolean
    /** The user has a subscription, and `leaveRoom` shows how to cancel it. */
    hasSubscription?: boolean
    /** Replaces the usual question. */
    description?: string
  },
): void => {
  const { name, roomId, leaveRoom, isChannel, isDirect, hasSubscription, description } = room
  const leave = isChannel ? common.leaveChannel : common.leaveGroup
  const question = isDirect ? alerts.blockUserBody : alerts.leaveRoomBody
  showAlert({
    title: isDirect ? common.blockUser() : leave(),
    message: description ?? question({ name }),
    buttons: [
      { label: hasSubscription ? common.cancel() : common.no(), role: "cancel" },
      {
        label: hasSubscription ? common.ok() : common.yes(),
        onPress: () => end(roomId, leaveRoom),
      },
    ],
  })
}

export const closeRoomAlert = (room: RoomAlert & { closeRoom: RoomAction }): void => {
  const { name, roomId, closeRoom, isChannel } = room
  showAlert({
    title: isChannel ? common.closeChannel() : common.closeGroup(),
    message: alerts.closeRoomBody({ name }),
    buttons: [
      { label: common.no(), role: "cancel" },
      { label: common.yes(), onPress: () => end(roomId, closeRoom) },
    ],
  })
}

export const deleteTopicAlert = (topic: {
  id: string
  roomId: string
  deleteTopic: (topic: { id: string; roomId: string }) => unknown
  isAdmin?: boolean
}): void => {
  const { id, roomId, deleteTopic, isAdmin } = topic
  const remove = () => {
    // The chat may show the topic that is being deleted.
    Navigation.navigate("RoomChat", { roomId, topicId: undefined })
    return deleteTopic({ id, roomId })
  }
  showAlert({
    title: common.deleteTopic(),
    message: isAdmin ? alerts.deleteTopicBodyAsAdmin() : alerts.deleteTopicBodyAsOwner(),
    buttons: [
      { label: common.no(), role: "cancel" },
      { label: common.delete(), onPress: () => attempt(remove) },
    ],
  })
}

/** The user is taken to the list of rooms. There, the room is pale until the service has answered. */
const end = (id: string, action: RoomAction): Promise<void> => {
  const ending = attempt(() => action({ id }))
  showWaiting([id], ending)
  return ending
}

const attempt = async (action: () => unknown): Promise<void> => {
  try {
    await action()
  } catch (failure) {
    failureAlert(failure)
  }
}
