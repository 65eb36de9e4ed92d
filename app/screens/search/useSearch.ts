import { startTransition, useEffect, useState } from "react"
import { useApi } from "@/data/hooks"
import type { Message, Room, Topic, User } from "@/data/protocol"

/** The records as they were found. Later changes don't add or remove any. */
export type Found = {
  searchValue: string
  groups: readonly (Room | Topic)[]
  contacts: readonly User[]
  /** Newest first. */
  messages: readonly Message[]
  /** False while older messages are still being searched. */
  isComplete: boolean
}

/**
 * Searches everything that is stored on this device. Returns `undefined` until the first results are
 * known. A new text cancels the search for the previous one.
 */
export const useSearch = (searchValue: string): Found | undefined => {
  const [found, setFound] = useState<Found>()
  const pushSearchHistory = useApi("pushSearchHistory")
  const searchRooms = useApi("searchRooms")
  const searchTopics = useApi("searchTopics")
  const searchUsers = useApi("searchUsers")
  const findMessages = useApi("findMessages")

  useEffect(() => {
    if (!searchValue) return
    pushSearchHistory({ content: searchValue })
    let isCancelled = false

    const search = async () => {
      const query = { searchValue }
      const groups = [...(searchRooms(query)[0] ?? []), ...searchTopics(query)]
      const contacts = searchUsers(query)[0]?.snapshot() ?? []
      let messages: readonly Message[] = []
      // As a transition, rendering the results doesn't block the page either.
      const show = (isComplete: boolean) =>
        startTransition(() => setFound({ searchValue, groups, contacts, messages, isComplete }))
      show(false)
      for await (const added of findMessages(query)) {
        if (isCancelled) return
        if (!added.length) continue
        messages = messages.concat(added)
        show(false)
      }
      show(true)
    }
    const timer = setTimeout(search, DELAY)
    return () => {
      clearTimeout(timer)
      isCancelled = true
    }
  }, [searchValue, pushSearchHistory, searchRooms, searchTopics, searchUsers, findMessages])

  return found?.searchValue === searchValue ? found : undefined
}

/** In ms. */
const DELAY = 500
