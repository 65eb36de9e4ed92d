import { useLayoutEffect, useState } from "react"
import type { User } from "@/data/protocol"
import { Api } from "@/data/services"
import type { Subscription } from "@/platform/events"

/** The viewer, and whether they have a name: until then, they have to give one. */
export const useAuthentication = (): { viewer: User | undefined; authorized: boolean } =>
  useSessionValue(
    (api) => ({ viewer: api.getCurrentUser(), authorized: api.authorized }),
    (api, update) => api.onAuthenticated((viewer, authorized) => update({ viewer, authorized })),
  )

/** The rooms are as the service has them. */
export const useSynced = (): boolean =>
  useSessionValue(
    (api) => api.synced,
    (api, update) => api.onSynced(update),
  )

/** True from the next time that the application becomes ready for somebody who is no guest. */
export const useAppReady = (): boolean =>
  useSessionValue(
    () => false,
    (api, update) => api.onAppReady(update),
  )

/** The last reply that told of a failure of the service, by its HTTP status. */
export const useErrorHandling = (): { code: string } | undefined =>
  useSessionValue<{ code: string } | undefined>(
    () => undefined,
    (api, update) => api.onErrorHandling((code) => update({ code })),
  )

const useSessionValue = <Value>(
  read: (api: Api) => Value,
  follow: (api: Api, update: (value: Value) => void) => Subscription,
): Value => {
  const api = Api.getInstance()
  const [value, setValue] = useState(() => read(api))
  // biome-ignore lint/correctness/useExhaustiveDependencies: it does the same each time
  useLayoutEffect(() => follow(api, setValue).remove, [api])
  return value
}
