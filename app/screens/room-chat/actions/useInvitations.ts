import { useApi, useSearchContacts } from "@/data/hooks"
import type { Contact, Room } from "@/data/protocol"
import { failureAlert, getUserTitle, RoomType, SERVICE_TOPIC_IDS } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { useChosenPeople, writeInvitation } from "@/screens/room-admin"
import type { Banner } from "@/ui"
import { useLatest } from "@/ui/hooks"
import { useChat } from "../ChatProvider"

/**
 * Invites the people who were just chosen to join the room. In a direct chat with a contact who has
 * no account, the first message also sends them an invitation.
 */
export const useInvitations = ({ users, recipients, showBanner }: Invited) => {
  const chat = useChat()
  const { room, topic, viewer } = chat
  const isNewChat = !room.lastMessage
  const contactDirectChat = useContactOfRoom(room, viewer.id)
  const latest = useLatest({ ...chat, isNewChat, contactDirectChat })
  const getRoomDeepLink = useApi("getRoomDeepLink")
  const topicId = SERVICE_TOPIC_IDS.includes(topic.id) ? undefined : topic.id

  const sendTextMessage = async (phones: readonly (string | null)[]) => {
    const { room, topic, viewer } = latest.current
    const to = [...new Set(phones)].filter((phone) => phone?.trim()) as string[]
    if (!to.length) return
    const link = room.link || (await getRoomDeepLink({ roomId: room.id, topicId })).data
    const params = { roomName: room.name ?? "", userName: viewer.name ?? "", link }
    writeInvitation(
      {
        message: chooseText(room.type),
        params: {
          ...params,
          title: getUserTitle(viewer),
          ...(topic.name && { topicName: topic.name }),
        },
      },
      to,
    )
  }

  useChosenPeople({
    users,
    recipients,
    roomId: room.id,
    topicId,
    showBanner,
    write: (phones) => {
      if (room.type === RoomType.DIRECT && !isNewChat) return
      sendTextMessage(phones).catch(failureAlert)
    },
  })

  return {
    contactDirectChat,
    /** Called with each sent message. Invites the contact if it is the first one. */
    inviteContact: () => {
      const { isNewChat, contactDirectChat } = latest.current
      if (isNewChat && contactDirectChat)
        sendTextMessage(contactDirectChat.phones).catch(ignoreUnreachable("invite a contact"))
    },
  }
}

type Invited = {
  /** Ids and phone numbers of the people to invite. */
  users?: readonly string[]
  /** Phone numbers of invited people who have no account. */
  recipients?: readonly string[]
  showBanner: (banner?: Banner) => void
}

/** In a direct chat with somebody who has no account, finds their contact in the address book. */
const useContactOfRoom = (room: Room, viewerId: string): Contact | undefined => {
  const wanted = nameWithoutAccount(room, viewerId)
  const { data: contacts } = useSearchContacts({ searchValue: wanted || NOBODY, hasUser: false })
  return findContact(contacts ?? [], wanted)
}

/**
 * The name of the person in a direct chat if they have no account, otherwise an empty text. A person
 * with an account is a member, and may have the same name as somebody in the address book.
 */
export const nameWithoutAccount = (
  { type, name, members, creatorId }: Pick<Room, "type" | "name" | "members" | "creatorId">,
  viewerId: string,
): string => {
  const hasOther = [...members, creatorId].some((id) => id && id !== viewerId)
  return type === RoomType.DIRECT && !hasOther ? (name?.trim() ?? "") : ""
}

/** Exact match only, ignoring case; an empty name matches nobody. */
export const findContact = <Entry extends Pick<Contact, "name">>(
  contacts: readonly Entry[],
  roomName: string,
): Entry | undefined =>
  contacts.find(({ name }) => roomName && name?.trim().toLowerCase() === roomName.toLowerCase())

/** A search text that no name contains. */
const NOBODY = "\0"

const chooseText = (type: RoomType): string => {
  if (type === RoomType.DIRECT) return "directNewUserShareMessage"
  return type === RoomType.CHANNEL ? "topicChannelShareMessage" : "topicGroupShareMessage"
}
