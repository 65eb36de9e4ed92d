import { URL_SCHEMA } from "../configuration"

/** How the client's own links begin. */
export const URI_PREFIX = `${URL_SCHEMA}://`
export const HTTPS_PROTOCOL = "https://"

/** Links of campaigns that never change. */
export const CONSISTENT_URLS = { WELCOME1: { campaign: "Welcome" } } as const

// Kept in the private store, without the prefix of the other keys:

/** A link that waits until its reader has signed in. */
export const REFERRAL_LINK = "@Referral_Link"
/** The campaign of that link. */
export const CAMPAIGN = "@Campaign"
/** Name of the tutorial to show after the first sign-in. */
export const SHOW_ONBOARDING = "@ShowOnboarding"

/** Milliseconds since somebody was last seen, up to which they count as online. */
export const ONLINE_VISIBILITY_DELAY = 300_000
export const MESSAGE_TIME_FORMAT = { hour: "numeric", minute: "numeric" } as const
export const DATE_FORMAT = "MM/dd/yyyy"

/** Stands for the built-in thanks where a room has no donation message of its own. */
export const DEFAULT_DONATION_MESSAGE = "__donation_message__"

/** The service's `error` when an e-mail address already belongs to somebody. */
export const EMAIL_DUPLICATE_EXCEPTION = "EMAIL_DUPLICATE_EXCEPTION"

// Fees, as they are shown beside a price. Except for the flat one they are parts of the amount.
export const PELNO_FEE = 0.12
/** For the processing of a payment, which costs 0.30 more. */
export const APPROX_FEE = 0.03
/** Flat, for an appointment that costs up to 250. */
export const YULP_FEE = 4.99
export const YULP_FEE_BIG_AMOUNT = 0.02

/** Whether an action button of a notification brings the client to the front. */
export const APPSTATE_TYPE = { foreground: "FOREGROUND", background: "BACKGROUND" } as const
export type APPSTATE_TYPE = (typeof APPSTATE_TYPE)[keyof typeof APPSTATE_TYPE]

/** The channels of notifications that a user can silence one by one. */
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
