import { getThemeValue, noop, openLink } from "@/foundation"

export const openPage = (address: string): void => {
  openLink(address, { preferredBarTintColor: String(getThemeValue("$primaryColor")) }).catch(noop)
}
