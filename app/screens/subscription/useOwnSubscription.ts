import { useCallback, useEffect, useState } from "react"
import { useApi, useApiWithState, useSynced } from "@/data/hooks"
import type { HttpClient, ProductPrice, RoomSubscription } from "@/data/protocol"
import { alertReply, SubscriptionPlanState } from "@/foundation"
import { useLatest } from "@/ui/hooks"

/**
 * The plans of a room and then the viewer's subscription to one of them. They are loaded again after
 * each reconnection, and when the viewer gets or loses access to the room's posts. `refresh` loads
 * both, because a subscriber can't get another free trial.
 */
export const useOwnSubscription = (roomId: string, isSubscriber: boolean) => {
  const isSynced = useSynced()
  const [offer, setOffer] = useState<Offer>()
  const [own, setOwn] = useState<{ subscription?: OwnSubscription }>()
  const [fetchOffer, isLoadingOffer, offerFailure] = useApiWithState(
    useApi("getActiveProductPrices"),
  )
  const [fetchOwn, isLoadingOwn, ownFailure] = useApiWithState(useApi("getMySubscriptions"))
  const latestOwn = useLatest(own)

  const refresh = useCallback(async () => {
    const [offered] = await fetchOffer({ roomId })
    if (offered) setOffer(offered.data)
    // Begins at once, so that nothing can be paid before the viewer's own plan is known.
    const [found, failure] = await fetchOwn({ roomId })
    if (found) setOwn({ subscription: readSubscription(found.data.content[0]) })
    // Otherwise, the screen shows the failure.
    else if (offered && latestOwn.current) alertReply(failure)
  }, [fetchOffer, fetchOwn, latestOwn, roomId])
  // biome-ignore lint/correctness/useExhaustiveDependencies: another device can subscribe or cancel
  useEffect(() => void refresh(), [isSynced, isSubscriber, refresh])

  const subscription = own?.subscription
  /** Call this after the subscription was cancelled. `refresh` can take long. */
  const showCancelled = () => {
    const cancelled = { prolongationStopped: true, newSubscriptionPlanId: "" }
    setOwn({ subscription: subscription && readSubscription({ ...subscription, ...cancelled }) })
  }
  /** There is nothing to show yet. */
  const isAwaited = !subscription && ((!own && isLoadingOwn) || (!offer && !offerFailure))
  /** Otherwise, it is unknown what the viewer would have to pay. */
  const canPay = own !== undefined && !isLoadingOffer && !isLoadingOwn
  const failure = offer ? !own && ownFailure : offerFailure
  // Subscribers who have lost a closed room can't see its plans, but can still cancel.
  const obstacle = subscription || isAwaited ? undefined : failure
  return { offer, subscription, refresh, showCancelled, isAwaited, isLoadingOwn, canPay, obstacle }
}

type Offer = Awaited<ReturnType<HttpClient["getActiveProductPrices"]>>["data"]

export type OwnSubscription = RoomSubscription & {
  /** The plan that is paid now. */
  currentPlan?: ProductPrice
  /** The plan that begins at the end of the current period. */
  futurePlan?: ProductPrice
  /** The first payment is still being processed. */
  isIncomplete: boolean
  /** It will be paid again at the end of the current period. */
  isRenewed: boolean
}

const readSubscription = (subscription?: RoomSubscription): OwnSubscription | undefined => {
  if (!subscription) return undefined
  const { plans, subscriptionPlanId, newSubscriptionPlanId, state, prolongationStopped } =
    subscription
  return {
    ...subscription,
    currentPlan: plans?.find(({ id }) => id === subscriptionPlanId),
    futurePlan: plans?.find(({ id }) => id === newSubscriptionPlanId),
    isIncomplete: state === SubscriptionPlanState.INCOMPLETE,
    isRenewed: !prolongationStopped,
  }
}
