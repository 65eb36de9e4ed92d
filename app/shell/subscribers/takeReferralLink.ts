import { CAMPAIGN, REFERRAL_LINK, Storage } from "@/foundation"
import { inTurn } from "@/platform/storage"

/**
 * The link that somebody followed before they could get there. Only who asks first gets it, and its
 * campaign has served then.
 */
export const takeReferralLink = (): Promise<string | undefined> =>
  inTurn(REFERRAL_LINK, async () => {
    const link = await Storage.getItem(REFERRAL_LINK)
    if (link) await Storage.multiRemove([REFERRAL_LINK, CAMPAIGN])
    return link
  })
