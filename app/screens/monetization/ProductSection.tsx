/*
 * Shows the switch for paid products, which moves `paymentRule` between PAID and FREE, and outside
 * the HIX edition also the sum earned by the shop and paid posts. A press on that sum opens the
 * dashboard.
 */
import { addAmounts, common, isHIX, isPayPost, PaymentRule } from "@/foundation"
import { EarningRow, openDashboard } from "./EarningRow"
import { Feature, type SectionProps } from "./Feature"
import { texts } from "./texts"

/** The shop and paid posts. They are always on while the room has subscriptions. */
export const ProductSection = ({ room, isEditable, earnings }: SectionProps) => {
  const { amounts, isLoading } = earnings
  // The switch is locked under SUBSCRIPTION, because subscriptions use the same `paymentRule`
  // field and either position would overwrite them.
  return (
    <Feature
      isFirst
      title={common.paidProducts()}
      description={texts.paidProducts()}
      roomId={room.id}
      isOn={isPayPost(room.paymentRule)}
      disabled={!isEditable || room.paymentRule === PaymentRule.SUBSCRIPTION}
      toChanges={(isOn) => ({ paymentRule: isOn ? PaymentRule.PAID : PaymentRule.FREE })}
    >
      {!isHIX && (
        <EarningRow
          text={common.allTimeTotal()}
          isLoading={isLoading}
          amount={amounts && addAmounts(amounts.shopProductAmount, amounts.paidPostsAmount)}
          onPress={openDashboard}
        />
      )}
    </Feature>
  )
}
