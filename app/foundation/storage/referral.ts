import { reporting } from "@/platform/analytics"
import { Storage, TabStorage } from "@/platform/storage"
import { CAMPAIGN, REFERRAL_LINK } from "../constants/constants"
import { SharedStorage } from "./SharedStorage"
import { STORAGE_KEY_AUTH } from "./storageKeys"

// The last link that the user has followed, and its campaign, wait in this tab until the link can be
// opened. New users may close the tab before they have signed up, or sign up in another one, so until
// then the device keeps a copy for the other tabs.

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

/**
 * Takes over the copy if the user hasn't followed a link in this tab. Call this before the link of a new
 * user is needed.
 */
export const restoreReferral = (): Promise<void> =>
  copyToTab().catch(reporting("look for the link that the user has followed"))

const copyToTab = async () => {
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
