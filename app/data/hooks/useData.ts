import { useCallback, useEffect, useLayoutEffect, useMemo, useReducer, useState } from "react"
import type { DatabaseClient, User } from "@/data/protocol"
import { Api, type ReaderPair } from "@/data/services"
import {
  type CollectionChange,
  type RecordChange,
  type Results,
  type StoredRecord,
  viewOf,
} from "@/platform/database"
import { useScreenFocus } from "@/platform/navigation"
import { useLatest } from "./useLatest"

export type DataHookResult<Data> = {
  /** Until the request has ended; without one, until the component has been drawn. */
  readonly loading: boolean
  /** What the request failed with. */
  readonly error: string | undefined
  /** When the data were last read anew, as ISO 8601 text. */
  readonly modified: string
  readonly data: Data | undefined
}

/** Whether a change is worth drawing. Without one, any change is. */
export type ShouldUpdate<Live> =
  boolean | ((change: Live extends Results<unknown> ? CollectionChange : RecordChange) => boolean)

/** What a component gets of a live result; of a list its members at the time of the drawing. */
export type DataOf<Live, Update = undefined> =
  Live extends Results<infer Item>
    ? readonly Item[]
    : [Live, Update] extends [User, false]
      ? UserCopy
      : Live

/** Keeps what was true when it was made. */
type UserCopy = Omit<User, keyof StoredRecord | "toFullJSON" | "visibleAvatarAs">

type DataOptions<Live, Update = ShouldUpdate<Live> | undefined> = {
  /** With `false` no change is followed, and a user comes as a copy. */
  shouldUpdate?: Update
  /** The data are read again when one of them changes. */
  deps?: readonly unknown[]
  /** With `false` the changes are followed even while the screen lacks the focus. */
  useFocus?: boolean
}

export type LiveResult = StoredRecord | Results<unknown>

/**
 * Calls a read operation. For a record that isn't stored, it can add the list that the record will
 * be in, so that it shows as soon as it comes.
 */
export type Reader<Live extends LiveResult> = (
  api: Api,
) => readonly [...pair: ReaderPair<Live>, awaited?: Results<unknown>]

/**
 * Shows what a read operation finds on this device, follows its changes, and asks the service once
 * if there is something to ask for. The component is drawn again when the data change and when its
 * screen regains the focus; for `loading`, `error` and `modified` alone only if it reads them.
 *
 * The reader reads again as soon as it is another function than before.
 */
export const useData = <
  Live extends LiveResult,
  Update extends ShouldUpdate<Live> | undefined = undefined,
>(
  reader: Reader<Live>,
  { shouldUpdate, deps = NONE, useFocus = true }: DataOptions<Live, Update> = {},
): DataHookResult<DataOf<Live, Update>> => {
  const [marks, readAgain] = useReducer((count: number) => count + 1, 0)
  const [status] = useState(createStatus)
  const isFollowing = shouldUpdate !== false
  // biome-ignore lint/correctness/useExhaustiveDependencies: each of them asks for another reading
  const reading = useMemo(() => read(reader, isFollowing), [reader, isFollowing, marks, ...deps])

  const mark = useCallback(
    ({ isRead = false } = {}) => {
      status.loading = false
      status.modified = new Date().toISOString()
      if (!isRead || status.isShown) readAgain()
    },
    [status],
  )
  const latestTest = useLatest(shouldUpdate)
  const focus = useScreenFocus()
  useLayoutEffect(() => {
    const isActive = isFollowing && (!useFocus || focus.isFocused())
    // A drawing may take several steps, with commits in between.
    if (isActive && isOutdated(reading)) mark()
    // The test is for changes of the record, not for its coming.
    const isAwaited = !reading.live?.isValid()
    const stop = isActive
      ? follow(reading, (change) => {
          if (isAwaited || isWorthDrawing(change, latestTest.current)) mark()
        })
      : undefined
    const unfollow = useFocus
      ? focus.follow((isFocused) => (isFocused ? mark() : stop?.()))
      : undefined
    return () => {
      unfollow?.()
      stop?.()
    }
  }, [reading, isFollowing, useFocus, focus, mark, latestTest])

  useEffect(() => {
    if (deps.length) mark({ isRead: true })
    // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names them
  }, deps)
  // biome-ignore lint/correctness/useExhaustiveDependencies: only the first reading is asked for
  useEffect(() => {
    // React may show a component twice.
    if (status.isFetched) return
    status.isFetched = true
    if (reading.fetch) runFetch(reading.fetch, status).then(() => mark())
    else mark({ isRead: true })
  }, [])

  const data = present(reading)
  return useMemo(() => createResult(status, data as DataOf<Live, Update>), [status, data])
}

/** The same result with something worked out from its data. */
export const useWithData = <Data>(
  result: DataHookResult<unknown>,
  data: Data,
): DataHookResult<Data> & { data: Data } =>
  useMemo(
    () => ({
      get loading() {
        return result.loading
      },
      get error() {
        return result.error
      },
      get modified() {
        return result.modified
      },
      data,
    }),
    [result, data],
  )

const NONE: readonly unknown[] = []

type Status = {
  loading: boolean
  error: string | undefined
  modified: string
  /** The component reads one of these. */
  isShown: boolean
  isFetched: boolean
}

const STARTED_AT = new Date().toISOString()

const createStatus = (): Status => ({
  loading: true,
  error: undefined,
  modified: STARTED_AT,
  isShown: false,
  isFetched: false,
})

const createResult = <Data>(status: Status, data: Data | undefined): DataHookResult<Data> => {
  const show = <Name extends keyof Status>(name: Name): Status[Name] => {
    status.isShown = true
    return status[name]
  }
  return {
    get loading() {
      return show("loading")
    },
    get error() {
      return show("error")
    },
    get modified() {
      return show("modified")
    },
    data,
  }
}

type Reading = {
  live: LiveResult | undefined
  awaited: Results<unknown> | undefined
  copy: object | undefined
  fetch: Fetch | undefined
  database: DatabaseClient | undefined
  /** That of the database at the time. */
  changeCount: number | undefined
}

const read = (reader: Reader<LiveResult>, isFollowing: boolean): Reading => {
  const api = Api.getInstance()
  const { database } = api
  const [live, fetch, awaited] = database ? reader(api) : []
  const isCopied = !isFollowing && live?.isValid() && "toFullJSON" in live
  const copy = isCopied ? (live as User).toFullJSON() : undefined
  return { live, awaited, copy, fetch, database, changeCount: database?.changeCount }
}

const isOutdated = ({ database, changeCount }: Reading): boolean =>
  database?.changeCount !== changeCount

const present = ({ live, copy }: Reading): unknown => {
  if (!live?.isValid()) return undefined
  return copy ?? ("snapshot" in live ? live.views() : viewOf(live))
}

type Fetch = () => Promise<unknown> & { isCancelled?: (failure: unknown) => boolean }

const runFetch = async (fetch: Fetch, status: Status): Promise<void> => {
  let request: ReturnType<Fetch> | undefined
  try {
    request = fetch()
    await request
  } catch (failure) {
    if (!request?.isCancelled?.(failure)) status.error = (failure as Error).message
  }
}

type Change = Partial<CollectionChange & RecordChange>

const follow = (
  { live, awaited }: Reading,
  onChange: (change: Change) => void,
): (() => void) | undefined => {
  const followed = live?.isValid() ? live : awaited
  if (!followed?.isValid()) return undefined
  const listener = (_: unknown, change: Change) => onChange(change)
  followed.addListener(listener)
  return () => followed.removeListener(listener)
}

const isWorthDrawing = (
  change: Change,
  shouldUpdate?: boolean | ((change: never) => boolean),
): boolean => {
  if (typeof shouldUpdate === "boolean") return shouldUpdate
  if (shouldUpdate) return shouldUpdate(change as never)
  return Object.values(change).some((news) => (Array.isArray(news) ? news.length > 0 : news))
}
