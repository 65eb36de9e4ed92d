/** Some browsers have notifications only in an installed client. */
export const hasNotificationPermission = async (): Promise<boolean> =>
  globalThis.Notification?.permission === "granted"

/** Asks the user, if called right in a tap and still undecided. Answers whether it is granted. */
export const requestNotificationPermission = async (): Promise<boolean> =>
  (await globalThis.Notification?.requestPermission()) === "granted"
