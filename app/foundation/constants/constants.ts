import { URL_SCHEMA } from "../configuration"

/** The beginning of links with the client's own URL scheme. */
export const URI_PREFIX = `${URL_SCHEMA}://`
export const HTTPS_PROTOCOL = "https://"

/** Links of permanent campaigns. */
export const CONSISTENT_URLS = { WELCOME1: { campaign: "Welcome" } } as const

// Keys in the private store, without the prefix of the other keys:

/** A link to open after the user has signed in. */
export const REFERRAL_LINK = "@Referral_Link"
/** The campaign of the referral link. */
export const CAMPAIGN = "@Campaign"
/** Name of the tutorial to show after the first sign-in. */
export const SHOW_ONBOARDING = "@ShowOnboarding"

/** Users count as online for this many milliseconds after they were last seen. */
export const ONLINE_VISIBILITY_DELAY = 300_000
export const MESSAGE_TIME_FORMAT = { hour: "numeric", minute: "numeric" } as const

/** Placeholder for the default text, for rooms without their own donation message. */
export const DEFAULT_DONATION_MESSAGE = "__donation_message__"

/** The service's `error` when an e-mail address is used by another account. */
export const EMAIL_DUPLICATE_EXCEPTION = "EMAIL_DUPLICATE_EXCEPTION"

// Fees that are shown next to a price. Except for the flat one, they are fractions of the amount.
export const PELNO_FEE = 0.12
/** For processing a payment, in addition to 0.30 per payment. */
export const APPROX_FEE = 0.03
/** A flat fee for appointments that cost up to 250. */
export const YULP_FEE = 4.99
export const YULP_FEE_BIG_AMOUNT = 0.02

/** Whether an action button of a notification brings the client to the front. */
export const APPSTATE_TYPE = { foreground: "FOREGROUND", background: "BACKGROUND" } as const
export type APPSTATE_TYPE = (typeof APPSTATE_TYPE)[keyof typeof APPSTATE_TYPE]

/** The notification channels, which users can mute separately. */
export const ANDROID_CHANNEL_TYPES = {
  default: "DEFAULT",
  message: "MESSAGE",
  invitation: "INVITATION",
  reaction: "REACTION",
} as const
export type ANDROID_CHANNEL_TYPES =
  (typeof ANDROID_CHANNEL_TYPES)[keyof typeof ANDROID_CHANNEL_TYPES]

/** The first day of the appointment calendars. */
export const MIN_DATE_APPOINTMENT = "2020-02-01"
/** How a repeated appointment ends. */
export const UntilAppointmentType = { END_DATE: "end-date", QUANTITY: "quantity" } as const
export type UntilAppointmentType = (typeof UntilAppointmentType)[keyof typeof UntilAppointmentType]
