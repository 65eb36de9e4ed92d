import { REFERRAL_LINK, Storage } from "@/foundation"
import { inTurn } from "@/platform/storage"

/** The link that somebody followed before they could get there. Only who asks first gets it. */
export const takeReferralLink = (): Promise<string | undefined> =>
  inTurn(REFERRAL_LINK, async () => {
    const link = await Storage.getItem(REFERRAL_LINK)
    if (link) await Storage.removeItem(REFERRAL_LINK)
    return link
  })
