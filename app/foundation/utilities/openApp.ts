import { isIOS } from "@/platform/device"
import { isEmail } from "./isEmail"
import { tryToOpenLink } from "./openLink"
import { parsePhoneNumber } from "./phoneNumbers"

/** The applications that can send a message to somebody outside the client. */
export const OpenAppType = { EMAIL: "EMAIL", SMS: "SMS", TEL: "TEL" } as const
export type OpenAppType = (typeof OpenAppType)[keyof typeof OpenAppType]

export type OpenAppRequest = {
  /** E-mail addresses or phone numbers. Invalid ones are left out. */
  recipients?: readonly string[]
  subject?: string
  body?: string
}

/** Opens the application with a prepared message. Rejects when no recipient is valid. */
export const openApp = async (
  type: OpenAppType,
  { recipients = [], subject = "", body = "" }: OpenAppRequest,
): Promise<boolean | undefined> => {
  const to = recipients.flatMap((recipient) => RECIPIENTS[type]?.(recipient) || [])
  if (!to.length) return Promise.reject()
  return tryToOpenLink(
    ADDRESSES[type](to.join(","), encodeURIComponent(subject), encodeURIComponent(body)),
  )
}

/** There is no default country, so text messages only go to numbers that begin with "+". */
const RECIPIENTS: Record<OpenAppType, (text: string) => string | undefined> = {
  EMAIL: (text) => (isEmail(text) ? encodeRecipient(text) : undefined),
  SMS: (text) => (parsePhoneNumber(text) ? encodeRecipient(text) : undefined),
  // The user's phone knows how to dial a number without a country.
  TEL: (text) => parsePhoneNumber(text)?.number ?? text.replace(/[^\d+]/g, ""),
}

const ADDRESSES = {
  EMAIL: (to: string, subject: string, body: string) =>
    `mailto:${to}?body=${body}&subject=${subject}`,
  SMS: (to: string, _subject: string, body: string) =>
    isIOS ? `sms://open?addresses=${to}&body=${body}` : `sms:${to}?body=${body}`,
  TEL: (to: string) => `tel:${to}`,
}

/**
 * An address can contain "?" and "&", which could add further recipients if they weren't encoded.
 */
const encodeRecipient = (recipient: string) =>
  encodeURIComponent(recipient).replaceAll("%40", "@").replaceAll("%2B", "+")
