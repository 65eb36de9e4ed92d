/*
 * Reads and changes what the user is notified about, and registers the device for push messages. A
 * mute or unmute is a PUT without a body, because the path carries the whole change. The push
 * endpoints come from constants, with a fixed path as fallback.
 */
import { DEVICE_CANCEL_SUBSCRIPTION_ENDPOINT, DEVICE_SUBSCRIPTION_ENDPOINT } from "@/foundation"
import type { Http } from "@/platform/http"
import { path } from "../path"
import {
  transformBlockedUsersResponse,
  transformNotificationsPreferencesResponse,
} from "../replyTransforms"

/** Muted rooms, topics and users, and push messages. */
export const preferenceEndpoints = (http: Http) => ({
  getNotificationsPreferences: () =>
    http.get("/notifications/preferences", {}, transformNotificationsPreferencesResponse),

  /** `flag` is true for muting, false for unmuting. */
  updateNotificationsPreferencesByType: ({ type = "users", id, flag }: MuteChange) =>
    http.put(path`/notifications/preferences/${flag ? "mute" : "unmute"}/${type}/${id}`),

  getBlockedUsers: () =>
    http.get("/notifications/preferences/blocked/users", {}, transformBlockedUsersResponse),

  // `||` also replaces an empty constant, which `??` would keep. Callers that aren't on iOS must
  // pass their own `clientType`.
  subscribeNotifications: (token: string, clientType = "IOS") =>
    http.post(DEVICE_SUBSCRIPTION_ENDPOINT || "/devices/subscribe", { token, clientType }),

  unSubscribeNotifications: () =>
    http.post(DEVICE_CANCEL_SUBSCRIPTION_ENDPOINT || "/devices/logout"),
})

type MuteChange = { type?: "rooms" | "topics" | "users"; id: string; flag: boolean }
