import { resumeSchedule } from "./schedule"

export { getBadgeCount, raiseBadgeCount, setBadgeCount } from "./badge"
export {
  createChannel,
  displayNotification,
  removeDeliveredNotifications,
  removeNotification,
} from "./display"
export { getInitialNotification, onNotificationOpened, onNotificationReceived } from "./opened"
export { hasNotificationPermission, requestNotificationPermission } from "./permission"
export { getPushToken, onPushTokenRefresh } from "./pushToken"
export { scheduleNotification } from "./schedule"
export type {
  LocalNotification,
  NotificationAction,
  NotificationChannel,
  OpenedNotification,
} from "./types"

if (globalThis.navigator?.serviceWorker) resumeSchedule().catch(console.warn)
