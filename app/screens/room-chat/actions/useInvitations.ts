import { useEffect, useRef } from "react"
import { useApi, useLatest, useNavigation, useSearchContacts } from "@/data/hooks"
import type { Contact, Room } from "@/data/protocol"
import {
  DistributeType,
  distribute,
  getUserTitle,
  noop,
  RoomType,
  SERVICE_TOPIC_IDS,
} from "@/foundation"
import { useChat } from "../ChatProvider"

/**
 * Invites those who were just chosen to join the room, and in a direct chat the other person, if
 * nobody but the address book knows them.
 */
export const useInvitations = ({ users, recipients }: Invited) => {
  const chat = useChat()
  const { room, topic } = chat
  const isNewChat = !room.lastMessage
  const contactDirectChat = useContactOfRoom(room)
  const latest = useLatest({ ...chat, isNewChat, contactDirectChat })
  const navigation = useNavigation()
  const inviteUsers = useApi("inviteUsers")
  const getRoomDeepLink = useApi("getRoomDeepLink")
  const topicId = SERVICE_TOPIC_IDS.includes(topic.id) ? undefined : topic.id

  const sendTextMessage = async (phones: readonly (string | null)[]) => {
    const { room, topic, viewer } = latest.current
    const to = [...new Set(phones)].filter((phone) => phone?.trim()) as string[]
    if (!to.length) return
    const link = room.link || (await getRoomDeepLink({ roomId: room.id, topicId })).data
    const params = { roomName: room.name ?? "", userName: viewer.name ?? "", link }
    await distribute(
      DistributeType.SMS,
      {
        message: chooseText(room.type),
        params: {
          ...params,
          title: getUserTitle(viewer),
          ...(topic.name && { topicName: topic.name }),
        },
      },
      { recipients: to },
    )
  }

  // They act once, however often the screen is drawn with them.
  const invited = useRef<readonly string[]>(undefined)
  const written = useRef<readonly string[]>(undefined)
  // biome-ignore lint/correctness/useExhaustiveDependencies: only new people are invited
  useEffect(() => {
    if (!users?.length || invited.current === users) return
    invited.current = users
    inviteUsers({ roomId: room.id, topicId, contacts: [...users] })
      .then(() => navigation?.setParams({ users: undefined }))
      .catch(noop)
  }, [users])
  // biome-ignore lint/correctness/useExhaustiveDependencies: only new people are invited
  useEffect(() => {
    if (!recipients?.length || written.current === recipients) return
    written.current = recipients
    if (room.type === RoomType.DIRECT && !isNewChat) return
    sendTextMessage(recipients)
      .then(() => navigation?.setParams({ recipients: undefined }))
      .catch(noop)
  }, [recipients])

  return {
    contactDirectChat,
    /** With the first message to somebody who has no account. */
    inviteContact: () => {
      const { isNewChat, contactDirectChat } = latest.current
      if (isNewChat && contactDirectChat) sendTextMessage(contactDirectChat.phones).catch(noop)
    },
  }
}

type Invited = {
  /** Ids and phone numbers of those who are to become members. */
  users?: readonly string[]
  /** Phone numbers of people without an account. */
  recipients?: readonly string[]
}

/** The entry of the other person of a direct chat, who has no account yet. */
const useContactOfRoom = ({ type, name }: Room): Contact | undefined => {
  const wanted = (type === RoomType.DIRECT && name?.trim()) || ""
  const { data: contacts } = useSearchContacts({ searchValue: wanted || NOBODY, hasUser: false })
  return findContact(contacts ?? [], wanted)
}

/** Only the very name: "Ann" is not "Joanna", and no name is nobody's. */
export const findContact = <Entry extends Pick<Contact, "name">>(
  contacts: readonly Entry[],
  roomName: string,
): Entry | undefined =>
  contacts.find(({ name }) => roomName && name?.trim().toLowerCase() === roomName.toLowerCase())

/** No name holds it. */
const NOBODY = "\0"

const chooseText = (type: RoomType): string => {
  if (type === RoomType.DIRECT) return "directNewUserShareMessage"
  return type === RoomType.CHANNEL ? "topicChannelShareMessage" : "topicGroupShareMessage"
}
