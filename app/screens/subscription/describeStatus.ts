/*
 * Picks one sentence for the subscriber by testing the states in a fixed order, the first match
 * winning. The plans and the end date are made into text beforehand, so each branch only fills in
 * a template.
 */
import { SubscriptionPlanState } from "@/foundation"
import { describeDay, describePlan } from "./describePlan"
import { texts } from "./texts"
import type { OwnSubscription } from "./useOwnSubscription"

/** Tells the subscriber which plan they have and what happens at its end. */
export const describeStatus = (subscription: OwnSubscription, roomName: string): string => {
  const { state, isIncomplete, prolongationStopped, currentPlan, futurePlan } = subscription
  const [current, future] = [describePlan(currentPlan), describePlan(futurePlan)]
  const dateTill = describeDay(subscription.currentPeriodEnd)
  if (isIncomplete) return texts.subscribeIncomplete(current)
  // Comes before the cancelled case: a suspended subscription still reports the failed payment
  // after its renewal was stopped.
  if (state === SubscriptionPlanState.SUSPENDED) return texts.subscribeSuspended({ roomName })
  if (prolongationStopped) return texts.subscribeInfoWithCancelled({ dateTill })
  if (!futurePlan) return texts.subscribeInfo({ roomName, planName: current.name, dateTill })
  return texts.subscribeInfoWithRenew({
    oldPlanName: current.name,
    oldAmount: current.amount,
    oldDuration: current.duration,
    newPlanName: future.name,
    newAmount: future.amount,
    newDuration: future.duration,
  })
}
