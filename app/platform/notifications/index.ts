import { resumeSchedule } from "./schedule"

export { addToBadge, clearBadge } from "./badge"
export {
  createChannel,
  displayNotification,
  forgetNotifications,
  removeDeliveredNotifications,
  removeNotification,
  setNotifiedAccount,
} from "./display"
export {
  getInitialNotification,
  hasInitialNotification,
  onNotificationOpened,
  onNotificationReceived,
} from "./opened"
export { hasNotificationPermission, requestNotificationPermission } from "./permission"
export { endPushMessages, getPushToken, onPushTokenRefresh } from "./pushToken"
export { scheduleNotification } from "./schedule"
export type {
  LocalNotification,
  NotificationAction,
  NotificationChannel,
  OpenedNotification,
} from "./types"

if (globalThis.navigator?.serviceWorker) resumeSchedule().catch(console.warn)
