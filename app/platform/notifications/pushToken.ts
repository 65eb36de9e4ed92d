import { reporting } from "@/platform/analytics"
import type { Subscription } from "@/platform/events"
import { findWorker, whenWorkerReady } from "./display"
import { onTokenChange } from "./opened"

/**
 * Identifies this device to the sender of push messages: the browser's push subscription as JSON.
 * Absent if the browser doesn't support them here, or can't reach its push server now. Rejects if the
 * user doesn't allow notifications.
 */
export const requestPushToken = async (senderKey: string): Promise<string | undefined> => {
  const { pushManager } = (await whenWorkerReady()) ?? {}
  if (!pushManager) return undefined
  const options = { userVisibleOnly: true, applicationServerKey: senderKey }
  const subscription = await pushManager.subscribe(options).catch(async (error) => {
    if (error.name === "AbortError") return undefined
    // The browser refuses a new subscription while it has one for an older key of the sender.
    if (!(await endPushMessages())) throw error
    return pushManager.subscribe(options)
  })
  return subscription && JSON.stringify(subscription)
}

export const onPushTokenRefresh = (
  listener: (token: string) => void,
  senderKey: string,
): Subscription =>
  onTokenChange(() =>
    requestPushToken(senderKey)
      .then((token) => token && listener(token))
      .catch(reporting("subscribe to push messages again")),
  )

/** Ends the push subscription. Returns whether there was one. */
export const endPushMessages = async (): Promise<boolean> => {
  const { pushManager } = (await findWorker()) ?? {}
  return (await (await pushManager?.getSubscription())?.unsubscribe()) ?? false
}
