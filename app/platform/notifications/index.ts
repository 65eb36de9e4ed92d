import type { Subscription } from "@/platform/events"

export type NotificationChannel = { id: string; name: string; importance: "high" | "low" }

export type NotificationAction = {
  id: string
  title: string
  icon?: string
  /** Whether pressing it brings the client to the front. */
  isForeground: boolean
}

export type LocalNotification = {
  notificationId: string
  title: string
  subtitle?: string
  body: string
  /** Handed back when the notification is opened. */
  data?: unknown
  channelId: string
  /** "" keeps it silent. */
  sound?: string
  /** A picture's address. */
  icon?: string
  actions?: NotificationAction[]
}

export type OpenedNotification = {
  notification: Pick<LocalNotification, "notificationId" | "data">
  /** Of the pressed button; absent when the notification itself was tapped. */
  action?: string
}

/** Names this device to whoever sends push messages. */
export declare function getPushToken(): Promise<string>
export declare function onPushTokenRefresh(listener: (token: string) => void): Subscription

export declare function hasNotificationPermission(): Promise<boolean>
/** Asks the user, if called right in a tap and still undecided. Answers whether it is granted. */
export declare function requestNotificationPermission(): Promise<boolean>

export declare function createChannel(channel: NotificationChannel): Promise<void>
export declare function displayNotification(notification: LocalNotification): Promise<void>
/** At `time`, in milliseconds since the epoch; at the next start if the client isn't open then. */
export declare function scheduleNotification(
  notification: LocalNotification,
  time: number,
): Promise<void>
/** Delivered or still to come. */
export declare function removeNotification(notificationId: string): Promise<void>
export declare function removeDeliveredNotifications(): Promise<void>

export declare function getBadgeCount(): Promise<number>
export declare function setBadgeCount(count: number): Promise<void>
/** Adds exactly one, however many ask at once. */
export declare function raiseBadgeCount(): Promise<void>

/** The notification that opened the client, as long as the page lives. */
export declare function getInitialNotification(): Promise<OpenedNotification | undefined>
/** While the client is open. */
export declare function onNotificationOpened(
  listener: (opened: OpenedNotification) => void,
): Subscription
/** A push message has come, or a notification of the client's own was shown. */
export declare function onNotificationReceived(
  listener: (notification: LocalNotification) => void,
): Subscription
