import { useCallback, useEffect, useMemo, useRef, useState } from "react"
import { useApi, useGetUsers } from "@/data/hooks"
import type { Room, User } from "@/data/protocol"
import { failureMessage, hasOtherRecords } from "@/foundation"
import { useLocale } from "@/ui/hooks"

/** The stored users of a room, sorted by their names. Fetches those who are missing or have changed. */
export const usePeople = (room: Room, viewerId: string) => {
  const locale = useLocale()
  const { creatorId, admins, members, subscribers, banned, isPeeked } = room
  // biome-ignore lint/correctness/useExhaustiveDependencies: the lists from which the ids come
  const ids = useMemo(() => {
    const ids = room.people
    if (isPeeked) ids.delete(viewerId)
    else ids.add(viewerId)
    return ids
  }, [creatorId, admins, members, subscribers, banned, isPeeked, viewerId])

  const { data: users = NOBODY } = useGetUsers({}, hasOtherRecords)
  const people = useMemo(() => {
    const { compare } = new Intl.Collator(locale)
    return users
      .filter(({ id }) => ids.has(id))
      .map((user) => ({ user, name: user.visibleAs }))
      .sort((one, other) => compare(one.name, other.name))
      .map(({ user }) => user)
  }, [users, ids, locale])

  const isIncomplete = people.length < ids.size
  const { isLoading, error, load } = useSync(room.id, ids, isIncomplete)
  return {
    people,
    isLoading: isIncomplete && isLoading,
    error: isIncomplete ? error : undefined,
    load,
  }
}

const NOBODY: readonly User[] = []
/** Synchronises the members when the screen opens, and again when somebody unknown joins. */
const useSync = (roomId: string, ids: ReadonlySet<string>, isIncomplete: boolean) => {
  const syncMembers = useApi("syncMembers")
  const [state, setState] = useState<{ isLoading: boolean; error?: string }>({ isLoading: true })
  const load = useCallback(async () => {
    setState({ isLoading: true })
    try {
      await syncMembers({ roomId })
      setState({ isLoading: false })
    } catch (failure) {
      setState({ isLoading: false, error: failureMessage(failure) })
    }
  }, [syncMembers, roomId])
  const isOpened = useRef(false)
  // biome-ignore lint/correctness/useExhaustiveDependencies: users are stored one after the other
  useEffect(() => {
    if (!isOpened.current || isIncomplete) load()
    isOpened.current = true
  }, [load, ids])
  return { ...state, load }
}
