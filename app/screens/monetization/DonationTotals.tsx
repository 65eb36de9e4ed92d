import { addAmounts, common, currencyFormat, isHIX, PaymentType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { EarningRow } from "./EarningRow"
import type { Earnings } from "./useEarnings"

/** The earned donations and tips. The rows lead to the people who have paid them. */
export const DonationTotals = ({ roomId, isEditable, amounts }: DonationTotalsProps) => {
  const { donateAmount, likesAmount } = amounts
  const openDonors = (type: PaymentType) => () => Navigation.navigate("DonorList", { roomId, type })
  return (
    <>
      <EarningRow
        text={common.allTimeTotal()}
        bitcoin={describeBitcoin(amounts.totalMbtcAmount)}
        amount={addAmounts(donateAmount, likesAmount)}
      />
      <EarningRow
        text={common.donations()}
        bitcoin={describeBitcoin(amounts.totalDonationsMbtcAmount)}
        amount={donateAmount}
        disabled={!isEditable}
        onPress={openDonors(PaymentType.Donate)}
      />
      <EarningRow
        text={common.tips()}
        bitcoin={describeBitcoin(amounts.totalTipsMbtcAmount)}
        amount={likesAmount}
        disabled={!isEditable}
        onPress={openDonors(PaymentType.PaidLike)}
      />
    </>
  )
}

type DonationTotalsProps = {
  roomId: string
  isEditable: boolean
  amounts: NonNullable<Earnings["amounts"]>
}

/** The value in millibitcoin. */
const describeBitcoin = (amount = 0) =>
  isHIX ? common.approximatelymBTC({ btcAmount: currencyFormat(amount) }) : undefined
