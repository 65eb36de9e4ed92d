/*
 * Shows a notice, a single plan without a radio button, or a radio group, depending on the number
 * of plans. In the group, the ids in the subscription decide which plan is locked and which dates
 * it shows. The choice isn't kept here: `onChoose` reports it, and it comes back as `selectedId`.
 */
import { View } from "react-native"
import type { ProductPrice } from "@/data/protocol"
import { AnimatedView, EmptyData } from "@/ui"
import { Plan } from "./Plan"
import { texts } from "./texts"
import type { OwnSubscription } from "./useOwnSubscription"

/** The plans of a room. There is nothing to choose if there is only one. */
export const PlanList = ({
  plans,
  isTrialAllowed,
  subscription,
  selectedId,
  onChoose,
}: PlanListProps) => {
  // Undefined for an empty list. With several plans it is just the first and isn't used further.
  const [only] = plans
  if (!only) return <EmptyData iconName="card" description={texts.noActivePlan()} />
  if (plans.length === 1)
    return <Plan withoutRadio productPrice={only} isTrialAllowed={isTrialAllowed} />

  // Without a subscription nothing is locked, and no plan shows a date.
  const { isIncomplete = false, isRenewed = false, currentPeriodEnd } = subscription ?? {}
  return (
    <View role="radiogroup" accessibilityLabel={texts.headline()}>
      {plans.map((plan, index) => {
        // After a change of plan two rows share one date: the current plan lasts until
        // `currentPeriodEnd`, and the future plan begins then.
        const isCurrent = plan.id === subscription?.subscriptionPlanId
        const isFuture = plan.id === subscription?.newSubscriptionPlanId
        return (
          <AnimatedView key={plan.id} animation="fadeInUp" duration={300} delay={150 * index}>
            <Plan
              productPrice={plan}
              isTrialAllowed={isTrialAllowed}
              isIncompletePlan={isIncomplete}
              isSelected={!isIncomplete && plan.id === selectedId}
              disabled={isIncomplete || (isCurrent && isRenewed)}
              defaultSelected={isCurrent && (isRenewed || isIncomplete)}
              dateTill={isCurrent && !isIncomplete ? currentPeriodEnd : undefined}
              dateFrom={isFuture ? currentPeriodEnd : undefined}
              onChange={onChoose}
            />
          </AnimatedView>
        )
      })}
    </View>
  )
}

type PlanListProps = {
  plans: readonly ProductPrice[]
  isTrialAllowed: boolean
  subscription?: OwnSubscription
  selectedId?: string
  onChoose: (plan: ProductPrice) => void
}
