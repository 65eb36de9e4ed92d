/*
 * Opens an address in the theme's primary colour; failures go to `failureAlert`.
 */
import { failureAlert, getThemeValue, openLink } from "@/foundation"

export const openPage = (address: string): void => {
  openLink(address, { preferredBarTintColor: String(getThemeValue("$primaryColor")) }).catch(
    failureAlert,
  )
}
