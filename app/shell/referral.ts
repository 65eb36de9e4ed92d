import {
  CAMPAIGN,
  REFERRAL_LINK,
  SharedStorage,
  STORAGE_KEY_AUTH,
  Storage,
  TabStorage,
} from "@/foundation"
import { reporting } from "@/platform/analytics"

// The last link that the user has followed, and its campaign, wait in this tab until the link can be
// opened. New users may close the tab before they have signed up, so until then the device keeps a copy
// for the next tab.

const KEYS = [REFERRAL_LINK, CAMPAIGN]

export const rememberReferral = (link: string, campaign?: string): void => {
  TabStorage.setItem(REFERRAL_LINK, link)
  if (campaign) TabStorage.setItem(CAMPAIGN, campaign)
  copyToDevice().catch(reporting("store the link that the user has followed"))
}

const copyToDevice = async () => {
  if (await SharedStorage.getItem(STORAGE_KEY_AUTH)) return
  for (const key of KEYS) {
    const text = TabStorage.getItem(key)
    if (text) await Storage.setItem(key, text)
  }
}

/** Call this when the client starts for a user who hasn't signed up yet. */
export const restoreReferral = async (): Promise<void> => {
  if (TabStorage.getItem(REFERRAL_LINK)) return
  for (const key of KEYS) {
    const text = await Storage.getItem(key)
    if (text) TabStorage.setItem(key, text)
  }
}

/** Call this when the user has signed up. */
export const forgetReferralCopy = (): Promise<void> => Storage.multiRemove(KEYS)

/**
 * Returns the link and deletes it from this tab, with its campaign. Only the first caller gets the link.
 */
export const takeReferralLink = (): string | undefined => {
  const link = TabStorage.getItem(REFERRAL_LINK)
  for (const key of KEYS) TabStorage.removeItem(key)
  return link
}
