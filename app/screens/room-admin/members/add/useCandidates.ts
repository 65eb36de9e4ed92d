/*
 * Gathers what decides who can be chosen: the stored users and contacts, the room's members, the
 * invitations and a phone number in the search text. The ids to exclude and the invited addresses
 * become sets, with which `listCandidates` filters the records. A typed number may be put in front
 * of them in a section of its own.
 */
import { useMemo } from "react"
import {
  hasNewDetails,
  useApi,
  useGetContacts,
  useGetRoom,
  useGetUsers,
  useGetViewer,
} from "@/data/hooks"
import type { Contact, User } from "@/data/protocol"
import { hasOtherRecords } from "@/foundation"
import type { PickerSection } from "@/ui"
import { useAsync } from "@/ui/hooks"
import { texts } from "../texts"
import { type Candidate, listCandidates } from "./listCandidates"
import { usePhoneSearch } from "./usePhoneSearch"

/** The people to choose from, except those who are in the room or were invited to it. */
export const useCandidates = ({ roomId, excludeUsers = NONE, searchText }: Search) => {
  const { data: viewer } = useGetViewer(false)
  const { data: room } = useGetRoom({ id: roomId }, hasNewDetails)
  const { data: users = NONE as readonly User[] } = useGetUsers({}, hasOtherRecords)
  const { data: contacts = NONE as readonly Contact[] } = useGetContacts(hasOtherRecords)
  const getInvitedUsers = useApi("getInvitedUsers")
  // Without a room there is nothing to ask, and the set of invited addresses stays empty.
  const [reply] = useAsync(() => (roomId ? getInvitedUsers({ roomId }) : undefined), [roomId])
  const { phone, isSearching } = usePhoneSearch(searchText)

  const { members = NONE, banned = NONE, creatorId } = room ?? {}
  const viewerId = viewer?.id ?? ""
  // The viewer is always left out, but banned people only if the viewer created the room.
  const excluded = useMemo(
    () =>
      new Set([viewerId, ...excludeUsers, ...members, ...(creatorId === viewerId ? banned : [])]),
    [viewerId, excludeUsers, members, banned, creatorId],
  )
  const invited = useMemo(() => new Set(reply?.data), [reply])
  const sections = useMemo((): PickerSection<Candidate>[] => {
    const found = listCandidates({ users, contacts, searchText, phone, excluded, invited })
    const isKnown = users.some(({ recipient }) => recipient === phone)
    // The number gets its own row only after the search has ended, and only if no stored user has
    // it and no contact was found. Otherwise the same person could appear twice.
    const isOffered = phone && !isSearching && !isKnown && !found.contacts.length
    return [
      { items: isOffered && !invited.has(phone) ? [{ id: phone, phone }] : [] },
      { title: texts.users(), titleTestID: "pelno_users_messages", items: found.users },
      {
        title: texts.phoneContacts(),
        titleTestID: "your_contacts_message",
        items: found.contacts,
      },
    ]
  }, [users, contacts, searchText, phone, isSearching, excluded, invited])

  return { sections, isSearching }
}

type Search = {
  roomId?: string
  excludeUsers?: readonly string[]
  searchText: string
}

/**
 * One shared array, so that a missing list doesn't look like a new dependency to `useMemo` on each
 * render.
 */
const NONE: readonly never[] = []
