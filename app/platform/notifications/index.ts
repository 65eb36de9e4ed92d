/*
 * Gathers the functions for notifications, badge and push messages, and on the first import
 * restarts the timers of notifications that earlier pages have stored.
 */
import { reporting } from "@/platform/analytics"
import { resumeSchedule } from "./schedule"

export { addToBadge, clearBadge } from "./badge"
export {
  createChannel,
  displayNotification,
  forgetNotifications,
  removeDeliveredNotifications,
  removeNotification,
} from "./display"
export {
  hasInitialNotification,
  onNotificationOpened,
  onNotificationReceived,
  takeInitialNotification,
} from "./opened"
export { hasNotificationPermission, requestNotificationPermission } from "./permission"
export { endPushMessages, onPushTokenRefresh, requestPushToken } from "./pushToken"
export { scheduleNotification } from "./schedule"
export type {
  LocalNotification,
  NotificationAction,
  NotificationChannel,
  OpenedNotification,
} from "./types"

// Without a service worker nothing could be shown. The import doesn't wait for the store, so a
// failure is only reported.
if (globalThis.navigator?.serviceWorker)
  resumeSchedule().catch(reporting("resume the scheduled notifications"))
