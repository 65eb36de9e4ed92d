export type NotificationChannel = { id: string; name: string; importance: "high" | "low" }

export type NotificationAction = {
  id: string
  title: string
  /** A picture's address. */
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
  channelId?: string
  /** "" keeps it silent; which sound is played else is the device's choice. */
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

/** What the service worker tells a page. */
export type WorkerMessage =
  | { notifications: "opened" }
  | { notifications: "received"; notification: LocalNotification }
  | { notifications: "token" }
