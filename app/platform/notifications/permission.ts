/** Some browsers only support notifications in the installed client. */
export const hasNotificationPermission = async (): Promise<boolean> =>
  globalThis.Notification?.permission === "granted"

/**
 * Asks users who haven't decided yet. Must be called directly in a tap. Returns whether
 * notifications are allowed.
 */
export const requestNotificationPermission = async (): Promise<boolean> =>
  (await globalThis.Notification?.requestPermission()) === "granted"
