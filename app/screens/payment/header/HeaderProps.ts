import type { Ref } from "react"
import type { Currency } from "@/foundation"
import type { AmountEntry } from "../input"
import type { PaidType } from "../paymentTypes"

/** The headers show and edit the amount, but don't keep it. */
export type HeaderProps = {
  type: PaidType
  /** The amount with a decimal point, for example "2.50". Empty until the user has chosen one. */
  donate: string
  currency: Currency
  /** Shows the amount instead of the field in which the user types another one. */
  showPaymentButton: boolean
  /** The amount can't be changed, because it is being paid. */
  disabledDonate?: boolean
  onChangeDonate: (amount: string) => void
  onChangeCurrency: (currency: Currency) => void
  /** Opens or closes the field. With an amount, it also changes the amount. */
  togglePaymentButton: (amount?: string) => void
  onHide: () => void
}

export type PaidLikeProps = Omit<HeaderProps, "onHide"> & {
  /** Shown above the amounts. */
  title?: string
  /** The banner about a refused amount is shown below the field. */
  isSlideDownTipMessage?: boolean
  entry?: Ref<AmountEntry>
}
