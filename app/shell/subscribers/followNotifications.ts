import { type Api, Notificator, registerDevice } from "@/data/services"
import { Localization, SharedStorage, STORAGE_KEY_AUTH } from "@/foundation"
import { reporting } from "@/platform/analytics"
import type { Subscription } from "@/platform/events"
import { Navigation } from "@/platform/navigation"
import { switchAccount } from "@/screens/session"
import { isRoomMessage, openNotification } from "./openNotification"
import { type NotifiedEvent, readNotification } from "./readNotification"

type OpenedNotification = NonNullable<Awaited<ReturnType<typeof Notificator.getInitial>>>

/**
 * Registers this device for push messages after each sign-in, and opens the notifications that the
 * user taps. A tapped notification waits until the session of its account is ready and its room is
 * stored. Only the last one waits.
 */
export const followNotifications = (api: Api): (() => void) => {
  let waiting: OpenedNotification | undefined
  let isSwitching = false

  const open = (opened?: OpenedNotification) => {
    waiting = opened ?? waiting
    if (!waiting || !api.appReady || isSwitching) return
    const { notificationId, accountId, data } = waiting.notification
    if (accountId && accountId !== api.currentUser?.id) {
      openAccount(accountId).catch(reporting("open the account of a notification"))
      return
    }
    const notified = readNotification(data)
    if (notified && !api.synced && !isStored(api, notified)) return
    waiting = undefined
    if (notified) openAndRemove(notificationId, notified).catch(reporting("open a notification"))
  }

  const openAccount = async (accountId: string) => {
    isSwitching = true
    try {
      // The account may have been logged out since the notification came.
      if (accountId in (await api.getStoredAccountsMapper())) {
        if (!api.authenticated) await Navigation.reset("AppLoading")
        await switchAccount(accountId)
      }
    } finally {
      isSwitching = false
    }
    if (api.currentUser?.id === accountId) open()
    else waiting = undefined
  }

  /** Accounts stay on the device while another one is being added, and still get notifications. */
  const openWithoutSession = async (opened?: OpenedNotification) => {
    open(opened)
    const accountId = waiting?.notification.accountId
    if (accountId && !isSwitching && (await isSignedOut(api))) await openAccount(accountId)
  }

  const start = () => {
    updateAccount(api)
    registerDevice(api).catch(reporting("register for push messages"))
    Notificator.getInitial().then(open).catch(reporting("open the first notification"))
  }
  let isFollowing = true
  const begin = async () => {
    if (api.appReady) start()
    else if ((await isSignedOut(api)) && isFollowing)
      await openWithoutSession(await Notificator.getInitial())
  }
  begin().catch(reporting("open the first notification"))

  const subscriptions: Subscription[] = [
    api.onAppReady(start),
    api.onSynced(() => open()),
    Localization.onLocalizationChanged(() => updateAccount(api)),
  ]
  const removers = [
    ...subscriptions.map(({ remove }) => remove),
    Notificator.onNotificationOpened((opened) =>
      openWithoutSession(opened).catch(reporting("open a notification")),
    ),
    Notificator.onTokenRefresh((token) => api.subscribeNotifications(token)),
  ]
  return () => {
    isFollowing = false
    for (const remove of removers) remove()
  }
}

const isSignedOut = async ({ authenticated }: Api): Promise<boolean> =>
  !authenticated && !(await SharedStorage.getItem(STORAGE_KEY_AUTH))

const updateAccount = ({ currentUser }: Api) => {
  if (currentUser)
    Notificator.setAccount(currentUser.id).catch(reporting("show the contents of notifications"))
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
