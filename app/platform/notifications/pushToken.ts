import type { Subscription } from "@/platform/events"
import { getRegistration } from "./display"
import { updateKept } from "./kept"
import { onTokenChange } from "./opened"

/**
 * Names this device to whoever sends push messages: the browser's push subscription as JSON, where
 * the sender has a key and the browser a push service; else a text that stays the same.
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
