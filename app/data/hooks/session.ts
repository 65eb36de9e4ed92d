import { useEffect, useLayoutEffect, useState } from "react"
import type { User } from "@/data/protocol"
import { Api } from "@/data/services"
import type { Subscription } from "@/platform/events"
import { useLatest } from "@/ui/hooks"

/** The viewer, and whether they have completed their registration by entering a name. */
export const useAuthentication = (): { viewer: User | undefined; authorized: boolean } =>
  useSessionValue(
    (api) => ({ viewer: api.getCurrentUser(), authorized: api.authorized }),
    (api, update) => api.onAuthenticated((viewer, authorized) => update({ viewer, authorized })),
  )

/** Whether the rooms are synchronised. */
export const useSynced = (): boolean =>
  useSessionValue(
    (api) => api.synced,
    (api, update) => api.onSynced(update),
  )

/**
 * Whether the rooms have been synchronised since the component was mounted. It stays true when the
 * connection is lost, so that the user keeps the rooms on the screen, and their choice among them.
 */
export const useHasSynced = (): boolean => {
  const isSynced = useSynced()
  const [hasSynced, setHasSynced] = useState(isSynced)
  if (isSynced && !hasSynced) setHasSynced(true)
  return hasSynced
}

/**
 * Becomes true the next time the application is ready for a signed-in user who isn't a guest.
 * No screen uses this.
 */
export const useAppReady = (): boolean =>
  useSessionValue(
    () => false,
    (api, update) => api.onAppReady(update),
  )

/** The HTTP status of the last request that failed because of an error of the service. */
export const useErrorHandling = (): { code: string } | undefined =>
  useSessionValue<{ code: string } | undefined>(
    () => undefined,
    (api, update) => api.onErrorHandling((code) => update({ code })),
  )

/**
 * Calls `refresh` when the viewer's earnings may have grown. The service doesn't report payments while
 * the client is offline, so `refresh` is also called after each reconnection.
 */
export const useIncome = (refresh: () => unknown): void => {
  const api = Api.getInstance()
  const latest = useLatest(refresh)
  useEffect(() => {
    const subscriptions = [
      api.emitter.addListener("onIncome", () => latest.current()),
      api.onSynced((synced) => synced && latest.current()),
    ]
    return () => {
      for (const subscription of subscriptions) subscription.remove()
    }
  }, [api, latest])
}

const useSessionValue = <Value>(
  read: (api: Api) => Value,
  follow: (api: Api, update: (value: Value) => void) => Subscription,
): Value => {
  const api = Api.getInstance()
  const [value, setValue] = useState(() => read(api))
  // biome-ignore lint/correctness/useExhaustiveDependencies: `follow` does the same each time
  useLayoutEffect(() => follow(api, setValue).remove, [api])
  return value
}
