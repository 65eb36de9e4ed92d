import { type Api, Notificator, registerDevice } from "@/data/services"
import { reporting } from "@/platform/analytics"
import { isRoomMessage, openNotification } from "./openNotification"
import { type NotifiedEvent, readNotification } from "./readNotification"
import { whenUserMovesOn } from "./whenUserMovesOn"

type OpenedNotification = NonNullable<Awaited<ReturnType<typeof Notificator.getInitial>>>

/**
 * Registers this device for push messages after each sign-in, and opens the notifications that the
 * user taps. A tapped notification waits until the session is ready and its room is stored. Only the
 * last one waits, and only until the user begins something else.
 */
export const followNotifications = (api: Api): (() => void) => {
  let waiting: OpenedNotification | undefined

  const open = (opened?: OpenedNotification) => {
    waiting = opened ?? waiting
    if (!waiting || !api.appReady) return
    const { notificationId, data } = waiting.notification
    const notified = readNotification(data)
    if (notified && !api.synced && !isStored(api, notified)) return
    waiting = undefined
    if (notified) openAndRemove(notificationId, notified).catch(reporting("open a notification"))
  }

  const start = () => {
    registerDevice(api).catch(reporting("register for push messages"))
    Notificator.getInitial().then(open).catch(reporting("open the first notification"))
  }
  if (api.appReady) start()

  const removers = [
    api.onAppReady(start).remove,
    api.onSynced(() => open()).remove,
    // The next session may belong to another account.
    api.onAuthenticated((viewer) => {
      if (!viewer) waiting = undefined
    }).remove,
    whenUserMovesOn(() => {
      waiting = undefined
    }),
    Notificator.onNotificationOpened(open),
    Notificator.onTokenRefresh((token) => api.subscribeNotifications(token)),
  ]
  return () => {
    for (const remove of removers) remove()
  }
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
