import { useState } from "react"
import type { Currency } from "@/foundation"

type Price = {
  /** The amount with a decimal point. If it is empty, the field for an amount is open at first. */
  donate: string
  currency: Currency
}

/** Keeps the amount that the user chooses. Returns the props for `PaidLike` and `Donate`. */
export const usePrice = (initial: Price) => {
  const [donate, setDonate] = useState(initial.donate)
  const [currency, setCurrency] = useState(initial.currency)
  const [showPaymentButton, setShowPaymentButton] = useState(Boolean(initial.donate))
  return {
    donate,
    currency,
    showPaymentButton,
    onChangeDonate: setDonate,
    onChangeCurrency: setCurrency,
    togglePaymentButton: (amount?: string) => {
      if (amount) setDonate(amount)
      setShowPaymentButton((isShown) => !isShown)
    },
  }
}
