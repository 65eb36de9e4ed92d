/*
 * Checks how texts from the build become typed settings: which defaults apply, how single values
 * are converted and what the error says. Each test starts from a minimal valid set and changes
 * only the keys it is about.
 */
import { expect, test } from "vitest"
import { readConfiguration } from "./readConfiguration"

/**
 * The keys without a default. Leaving out any of them makes `readConfiguration` throw.
 */
const required = {
  API_ENDPOINT: "/api/v1",
  API_WS_ENDPOINT: "wss://api.example/v1/ws",
  URL_SCHEMA: "pelno",
  DYNAMIC_LINK_DOMAIN: "link.example",
  TERMS_URL: "https://example.org/terms",
  PRIVACY_URL: "https://example.org/privacy",
  FAQ_URL: "https://example.org/faq",
  BLUR_IMAGE_VIDEO_URL: "https://example.org/locked.jpg",
  STRIPE_PUBLIC_KEY: "pk_test",
  MERCHANT_ID: "merchant",
  CARD_PROVIDER_ENDPOINT: "https://cards.example",
  MONETIZATION_DASHBOARD_URL: "https://example.org/earnings",
  REFERRAL_PROGRAM_URL: "https://example.org/referrals",
}
/**
 * A change to `undefined` overrides the value above, which is how a test removes a required key.
 */
const read = (changes: Record<string, string | undefined>) =>
  readConfiguration({ ...required, ...changes }, "https://client.example")

test("settings that a build leaves out have defaults", () => {
  // `toEqual` ignores properties that are `undefined`, so the unchecked keys, which this build
  // doesn't set, needn't be listed.
  expect(read({})).toEqual({
    ...required,
    API_ENDPOINT: "https://client.example/api/v1",
    STORAGE_PREFIX: "MIVORA.",
    ACTION_PREFIX: "@MIVORA/",
    AUTH_METHOD: "phone",
    FILE_SIZE_LIMIT: 512_000_000,
    DYNAMIC_LINK_API_KEY: "",
    MAX_LENGTH_PREVIEW_MESSAGE: 100,
    DEFAULT_SELECTED_DONATE: "3",
    DONATE_LIST_PROPOSITION: ["1", "3", "10"],
    PUSH_PUBLIC_KEY: "",
    CONNECT_TO_INSPECTOR: false,
    HIDE_RECIPIENT: false,
    DISABLE_USERNAME_EDIT: false,
    DISABLE_USER_SOCIALS: false,
    UPDATE_DEPLOYMENT_KEY_IOS: "",
    UPDATE_DEPLOYMENT_KEY_ANDROID: "",
    DATABASE_PATH: "",
    FALLBACK_LANGUAGE_LOCALE: "en",
    FALLBACK_LANGUAGE_RTL: false,
    ENABLE_MONETIZATION: false,
    MEDIA_IMAGE_MAX_WIDTH: 3500,
    MEDIA_IMAGE_QUALITY: 0.3,
    MEDIA_IMAGE_HIGHQ_MAX_WIDTH: 5000,
    MEDIA_IMAGE_HIGHQ_QUALITY: 0.5,
    APP: "pelno",
  })
})

// The last two rows show unchecked keys: "false" stays a text and isn't turned into a boolean, and
// "no address" is accepted.
test.each([
  ["HIDE_RECIPIENT", "YES", true],
  ["MEDIA_IMAGE_QUALITY", "0.8", 0.8],
  ["DONATE_LIST_PROPOSITION", "[5, 20]", ["5", "20"]],
  ["APP", "another", "another"],
  ["DISALLOW_FIND_BEST_AVAILABLE_LANGUAGE", "false", "false"],
  ["ZEK_ENDPOINT", "no address", "no address"],
])("%s takes %j", (key, text, expected) => {
  expect(read({ [key]: text })).toHaveProperty(key, expected)
})

test("the error names all missing and invalid keys", () => {
  const faults = {
    URL_SCHEMA: undefined,
    DYNAMIC_LINK_DOMAIN: "https://link.example",
    TERMS_URL: "",
    FAQ_URL: "javascript:alert(1)",
    AUTH_METHOD: "e-mail",
    FILE_SIZE_LIMIT: "large",
    ENABLE_MONETIZATION: "constructor",
    DONATE_LIST_PROPOSITION: "5",
  }
  // Stays empty if nothing is thrown. Then there is no match, and the comparison below fails.
  let message = ""
  try {
    read(faults)
  } catch (error) {
    message = (error as Error).message
  }
  // Picks the keys out of the message as runs of at least five capitals or underscores; the
  // rejected values are in lower case and don't match. Both sides are sorted, because the message
  // follows the order of the checks.
  expect(message.match(/[A-Z_]{5,}/g)?.sort()).toEqual(Object.keys(faults).sort())
})
