import { Api } from "@/data/services"
import {
  CAMPAIGN,
  getPathFromUniversalLink,
  getUrlParam,
  REFERRAL_LINK,
  Storage,
} from "@/foundation"

/** What brought somebody to the client. */
export type Origin = { referrerId?: string; campaign?: string }

/** To be read before the session starts: the links of a session replace it. */
export const readOrigin = async (): Promise<Origin> => {
  const [link, campaign] = await Promise.all([
    Storage.getItem(REFERRAL_LINK),
    Storage.getItem(CAMPAIGN),
  ])
  return { referrerId: await referrerIdFromLink(link), campaign }
}

/** Tells the service. */
export const reportOrigin = async ({ referrerId, campaign }: Origin): Promise<void> => {
  const { call } = Api.getInstance()
  if (referrerId) await call.setReferral(referrerId)
  if (campaign) await call.setAdvertisements({ campaignName: campaign })
}

/** The user who shared the link: named in it, or the one to whose profile or chat it leads. */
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
