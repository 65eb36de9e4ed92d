import { type Api, UniversalLink } from "@/data/services"
import {
  getPathFromUniversalLink,
  openUniversalLink,
  REFERRAL_LINK,
  rememberReferral,
  SERVICE_TOPIC_IDS,
  SharedStorage,
  STORAGE_KEY_AUTH,
  TabStorage,
  takePendingTutorial,
  takeReferralLink,
  UserProperties,
  UserType,
} from "@/foundation"
import { Analytics, reporting } from "@/platform/analytics"
import { closePage } from "@/platform/links"
import { Navigation } from "@/platform/navigation"
import { findRoute, isSignInRoute } from "../router"
import { whenUserMovesOn } from "./whenUserMovesOn"

/**
 * Opens a link as soon as a user is signed in. If it leads to a room, topic or 1-on-1 chat that isn't
 * stored yet, the rooms are synchronised first. Until then, the link is kept in the storage of this tab,
 * so that it also opens after a reload. If the user presses a button before that, the link is deleted,
 * because a screen that opens by itself would interrupt them.
 */
export const followLinks = (api: Api): (() => void) => {
  const openStoredLink = () => openWhenPossible(api).catch(reporting("open a link"))
  const receive = (link: string, campaign?: string) => {
    // Every link, because even one that opens nothing can contain a referrer or a campaign.
    rememberReferral(link, campaign)
    if (campaign) Analytics.setUserProperty(UserProperties.CAMPAIGN, campaign)
    openStoredLink()
  }
  const subscriptions = [api.onAuthenticated(openStoredLink), api.onSynced(openStoredLink)]
  const endClicks = UniversalLink.onLink(receive)
  const endPresses = whenUserMovesOn(takeReferralLink)
  if (!isInitialLinkRead) {
    isInitialLinkRead = true
    const openInitial = async () => {
      const link = await UniversalLink.getInitial()
      if (link && !(await continueSignIn(link))) receive(link)
    }
    openInitial().catch(reporting("open the first link"))
  }
  openStoredLink()
  return () => {
    endClicks()
    endPresses()
    for (const subscription of subscriptions) subscription.remove()
  }
}

let isInitialLinkRead = false

/**
 * If the client was closed in the meantime, the page of the identity service can't return the result
 * to the window that opened it. It then opens this link, and the sign-in continues here.
 */
const continueSignIn = async (link: string): Promise<boolean> => {
  const { pathname, search } = new URL(link)
  const place = findRoute(pathname + search)
  if (place?.name !== "AuthVerification") return false
  if (!(await SharedStorage.getItem(STORAGE_KEY_AUTH)))
    await Navigation.navigate("AuthVerification", place.params)
  return true
}

const openWhenPossible = async (api: Api): Promise<void> => {
  if (!api.authorized) return
  const storedLink = TabStorage.getItem(REFERRAL_LINK)
  if (!storedLink || !(api.synced || isGuest(api) || (await opensAtOnce(api, storedLink)))) return
  const link = takeReferralLink()
  if (!link) return
  closePage()
  const tutorial = await takePendingTutorial()
  if (tutorial) {
    await Navigation.navigate("Onboarding", { tutorial, linkOpen: link, redirectRoute: "General" })
  } else await openUniversalLink(link)
}

const isGuest = ({ currentUser }: Api) => currentUser?.type === UserType.GUEST

/**
 * Whether the link can open before the rooms are synchronised. Those to the sign-in can't, because the
 * router only recognises a signed-in user by the home screen. A new topic can't, because the chat would
 * show another one instead. For a 1-on-1 chat that isn't stored, the user would be asked whether to start it.
 */
const opensAtOnce = async (api: Api, link: string): Promise<boolean> => {
  const { db } = api
  const place = findRoute((await getPathFromUniversalLink(link)) ?? "")
  if (!place || isSignInRoute(place.name) || place.name === "SettingsViewerProfile") return false
  const { roomId, topicId, id = "" } = (place.params ?? {}) as Record<string, string | undefined>
  if (place.name === "DirectChat") return Boolean(api.getDirectRoom({ userId: id }))
  if (roomId && !db.getById("Room", roomId)) return false
  return !topicId || SERVICE_TOPIC_IDS.includes(topicId) || Boolean(db.getById("Topic", topicId))
}
