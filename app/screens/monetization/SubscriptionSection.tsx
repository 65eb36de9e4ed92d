/*
 * Turns subscriptions on and off and lists the plans with their total earnings. The list and the
 * total are options of `Feature`, so they are open only while `paymentRule` is SUBSCRIPTION. Plans
 * come from the parent, and their `refresh` travels to the editor as a route parameter, so that
 * the list here can follow a change made there.
 */
import type { ProductPrice } from "@/data/protocol"
import {
  common,
  describePlanPrice,
  getCurrencySign,
  getDefaultCurrency,
  PaymentRule,
} from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { AnimatedView, LinkRow, Loader, SettingsSection } from "@/ui"
import { EarningRow, openDashboard } from "./EarningRow"
import { Feature, type SectionProps } from "./Feature"
import { texts } from "./texts"
import type { Plans } from "./usePlans"

/** The plans that members can subscribe to. */
export const SubscriptionSection = ({ room, isEditable, earnings, plans }: Props) => {
  const { id: roomId, paymentRule } = room
  // With a plan the editor shows the saved one; without an argument `productPrice` is undefined
  // and the editor offers an empty form.
  const openEditor = (productPrice?: ProductPrice) =>
    Navigation.navigate("AddProductPrice", {
      roomId,
      productPrice,
      refetchProductPrices: plans.refresh,
    })
  // Switching off falls back to PAID and not to FREE, so the shop stays on. The loader appears
  // only while there is no list, so a refresh keeps the old rows visible. Rows enter one after
  // another: index 0 waits 100 ms, index 2 waits 300 ms.
  return (
    <Feature
      title={common.subscriptions()}
      description={texts.subscription({ currency: getCurrencySign(getDefaultCurrency()) })}
      roomId={roomId}
      isOn={paymentRule === PaymentRule.SUBSCRIPTION}
      disabled={!isEditable}
      toChanges={(isOn) =>
        isOn
          ? { paymentRule: PaymentRule.SUBSCRIPTION, isFree: false }
          : { paymentRule: PaymentRule.PAID }
      }
      options={
        <>
          <EarningRow
            text={common.allTimeTotal()}
            isLoading={earnings.isLoading}
            amount={earnings.amounts?.subscriptionAmount}
            onPress={openDashboard}
          />
          <SettingsSection title={texts.setSubscriptionPrice()}>
            {plans.isLoading && !plans.list && <Loader size="small" />}
            {plans.list?.map((plan, index) => (
              <AnimatedView
                key={plan.id}
                animation="fadeInUp"
                duration={300}
                delay={100 * (index + 1)}
              >
                <LinkRow
                  text={plan.product.name}
                  description={`${describePlanPrice(plan)}\n${plan.product.description}`}
                  icon="arrow-forward"
                  onPress={() => openEditor(plan)}
                  disabled={!isEditable}
                />
              </AnimatedView>
            ))}
            <LinkRow
              text={texts.addOption()}
              icon="plus-bold"
              onPress={() => openEditor()}
              disabled={!isEditable}
            />
          </SettingsSection>
        </>
      }
    />
  )
}

/**
 * The plans are added here because the other sections don't need them.
 */
type Props = SectionProps & { plans: Plans }
