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
  /** Returned when the notification is opened. */
  data?: unknown
  channelId?: string
  /** An empty string makes the notification silent. Otherwise the device chooses the sound. */
  sound?: string
  /** A picture's address. */
  icon?: string
  actions?: NotificationAction[]
}

export type OpenedNotification = {
  notification: Pick<LocalNotification, "notificationId" | "data">
  /** The id of the pressed button; not set when the notification itself was tapped. */
  action?: string
}

/** Messages from the service worker to the pages. */
export type WorkerMessage =
  | { notifications: "opened" }
  | { notifications: "received"; notification: LocalNotification }
  | { notifications: "token" }
