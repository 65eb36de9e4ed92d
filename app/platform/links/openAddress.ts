import { expectToStay } from "@/platform/navigation"

/**
 * Allows web pages, mails, text messages and calls. Other schemes could run a script in the client.
 */
const canOpenAddress = (address: string): boolean =>
  /^(https?|mailto|tel|sms):/i.test(address) && URL.canParse(address)

/**
 * Opens the address in the browser or in the application for it. Must be called directly in the
 * user's tap.
 */
export const openAddress = (address: string): boolean => {
  if (!canOpenAddress(address)) return false
  if (/^https?:/i.test(address)) window.open(address, "_blank", "noopener")
  else {
    expectToStay()
    location.assign(address)
  }
  return true
}

/**
 * Whether the user has tapped in the last seconds. Without that, browsers don't open another
 * application.
 */
export const hasRecentTap = (): boolean => navigator.userActivation?.isActive ?? false
