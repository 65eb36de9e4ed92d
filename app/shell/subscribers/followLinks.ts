import { type Api, UniversalLink } from "@/data/services"
import {
  CAMPAIGN,
  getPathFromUniversalLink,
  noop,
  openUniversalLink,
  REFERRAL_LINK,
  SharedStorage,
  STORAGE_KEY_AUTH,
  Storage,
  UserProperties,
  UserType,
} from "@/foundation"
import { takePendingTutorial } from "@/foundation/storage/takePendingTutorial"
import { Analytics } from "@/platform/analytics"
import { closePage } from "@/platform/links"
import { Navigation } from "@/platform/navigation"
import { deleteSharedFiles } from "@/platform/sharedFiles"
import { findRoute } from "../router"
import { takeReferralLink } from "./takeReferralLink"

/**
 * Opens each link as soon as somebody is signed in and the records that it needs are here. Until
 * then it is kept, also over a restart.
 */
export const followLinks = (api: Api): (() => void) => {
  const openKept = () => openWhenPossible(api).catch(noop)
  const receive = (link: string, campaign?: string) => {
    keep(link, campaign).then(openKept).catch(noop)
  }
  const subscriptions = [api.onAuthenticated(openKept), api.onSynced(openKept)]
  const endClicks = UniversalLink.onLink(receive)
  if (!isInitialLinkRead) {
    isInitialLinkRead = true
    const openInitial = async () => {
      const link = await UniversalLink.getInitial()
      if (link && !(await continueSignIn(link))) receive(link)
    }
    openInitial().catch(noop)
  }
  openKept()
  return () => {
    endClicks()
    for (const subscription of subscriptions) subscription.remove()
  }
}

let isInitialLinkRead = false

/**
 * The page of an identity service may not find the window that opened it any more, for instance when
 * the client was closed meanwhile. The sign-in then goes on in the window of that page.
 */
const continueSignIn = async (link: string): Promise<boolean> => {
  const { pathname, search } = new URL(link)
  const place = findRoute(pathname + search)
  if (place?.name !== "AuthVerification") return false
  if (!(await SharedStorage.getItem(STORAGE_KEY_AUTH)))
    await Navigation.navigate("AuthVerification", place.params)
  return true
}

/** Also where it leads nowhere: it may name who referred somebody, or a campaign. */
const keep = async (link: string, campaign?: string): Promise<void> => {
  await Storage.setItem(REFERRAL_LINK, link)
  // The new link may replace one to shared files, which nobody can open without it.
  if ((await findPlace(link))?.name !== "Share") deleteSharedFiles().catch(noop)
  if (!campaign) return
  await Storage.setItem(CAMPAIGN, campaign)
  Analytics.setUserProperty(UserProperties.CAMPAIGN, campaign)
}

const openWhenPossible = async (api: Api): Promise<void> => {
  if (!api.authorized) return
  const kept = await Storage.getItem(REFERRAL_LINK)
  if (!kept || !(api.synced || isGuest(api) || (await isStored(api, kept)))) return
  const link = await takeReferralLink()
  if (!link) return
  closePage()
  const tutorial = await takePendingTutorial()
  if (tutorial) {
    await Navigation.navigate("Onboarding", { tutorial, linkOpen: link, redirectRoute: "General" })
  } else await openUniversalLink(link)
}

const isGuest = ({ currentUser }: Api) => currentUser?.type === UserType.GUEST

/** A room that is on this device need not wait for the service, as after a reload. */
const isStored = async (api: Api, link: string): Promise<boolean> => {
  const { roomId } = ((await findPlace(link))?.params ?? {}) as { roomId?: string }
  return Boolean(roomId && api.db.getById("Room", roomId))
}

const findPlace = async (link: string) => findRoute((await getPathFromUniversalLink(link)) ?? "")
