import { bundleId } from "@/platform/device"
import { STORAGE_PREFIX } from "../configuration"

/** The key of a value of type `T`. */
export type StorageKey<T> = string & { readonly [storedValue]?: T }
declare const storedValue: unique symbol

const key = <T = string>(suffix: string) => `${STORAGE_PREFIX}${suffix}` as StorageKey<T>

// In the shared store:

/** The sign-in token: Base64 of login and password joined by a colon. */
export const STORAGE_KEY_AUTH = key("auth")
/** The sign-in tokens of all accounts on this device, by user id. */
export const STORAGE_KEY_ACCOUNTS = key<Record<string, string>>("accounts")
/** Ids of the closed accounts that have messages which only this device knows. */
export const STORAGE_KEY_UNSENT = key<string[]>("unsent")
/** The payments of this account whose outcome the user doesn't know. Signing out keeps them. */
export const getUnsettledPaymentsKey = <Payment>(userId: string) =>
  key<Payment[]>(`unsettledPayments.${userId}`)
/** The tag of the interface language. */
export const STORAGE_KEY_LOCALE = key("locale")
export const STORAGE_KEY_BIOMETRY_ENABLED = key<boolean>("biometryEnabled")
export const STORAGE_KEY_VERIFICATION_ALERT = key<boolean>("verificationAlertShown")
/** True if the user doesn't want to be reminded of appointments without a price. */
export const STORAGE_KEY_APPOINTMENT_AMOUNT_ALERT = key<boolean>("appointmentAlertDismissed")
/**
 * True after the first sign-in on this device. From then on the client can't be used as a guest.
 */
export const STORAGE_KEY_REGISTER = key<boolean>("register")

// In the secure store:

export const STORAGE_KEY_PIN_CODE = key("pinCode")
/** No screen uses this. */
export const STORAGE_KEY_BIOMETRY_CODE = key("biometryCode")
/** The salt from which the encryption keys for a guest's records are derived. */
export const STORAGE_KEY_GUEST_SALT = key("guestSalt")
/** The accounts that are being deleted from this device, with their tokens. */
export const STORAGE_KEY_REMOVED = key("removedAccounts")

// In the private store:

/** A push token that the service hasn't accepted yet. */
export const STORAGE_KEY_PUSH = key("push")
/** The id of the notification that opened the application, or of the last one removed. */
export const STORAGE_KEY_INITIAL_NOTIFICATION = key("initialNotification")
/** "LIGHT" or "DARK". */
export const STORAGE_KEY_THEME = key("theme")
export const STORAGE_KEY_UPDATE_IGNORE_VERSION = key("updateIgnoreVersion")
export const STORAGE_KEY_UPDATE_VERSION = key("updateVersion")
/** The link id and click time of the last deep link that was followed, joined by "|". */
export const STORAGE_KEY_LAST_BRANCH_LINK = key("lastBranchLink")
/** The times of the last synchronisations, in ISO 8601. */
export const STORAGE_KEY_MSG_SUGGEST_SYNCED = key("msgSuggestSynced")
export const STORAGE_KEY_PATIENTS_SYNCED = key("patientsSynced")
/** Stored per device. Delete them when another account or a new database has to fetch everything. */
export const MEDICAL_SYNC_KEYS = [STORAGE_KEY_MSG_SUGGEST_SYNCED, STORAGE_KEY_PATIENTS_SYNCED]
/** The double "s" is a typing error, but installed clients have stored values under this key. */
export const STORAGE_KEY_APPOINTMENTS_SYNCED = key("appointmentssSynced")
/** Appointments are synchronised separately for each account on this device. */
export const getAppointmentsSyncedKey = (userId: string) =>
  `${STORAGE_KEY_APPOINTMENTS_SYNCED}.${userId}`

/** The application group that the client shares with its share target. */
export const APP_GROUP_NAME = `group.${bundleId.slice(0, Math.max(0, bundleId.lastIndexOf(".")))}`
/** The group's folder. Browsers have none. No screen uses this. */
export const APP_GROUP_PATH: string | undefined = undefined
