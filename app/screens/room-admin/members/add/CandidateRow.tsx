/*
 * Draws one candidate and turns it into a `Chosen` when it is pressed. The candidate has only ids
 * or a typed number; the name, picture and addresses are looked up here.
 */
import { memo } from "react"
import { useGetContact, useGetUser } from "@/data/hooks"
import type { Routes } from "@/platform/navigation"
import { UsersList } from "@/ui"
import type { Candidate } from "./listCandidates"

/** A chosen person. */
export type Chosen = NonNullable<Routes["MembersAdd"]["chosen"]>[number]

export const CandidateRow = memo(({ candidate, isSelected, onPress }: CandidateRowProps) => {
  const { id, userId, contactId, phone } = candidate
  const { data: user } = useGetUser({ id: userId })
  const { data: contact } = useGetContact({ id: contactId })
  // With both records, the contact's name wins unless the user has a `nameAlias`.
  const ownName = contact && !user?.nameAlias ? contact.name : user?.visibleAs
  const visibleAs = phone ?? ownName ?? ""
  const avatar = user?.avatar ?? contact?.avatar ?? undefined
  const addresses = contact ? [...contact.emails, ...contact.phones] : [phone]
  // A user is passed on by id and has no recipients. A contact with one e-mail address and two
  // numbers gives three, a typed number gives one.
  const recipients = userId ? undefined : addresses.filter((address) => address != null)
  return (
    <UsersList.VerticalListItem
      id={id}
      visibleAs={visibleAs}
      avatar={avatar}
      isSelected={isSelected}
      onPressItem={() => onPress({ id, visibleAs, avatar, userId, recipients })}
    />
  )
})

type CandidateRowProps = {
  candidate: Candidate
  isSelected: boolean
  onPress: (chosen: Chosen) => void
}
