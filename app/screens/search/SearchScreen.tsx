/*
 * Chooses what to show for the current search text: the history without one, a loader while
 * nothing has been found yet, a notice when a finished search found nothing, or else up to three
 * sections. useSearch supplies the records, and ResultList pages through each section. A press in
 * the history goes up to the parent through onSetSearchValue and is meant to come back as a new
 * searchValue, which starts the search.
 */
import { memo } from "react"
import { ScrollView } from "react-native"
import type { Message, Room, Topic, User } from "@/data/protocol"
import { Accordion, Loader, NoResults } from "@/ui"
import { FoundMessage } from "./FoundMessage"
import { FoundContact, FoundGroup, FoundTopic } from "./FoundPlace"
import { History } from "./History"
import { ResultList } from "./ResultList"
import { texts } from "./texts"
import { useSearch } from "./useSearch"

/** The results of a search for rooms, topics, people and messages; without a text, its history. */
export const SearchScreen = memo(({ searchValue, onSetSearchValue }: SearchScreenProps) => {
  // Called before the early return, since hooks must run in the same order on every render.
  // Without a text it starts no search.
  const found = useSearch(searchValue)
  if (!searchValue) return <History onPress={({ content }) => onSetSearchValue(content)} />
  const hasResults =
    found && found.groups.length + found.contacts.length + found.messages.length > 0
  // A search without hits so far still counts as loading until isComplete is true, because older
  // messages may follow.
  if (!hasResults) return found?.isComplete ? <NoResults /> : <Loader />
  const { groups, contacts } = found
  return (
    // The key lets each search start at the top, with short lists.
    <ScrollView key={searchValue} keyboardShouldPersistTaps="handled" style={FILLING}>
      {groups.length > 0 && (
        <Accordion title={texts.groupsAndTopics({ count: groups.length })}>
          <ResultList data={groups} searchValue={searchValue} renderItem={renderGroup} />
        </Accordion>
      )}
      {contacts.length > 0 && (
        <Accordion title={texts.contacts({ count: contacts.length })}>
          <ResultList data={contacts} searchValue={searchValue} renderItem={renderContact} />
        </Accordion>
      )}
      {found.messages.length > 0 && (
        <Accordion title={texts.messages({ count: found.messages.length })}>
          <ResultList data={found.messages} searchValue={searchValue} renderItem={renderMessage} />
        </Accordion>
      )}
    </ScrollView>
  )
})

export type SearchScreenProps = {
  searchValue: string
  /** Puts a text into the search field. */
  onSetSearchValue: (text: string) => void
}

/**
 * Topics are told from rooms by their roomId property.
 */
const renderGroup = (group: Room | Topic, searchValue: string) =>
  "roomId" in group ? (
    <FoundTopic topic={group} searchValue={searchValue} />
  ) : (
    <FoundGroup room={group} searchValue={searchValue} />
  )
const renderContact = (user: User, searchValue: string) => (
  <FoundContact user={user} searchValue={searchValue} />
)
const renderMessage = (message: Message, searchValue: string) => (
  <FoundMessage message={message} searchValue={searchValue} />
)

const FILLING = { flex: 1 }
