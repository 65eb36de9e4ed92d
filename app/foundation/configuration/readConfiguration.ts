/** The settings from the build, as texts. Contains only the keys below. */
type Environment = Readonly<Record<string, string | undefined>>

/**
 * Converts a text to its setting, or returns `undefined` if it is invalid. Results such as
 * `false`, `0` and an empty text are valid, so callers must compare with `undefined`.
 */
type Check<T> = (text: string, origin: string) => T | undefined

const text: Check<string> = (value) => value
/**
 * Returns the matching choice rather than the text, which gives the result the narrow type. Case
 * matters.
 */
const oneOf =
  <T extends string>(...choices: T[]): Check<T> =>
  (value) =>
    choices.find((choice) => choice === value)
/**
 * `Number` turns a blank text into 0, so blank texts are refused first. "0" itself passes, because
 * it is a text that isn't empty.
 */
const number: Check<number> = (value) =>
  value.trim() && Number.isFinite(Number(value)) ? Number(value) : undefined
const boolean: Check<boolean> = (value) => {
  if (/^(true|1|yes)$/i.test(value)) return true
  return /^(false|0|no)$/i.test(value) ? false : undefined
}
/** A list as JSON. */
const list: Check<string[]> = (value) => {
  try {
    const parsed = JSON.parse(value)
    return Array.isArray(parsed) ? parsed.map(String) : undefined
  } catch {
    return undefined
  }
}
/**
 * Letters, digits, dots and hyphens with an optional port, as in "localhost:8080". A scheme or a
 * path makes it invalid.
 */
const hostName: Check<string> = (value) =>
  /^[a-z\d]([a-z\d.-]*[a-z\d])?(:\d+)?$/i.test(value) ? value : undefined
/** A path is taken on the host that serves the client. */
const toAddress = (value: string, origin: string): string =>
  /^\/(?!\/)/.test(value) ? origin + value : value
const url: Check<string> = (value, origin) => {
  const address = toAddress(value, origin)
  return /^https?:|^wss?:/i.test(address) && URL.canParse(address) ? address : undefined
}

const required = <T>(check: Check<T>) => ({ check, fallback: undefined })
/**
 * The fallback is a text like those from the build, because it passes through the same check:
 * "512000000" becomes the number 512000000.
 */
const optional = <T>(check: Check<T>, fallback: string) => ({ check, fallback })

/**
 * The single source for the checked keys: the type `Configuration`, the list of keys and the loop
 * in `readConfiguration` all follow from it. An entry added here needs no change there.
 */
const CHECKED = {
  STORAGE_PREFIX: optional(text, "MIVORA."),
  ACTION_PREFIX: optional(text, "@MIVORA/"),
  API_ENDPOINT: required(url),
  API_WS_ENDPOINT: required(url),
  AUTH_METHOD: optional(oneOf("phone", "zek"), "phone"),
  FILE_SIZE_LIMIT: optional(number, "512000000"),
  URL_SCHEMA: required(text),
  DYNAMIC_LINK_DOMAIN: required(hostName),
  DYNAMIC_LINK_API_KEY: optional(text, ""),
  TERMS_URL: required(url),
  PRIVACY_URL: required(url),
  FAQ_URL: required(url),
  BLUR_IMAGE_VIDEO_URL: required(url),
  MAX_LENGTH_PREVIEW_MESSAGE: optional(number, "100"),
  STRIPE_PUBLIC_KEY: required(text),
  DEFAULT_SELECTED_DONATE: optional(text, "3"),
  DONATE_LIST_PROPOSITION: optional(list, '["1", "3", "10"]'),
  MERCHANT_ID: required(text),
  CARD_PROVIDER_ENDPOINT: required(url),
  PUSH_PUBLIC_KEY: optional(text, ""),
  CONNECT_TO_INSPECTOR: optional(boolean, "false"),
  HIDE_RECIPIENT: optional(boolean, "false"),
  DISABLE_USERNAME_EDIT: optional(boolean, "false"),
  DISABLE_USER_SOCIALS: optional(boolean, "false"),
  UPDATE_DEPLOYMENT_KEY_IOS: optional(text, ""),
  UPDATE_DEPLOYMENT_KEY_ANDROID: optional(text, ""),
  DATABASE_PATH: optional(text, ""),
  FALLBACK_LANGUAGE_LOCALE: optional(text, "en"),
  FALLBACK_LANGUAGE_RTL: optional(boolean, "false"),
  ENABLE_MONETIZATION: optional(boolean, "false"),
  MONETIZATION_DASHBOARD_URL: required(url),
  REFERRAL_PROGRAM_URL: required(url),
  MEDIA_IMAGE_MAX_WIDTH: optional(number, "3500"),
  MEDIA_IMAGE_QUALITY: optional(number, "0.3"),
  MEDIA_IMAGE_HIGHQ_MAX_WIDTH: optional(number, "5000"),
  MEDIA_IMAGE_HIGHQ_QUALITY: optional(number, "0.5"),
  APP: optional(text, "pelno"),
}

/** Passed on unchanged; `undefined` if the build doesn't set them. */
const UNCHECKED = [
  "DEVICE_SUBSCRIPTION_ENDPOINT",
  "DEVICE_CANCEL_SUBSCRIPTION_ENDPOINT",
  "DEBUG_MACHINE_HOST",
  "CLIENT_ID",
  "DISALLOW_FIND_BEST_AVAILABLE_LANGUAGE",
  "SUPPORT_EMAIL",
] as const

/** Unchecked addresses, which only builds with `AUTH_METHOD=zek` need. */
const IDENTITY_SERVICE = ["ZEK_ENDPOINT", "ZEK_API_ENDPOINT", "ZEK_REDIRECT_URL"] as const

type CheckedKey = keyof typeof CHECKED
type UncheckedKey = (typeof UNCHECKED | typeof IDENTITY_SERVICE)[number]

export type Configuration = Readonly<
  {
    /**
     * The type that the key's check returns, without the `undefined` that stands for a failure.
     * `AUTH_METHOD` is thus "phone" or "zek", not any string.
     */
    [Key in CheckedKey]: NonNullable<ReturnType<(typeof CHECKED)[Key]["check"]>>
  } & { [Key in UncheckedKey]: string | undefined }
>

export const CONFIGURATION_KEYS: readonly string[] = [
  ...Object.keys(CHECKED),
  ...UNCHECKED,
  ...IDENTITY_SERVICE,
]

/**
 * Throws a single error that names all missing and invalid keys, so that they can be fixed
 * together.
 */
export const readConfiguration = (environment: Environment, origin: string): Configuration => {
  const faults: string[] = []
  const values: Record<string, unknown> = {}
  for (const [key, { check, fallback }] of Object.entries(CHECKED)) {
    // Only an absent key gets the fallback. An empty text from the build is kept, so it is valid
    // for an optional text but a fault for an optional number or boolean.
    const given = environment[key] ?? fallback
    // Without a fallback, an empty text counts as missing. This also catches required texts, which
    // the check `text` would let through.
    if (given === undefined || (given === "" && fallback === undefined)) {
      faults.push(`${key} is missing`)
      continue
    }
    // Stored before it is tested, which does no harm: any fault makes the function throw before
    // `values` is returned.
    values[key] = check(given, origin)
    if (values[key] === undefined) faults.push(`${key} can't be "${given}"`)
  }
  if (faults.length > 0) throw new Error(`The configuration is incomplete: ${faults.join("; ")}`)
  for (const key of UNCHECKED) values[key] = environment[key]
  // A path is completed with the origin, and other texts stay as they are. An absent or empty
  // setting becomes `undefined`.
  for (const key of IDENTITY_SERVICE)
    values[key] = toAddress(environment[key] ?? "", origin) || undefined
  // The compiler can't follow the loops, so the type rests on them: each key of the three tables
  // has been assigned, and a checked one is never `undefined` here.
  return values as Configuration
}
