import {
  ANDROID_CHANNEL_TYPES,
  APPSTATE_TYPE,
  decodePatientMentionsWithFallback,
  decodeUserMentionsWithFallback,
  generateUUID,
  PUSH_PUBLIC_KEY,
  STORAGE_KEY_INITIAL_NOTIFICATION,
  Storage,
} from "@/foundation"
import { reporting } from "@/platform/analytics"
import type { Subscription } from "@/platform/events"
import {
  addToBadge,
  clearBadge,
  createChannel,
  displayNotification,
  endPushMessages,
  forgetNotifications,
  hasNotificationPermission,
  type LocalNotification,
  type NotificationChannel,
  type OpenedNotification,
  onNotificationOpened,
  onNotificationReceived,
  onPushTokenRefresh,
  removeDeliveredNotifications,
  removeNotification,
  requestNotificationPermission,
  requestPushToken,
  scheduleNotification,
  takeInitialNotification,
} from "@/platform/notifications"

export type NotificationRequest = {
  id?: string
  title: string
  subtitle?: string
  /** May contain tokens for mentions. */
  body: string
  /** Passed to the listeners when the user opens the notification. */
  data?: unknown
  sound?: string
  /** When to show the notification. The default is immediately. */
  fireDate?: Date
  channel?: ANDROID_CHANNEL_TYPES
  /** The address of a picture, such as the sender's. */
  icon?: string
  actions?: readonly NotificationButton[]
}

type NotificationButton = {
  id: string
  title: string
  icon?: string
  /** Whether the button opens the client. */
  appState?: APPSTATE_TYPE
}

/** Shows local notifications, and reports those that the user opens. */
export const Notificator = {
  /**
   * Shows a notification, now or later, and increments the badge of the client's icon. Never
   * rejects.
   */
  async create(request: NotificationRequest): Promise<void> {
    const notification = describeNotification(request)
    const shown = request.fireDate
      ? scheduleNotification(notification, request.fireDate.getTime())
      : displayNotification(notification)
    await shown.catch(reporting("show a notification"))
    await addToBadge(notification.notificationId).catch(reporting("count a notification"))
  },

  /**
   * The notification that opened the client. Each one is returned only once, even after a restart.
   */
  async getInitial(): Promise<OpenedNotification | undefined> {
    const opened = await takeInitialNotification()
    if (!opened) return undefined
    const { notificationId } = opened.notification
    const handled = await Storage.getItem(STORAGE_KEY_INITIAL_NOTIFICATION).catch(
      reporting("read which notification was opened"),
    )
    if (handled === notificationId) return undefined
    Storage.setItem(STORAGE_KEY_INITIAL_NOTIFICATION, notificationId).catch(
      reporting("remember which notification was opened"),
    )
    return opened
  },

  /** Removes a notification that was handled. */
  async removeNotification(id: string): Promise<void> {
    await Storage.setItem(STORAGE_KEY_INITIAL_NOTIFICATION, id).catch(
      reporting("remember which notification was opened"),
    )
    await removeNotification(id)
  },

  async removeBadge(): Promise<void> {
    await removeDeliveredNotifications()
    await clearBadge()
  },

  /**
   * Removes all notifications and ends the push messages. Called when a session ends, because the
   * next user must not see what is written to this account.
   */
  async forgetAll(): Promise<void> {
    await clearBadge()
    await forgetNotifications()
    await endPushMessages()
  },

  /** Returns the token with which the service sends push messages to this device. */
  getToken: (): Promise<string | undefined> => requestPushToken(PUSH_PUBLIC_KEY),
  onTokenRefresh: (listener: (token: string) => void): (() => void) =>
    onPushTokenRefresh(listener, PUSH_PUBLIC_KEY).remove,

  checkPermissions: hasNotificationPermission,
  requestPermissions: requestNotificationPermission,

  onNotificationOpened: (listener: (opened: OpenedNotification) => void): (() => void) =>
    onNotificationOpened(listener).remove,
  /** Notifications that arrive while the client is visible. */
  onNotification: (listener: (notification: LocalNotification) => void): Subscription =>
    onNotificationReceived(listener),
}

export const describeNotification = ({
  id = generateUUID(),
  title,
  subtitle,
  body,
  data,
  sound = "default",
  channel = ANDROID_CHANNEL_TYPES.default,
  icon,
  actions = [],
}: NotificationRequest): LocalNotification => ({
  notificationId: id,
  title,
  subtitle,
  body: decodePatientMentionsWithFallback(decodeUserMentionsWithFallback(body)),
  data,
  sound,
  channelId: channels[channel].id,
  icon,
  actions: actions.map(({ appState = APPSTATE_TYPE.foreground, ...button }) => ({
    ...button,
    isForeground: appState === APPSTATE_TYPE.foreground,
  })),
})

const channels: Record<ANDROID_CHANNEL_TYPES, NotificationChannel> = {
  DEFAULT: { id: "fcm_default_channel", name: "Other", importance: "high" },
  MESSAGE: { id: "fcm_message_channel", name: "Message", importance: "high" },
  INVITATION: { id: "fcm_invitation_channel", name: "Invitation", importance: "high" },
  REACTION: { id: "fcm_reaction_channel", name: "Reaction", importance: "low" },
}

for (const channel of Object.values(channels)) createChannel(channel)
