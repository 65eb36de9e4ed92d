/*
 * Reads the settings once, when this module is first imported, and exports each as a constant. The
 * texts come from the build, and `readConfiguration` checks and converts them, with the page's
 * origin completing addresses that are mere paths. A missing or invalid setting makes the import
 * itself throw, so no importing module runs with half a configuration.
 */
import { pageOrigin } from "@/platform/device"
import { readConfiguration } from "./readConfiguration"

/** Filled in by the build with the values of the known keys. */
declare const __ENVIRONMENT__: Record<string, string>

export const {
  STORAGE_PREFIX,
  ACTION_PREFIX,
  API_ENDPOINT,
  API_WS_ENDPOINT,
  AUTH_METHOD,
  FILE_SIZE_LIMIT,
  URL_SCHEMA,
  DYNAMIC_LINK_DOMAIN,
  DYNAMIC_LINK_API_KEY,
  TERMS_URL,
  PRIVACY_URL,
  FAQ_URL,
  BLUR_IMAGE_VIDEO_URL,
  MAX_LENGTH_PREVIEW_MESSAGE,
  STRIPE_PUBLIC_KEY,
  DEFAULT_SELECTED_DONATE,
  DONATE_LIST_PROPOSITION,
  MERCHANT_ID,
  PUSH_PUBLIC_KEY,
  CONNECT_TO_INSPECTOR,
  HIDE_RECIPIENT,
  DISABLE_USERNAME_EDIT,
  DISABLE_USER_SOCIALS,
  UPDATE_DEPLOYMENT_KEY_IOS,
  UPDATE_DEPLOYMENT_KEY_ANDROID,
  DATABASE_PATH,
  FALLBACK_LANGUAGE_LOCALE,
  FALLBACK_LANGUAGE_RTL,
  ENABLE_MONETIZATION,
  MONETIZATION_DASHBOARD_URL,
  MEDIA_IMAGE_MAX_WIDTH,
  MEDIA_IMAGE_QUALITY,
  MEDIA_IMAGE_HIGHQ_MAX_WIDTH,
  MEDIA_IMAGE_HIGHQ_QUALITY,
  APP,
  DEVICE_SUBSCRIPTION_ENDPOINT,
  DEVICE_CANCEL_SUBSCRIPTION_ENDPOINT,
  DEBUG_MACHINE_HOST,
  ZEK_ENDPOINT,
  ZEK_API_ENDPOINT,
  ZEK_REDIRECT_URL,
  CLIENT_ID,
  DISALLOW_FIND_BEST_AVAILABLE_LANGUAGE,
  SUPPORT_EMAIL,
} = readConfiguration(__ENVIRONMENT__, pageOrigin)

/** The editions of the client. Each build is made for one of them. */
export const AppProvider = {
  /** The medical edition. */
  YULP: "yulp",
  PELNO: "pelno",
  HIX: "zudozuv",
} as const

/**
 * `APP` may be any text, not just a value of `AppProvider`. With another one, all three flags are
 * false.
 */
export const isPelno = APP === AppProvider.PELNO
export const isYulp = APP === AppProvider.YULP
export const isHIX = APP === AppProvider.HIX
