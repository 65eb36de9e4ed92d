import type { Subscription } from "@/platform/events"
import { getRegistration } from "./display"
import { updateKept } from "./kept"
import { onTokenChange } from "./opened"

/**
 * Identifies this device to the sender of push messages: the browser's push subscription as JSON
 * or, without a sender key or a push service, a random id that stays the same.
 */
export const getPushToken = async (senderKey?: string): Promise<string> =>
  (senderKey && (await subscribe(senderKey).catch(console.warn))) ||
  (await updateKept("deviceToken", (token) => token ?? `web:${crypto.randomUUID()}`))!

export const onPushTokenRefresh = (
  listener: (token: string) => void,
  senderKey?: string,
): Subscription => onTokenChange(() => getPushToken(senderKey).then(listener, console.warn))

const subscribe = async (senderKey: string): Promise<string> => {
  const { pushManager } = await getRegistration()
  const subscription = await pushManager.subscribe({
    userVisibleOnly: true,
    applicationServerKey: senderKey,
  })
  return JSON.stringify(subscription)
}
