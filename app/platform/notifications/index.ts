import { resumeSchedule } from "./schedule"

export { raiseBadgeCount, setBadgeCount } from "./badge"
export {
  createChannel,
  displayNotification,
  forgetNotifications,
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
