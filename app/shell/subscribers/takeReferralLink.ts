import { CAMPAIGN, REFERRAL_LINK, TabStorage } from "@/foundation"

/**
 * Returns the link that the user followed before it could be opened, and deletes it together with
 * its campaign. Only the first caller gets the link.
 */
export const takeReferralLink = (): string | undefined => {
  const link = TabStorage.getItem(REFERRAL_LINK)
  TabStorage.removeItem(REFERRAL_LINK)
  TabStorage.removeItem(CAMPAIGN)
  return link
}
