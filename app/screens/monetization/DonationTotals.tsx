/*
 * Splits the room's earnings into a total, the donations and the tips, one `EarningRow` each. The
 * total has no press handler, so only the other two rows can open the donor list.
 */
import { addAmounts, common, PaymentType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { EarningRow } from "./EarningRow"
import type { Earnings } from "./useEarnings"

/** The earned donations and tips. The rows lead to the people who have paid them. */
export const DonationTotals = ({ roomId, isEditable, earnings }: DonationTotalsProps) => {
  // `amounts` may be undefined. The total then passes undefined on instead of adding, so that the
  // row shows a blank and not a zero.
  const { amounts, isLoading } = earnings
  // Calling this while rendering only builds the handler; navigation happens on the press.
  // `EarningRow` drops the handler unless the amount is above zero.
  const openDonors = (type: PaymentType) => () => Navigation.navigate("DonorList", { roomId, type })
  return (
    <>
      <EarningRow
        text={common.allTimeTotal()}
        isLoading={isLoading}
        bitcoin={amounts?.totalMbtcAmount}
        amount={amounts && addAmounts(amounts.donateAmount, amounts.likesAmount)}
      />
      <EarningRow
        text={common.donations()}
        isLoading={isLoading}
        bitcoin={amounts?.totalDonationsMbtcAmount}
        amount={amounts?.donateAmount}
        disabled={!isEditable}
        onPress={openDonors(PaymentType.Donate)}
      />
      <EarningRow
        text={common.tips()}
        isLoading={isLoading}
        bitcoin={amounts?.totalTipsMbtcAmount}
        amount={amounts?.likesAmount}
        disabled={!isEditable}
        onPress={openDonors(PaymentType.PaidLike)}
      />
    </>
  )
}

type DonationTotalsProps = { roomId: string; isEditable: boolean; earnings: Earnings }
