import { CAMPAIGN, REFERRAL_LINK, Storage } from "@/foundation"
import { inTurn } from "@/platform/storage"

/**
 * Returns the link that the user followed before it could be opened, and deletes it together with
 * its campaign. Only the first caller gets the link.
 */
export const takeReferralLink = (): Promise<string | undefined> =>
  inTurn(REFERRAL_LINK, async () => {
    const link = await Storage.getItem(REFERRAL_LINK)
    if (link) await Storage.multiRemove([REFERRAL_LINK, CAMPAIGN])
    return link
  })
