import { type Api, Notificator, registerDevice } from "@/data/services"
import { Localization, noop } from "@/foundation"
import type { Subscription } from "@/platform/events"
import { isRoomMessage, openNotification } from "./openNotification"
import { type NotifiedEvent, readNotification } from "./readNotification"

type OpenedNotification = NonNullable<Awaited<ReturnType<typeof Notificator.getInitial>>>

/**
 * Registers this device for push messages with every sign-in, and opens the notifications that the
 * user taps. One that comes before the session is ready, or before its room is stored, waits.
 */
export const followNotifications = (api: Api): (() => void) => {
  let waiting: OpenedNotification | undefined

  const open = (opened?: OpenedNotification) => {
    // Only the last one is opened.
    waiting = opened ?? waiting
    if (!waiting || !api.appReady) return
    const { notificationId, data } = waiting.notification
    const notified = readNotification(data)
    if (notified && !api.synced && !isStored(api, notified)) return
    waiting = undefined
    if (notified) openAndRemove(notificationId, notified).catch(noop)
  }

  const start = () => {
    tellAccount(api)
    registerDevice(api).catch(noop)
    Notificator.getInitial().then(open).catch(noop)
  }
  if (api.appReady) start()

  const subscriptions: Subscription[] = [
    api.onAppReady(start),
    api.onSynced(() => open()),
    Localization.onLocalizationChanged(() => tellAccount(api)),
  ]
  const removers = [
    ...subscriptions.map(({ remove }) => remove),
    Notificator.onNotificationOpened(open),
    Notificator.onTokenRefresh((token) => api.subscribeNotifications(token)),
  ]
  return () => {
    for (const remove of removers) remove()
  }
}

const tellAccount = ({ currentUser }: Api) => {
  if (currentUser) Notificator.setAccount(currentUser.id).catch(noop)
}

const isStored = ({ db }: Api, notified: NotifiedEvent): boolean =>
  isRoomMessage(notified) &&
  db.getById("Room", notified.roomId ?? "") !== undefined &&
  db.getById("Topic", notified.topicId ?? "") !== undefined

const openAndRemove = async (notificationId: string, notified: NotifiedEvent): Promise<void> => {
  await openNotification(notified)
  await Notificator.removeNotification(notificationId)
  await Notificator.removeBadge()
}
