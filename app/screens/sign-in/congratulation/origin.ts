import { Api } from "@/data/services"
import {
  CAMPAIGN,
  getPathFromUniversalLink,
  getUrlParam,
  REFERRAL_LINK,
  restoreReferral,
  TabStorage,
} from "@/foundation"

/** How the user found the client. */
export type Origin = { referrerId?: string; campaign?: string }

/**
 * Call this before the session starts, because links opened in the session replace the stored one.
 */
export const readOrigin = async (): Promise<Origin> => {
  await restoreReferral()
  const [link, campaign] = [TabStorage.getItem(REFERRAL_LINK), TabStorage.getItem(CAMPAIGN)]
  return { referrerId: await referrerIdFromLink(link), campaign }
}

/** Sends the origin to the server. */
export const reportOrigin = async ({ referrerId, campaign }: Origin): Promise<void> => {
  const { call } = Api.getInstance()
  if (referrerId) await call.setReferral(referrerId)
  if (campaign) await call.setAdvertisements({ campaignName: campaign })
}

/**
 * Returns the id of the user who shared the link. It is a parameter of the link, or the link leads
 * to the profile of this user or a chat with them.
 */
export const referrerIdFromLink = async (link?: string): Promise<string | undefined> => {
  if (!link) return undefined
  const named = getUrlParam(link, "referrer")
  if (named) return named
  const path = (await getPathFromUniversalLink(link).catch(() => undefined)) || link
  const id = /^room\/members\/(?:profile|direct)\/([^/]+)$/.exec(path)?.[1]
  try {
    return id && decodeURIComponent(id)
  } catch {
    return undefined
  }
}
