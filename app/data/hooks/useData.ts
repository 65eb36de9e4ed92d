import { useCallback, useEffect, useLayoutEffect, useMemo, useReducer, useState } from "react"
import type { DatabaseClient, User } from "@/data/protocol"
import { Api, type ReaderPair } from "@/data/services"
import { whenIdle } from "@/foundation"
import {
  type CollectionChange,
  type RecordChange,
  type Results,
  type StoredRecord,
  viewOf,
} from "@/platform/database"
import { useScreenFocus } from "@/platform/navigation"
import { useLatest } from "@/ui/hooks"

export type DataHookResult<Data> = {
  /**
   * True until the request has ended. Without a request, true until the first render is complete.
   */
  readonly loading: boolean
  /** The message of the error if the request has failed. */
  readonly error: string | undefined
  /** When the data was last read, as ISO 8601 text. */
  readonly modified: string
  readonly data: Data | undefined
}

/** Decides whether a change has to be rendered. By default, every change is. */
export type ShouldUpdate<Live> =
  boolean | ((change: Live extends Results<unknown> ? CollectionChange : RecordChange) => boolean)

/**
 * The data that a component gets for a live result. For a list, these are its records at the time
 * of the render.
 */
export type DataOf<Live, Update = undefined> =
  Live extends Results<infer Item>
    ? readonly Item[]
    : [Live, Update] extends [User, false]
      ? UserCopy
      : Live

/** A copy of a user that doesn't update. */
type UserCopy = Omit<User, keyof StoredRecord | "toFullJSON" | "visibleAvatarAs">

type DataOptions<Live, Update = ShouldUpdate<Live> | undefined> = {
  /** With `false`, changes don't cause a render, and a user is returned as a copy. */
  shouldUpdate?: Update
  /** The data is read again when one of these values changes. */
  deps?: readonly unknown[]
  /** With `false`, changes are rendered even while the screen doesn't have the focus. */
  useFocus?: boolean
}

export type LiveResult = StoredRecord | Results<unknown>

/**
 * Calls a read operation. For a record that isn't stored yet, it can also return the list that will
 * contain the record, so that the component updates as soon as the record is stored.
 */
export type Reader<Live extends LiveResult> = (
  api: Api,
) => readonly [...pair: ReaderPair<Live>, awaited?: Results<unknown>]

/**
 * Returns live data of the local database, and fetches it from the service once if the read operation
 * provides a fetch function. The component renders again when the data changes and when its screen
 * gets the focus. Changes of `loading`, `error` and `modified` only cause a render if the component
 * reads these fields.
 *
 * The data is read again when `reader` is a new function, so keep its identity with `useCallback`.
 */
export const useData = <
  Live extends LiveResult,
  Update extends ShouldUpdate<Live> | undefined = undefined,
>(
  reader: Reader<Live>,
  { shouldUpdate, deps = NONE, useFocus = true }: DataOptions<Live, Update> = {},
): DataHookResult<DataOf<Live, Update>> => {
  const [version, readAgain] = useReducer((count: number) => count + 1, 0)
  const [status] = useState(createStatus)
  const isFollowing = shouldUpdate !== false
  // biome-ignore lint/correctness/useExhaustiveDependencies: a change of any of them means reading again
  const reading = useMemo(() => read(reader, isFollowing), [reader, isFollowing, version, ...deps])

  /** With `isRead`, the data is up to date already, and only the status has to be rendered. */
  const refresh = useCallback(
    ({ isRead = false } = {}) => {
      status.loading = false
      status.modified = new Date().toISOString()
      if (!isRead || status.isShown) readAgain()
    },
    [status],
  )
  const latestShouldUpdate = useLatest(shouldUpdate)
  const focus = useScreenFocus()
  useLayoutEffect(() => {
    const isActive = isFollowing && (!useFocus || focus.isFocused())
    // React may interrupt a render, and the database can change in between.
    if (isActive && isOutdated(reading)) refresh()
    // `shouldUpdate` compares two versions of a record. Always render when the record appears.
    const isAwaited = !reading.live?.isValid()
    const stop = isActive
      ? follow(reading, (change) => {
          if (isAwaited || needsRender(change, latestShouldUpdate.current)) refresh()
        })
      : undefined
    const unfollow = useFocus
      ? focus.follow((isFocused) => (isFocused ? refresh() : stop?.()))
      : undefined
    return () => {
      unfollow?.()
      stop?.()
    }
  }, [reading, isFollowing, useFocus, focus, refresh, latestShouldUpdate])

  useEffect(() => {
    if (deps.length) refresh({ isRead: true })
    // biome-ignore lint/correctness/useExhaustiveDependencies: the caller chooses the dependencies
  }, deps)
  // biome-ignore lint/correctness/useExhaustiveDependencies: only the first reading fetches
  useEffect(() => {
    // In strict mode, React mounts a component twice. Fetch only once.
    if (status.isFetched) return
    status.isFetched = true
    const { fetch, live } = reading
    if (!fetch) return refresh({ isRead: true })
    const update = async () => {
      await runFetch(fetch, status)
      // Live data has already been rendered when it was stored.
      refresh({ isRead: isFollowing && Boolean(live?.isValid()) })
    }
    // Show the stored record first. Sending the request now would delay that.
    if (isStored(reading)) whenIdle(update)
    else update()
  }, [])

  const data = present(reading)
  return useMemo(() => createResult(status, data as DataOf<Live, Update>), [status, data])
}

/** Returns the same result with data that is derived from the original data. */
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
  /** The component has read one of these fields, so their changes have to be rendered. */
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
  copy?: object | undefined
  fetch: Fetch | undefined
  database: DatabaseClient | undefined
  /** The `changeCount` of the database when the data was read. */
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

/** A stored list may lack most of its records. */
const isStored = ({ live }: Reading): boolean => Boolean(live?.isValid() && !("snapshot" in live))

/** What components get for a live result. */
export const present = ({ live, copy }: Pick<Reading, "live"> & { copy?: object }): unknown => {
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

export const follow = (
  { live, awaited }: Pick<Reading, "live" | "awaited">,
  onChange: (change: Change) => void,
): (() => void) | undefined => {
  const followed = live?.isValid() ? live : awaited
  if (!followed?.isValid()) return undefined
  const listener = (_: unknown, change: Change) => onChange(change)
  followed.addListener(listener)
  return () => followed.removeListener(listener)
}

const needsRender = (
  change: Change,
  shouldUpdate?: boolean | ((change: never) => boolean),
): boolean => {
  if (typeof shouldUpdate === "boolean") return shouldUpdate
  if (shouldUpdate) return shouldUpdate(change as never)
  return Object.values(change).some((part) => (Array.isArray(part) ? part.length > 0 : part))
}
