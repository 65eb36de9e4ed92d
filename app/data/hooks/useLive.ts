import { useMemo, useSyncExternalStore } from "react"
import { Api } from "@/data/services"
import { ignoreUnreachable } from "@/platform/analytics"
import type { Results } from "@/platform/database"
import { useScreenFocus } from "@/platform/navigation"
import { keepEqual } from "@/ui/hooks"
import { type ArgumentOf, callReader, type LiveOf, type ReadName } from "./readHook"
import { type DataOf, follow, type LiveResult, present } from "./useData"

/** Reads live data with an operation of `Api`. Like the `useGet…` hooks, it fetches missing records. */
export type Read = <Name extends ReadName>(
  name: Name,
  argument: ArgumentOf<Name>,
) => DataOf<LiveOf<Name>> | undefined

/**
 * Returns everything that a row shows of a record, and renders again when one of these values
 * changes. All data of a row together costs as much as one `useGet…` hook, which makes long lists
 * scroll smoothly:
 *
 *     export const UserRow = memo(({ id }: { id: string }) => {
 *       const row = useLive(describeUser, id)
 *       return row && <NameRow {...row} />
 *     })
 *
 *     const describeUser = (read: Read, id: string) => {
 *       const user = read("getUser", { id })
 *       return user && { name: user.visibleAs, avatar: user.avatar }
 *     }
 *
 * @param describe a pure function outside of the component
 */
export const useLive = <Values extends object | null | undefined>(
  describe: Describe<Values>,
  id: string,
): Values => {
  const focus = useScreenFocus()
  const row = useMemo(() => new LiveRow(describe, id, focus), [describe, id, focus])
  return useSyncExternalStore(row.follow, row.getValues)
}

type Describe<Values> = (read: Read, id: string) => Values

type Source = { live: LiveResult | undefined; awaited: Results<unknown> | undefined }

/** The values of one row, and the live data that they were read from. */
class LiveRow<Values extends object | null | undefined> {
  #values: Values
  #sources: Source[] = []
  #changeCount: number | undefined
  /** Stops listening to the data. Undefined while no component uses the row or its screen is covered. */
  #stop: (() => void) | undefined
  #isOutdated = false
  /**
   * The requests for records that were missing when the row got its first values. Undefined after
   * that: a record that is missing later was deleted.
   */
  #fetches: (() => Promise<unknown>)[] | undefined = []

  constructor(
    readonly describe: Describe<Values>,
    readonly id: string,
    readonly focus: ReturnType<typeof useScreenFocus>,
  ) {
    this.#values = this.#describe()
  }

  getValues = () => this.#values

  follow = (onChange: () => void): (() => void) => {
    const update = () => {
      this.#isOutdated = false
      if (!this.#stop) return
      const before = this.#values
      // A record that has just arrived can refer to others that are missing too.
      if (!before) this.#fetches = []
      this.#values = keepEqual(before, this.#describe())
      if (this.#values) this.#fetchMissing()
      start()
      if (this.#values !== before) onChange()
    }
    // One commit can touch several sources, so wait for all of them.
    const updateSoon = () => {
      if (!this.#isOutdated) queueMicrotask(update)
      this.#isOutdated = true
    }
    const start = () => {
      const before = this.#stop
      const stops = this.#sources.map((source) => follow(source, updateSoon))
      this.#stop = () => {
        for (const stop of stops) stop?.()
      }
      before?.()
    }
    const stop = () => {
      this.#stop?.()
      this.#stop = undefined
    }
    const setFocus = (isFocused: boolean) => {
      if (!isFocused) return stop()
      start()
      // The data may have changed since it was read.
      if (Api.getInstance().database?.changeCount !== this.#changeCount) update()
    }
    // A list that scrolls quickly shows most rows only for a moment.
    const timer = this.#fetches?.length
      ? setTimeout(() => this.#fetchMissing(), PASSING)
      : undefined
    setFocus(this.focus.isFocused())
    const unfollow = this.focus.follow(setFocus)
    return () => {
      clearTimeout(timer)
      unfollow()
      stop()
    }
  }

  #fetchMissing(): void {
    for (const fetch of this.#fetches ?? [])
      fetch().catch(ignoreUnreachable("fetch what a row shows"))
    this.#fetches = undefined
  }

  #describe(): Values {
    const api = Api.getInstance()
    this.#sources = []
    this.#changeCount = api.database?.changeCount
    const read = ((name: ReadName, argument: never) => {
      if (!api.database) return undefined
      const [live, fetch, awaited] = callReader(api, name, argument)
      this.#sources.push({ live, awaited })
      if (fetch) this.#fetches?.push(fetch)
      return present({ live })
    }) as Read
    return this.describe(read, this.id)
  }
}

/** In ms. */
const PASSING = 100
