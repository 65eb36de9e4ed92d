import type { Invitation } from "@/data/protocol"
import { getTopicDisplayName, notification, RoomType } from "@/foundation"

type Described = Pick<Invitation, "name" | "type" | "opened" | "topicName">

/** Title and text of the notification about an invitation. */
export const describeInvitation = (
  { name, type, opened, topicName }: Described,
  userName: string,
): { title: string; body: string } => {
  const roomName = name ?? ""
  if (topicName) {
    const topic = getTopicDisplayName(topicName)
    const body = notification.inviteToTopic({ userName, roomName, topicName: topic })
    return { title: `${roomName}#${topic}`, body }
  }
  if (type !== RoomType.CHANNEL && type !== RoomType.GROUP) return { title: roomName, body: "" }
  const invite = opened ? notification.inviteToOpenRoom : notification.inviteToClosedRoom
  return { title: roomName, body: invite({ userName, roomName }) }
}
