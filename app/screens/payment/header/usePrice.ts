import { useState } from "react"
import type { Currency } from "@/foundation"

type Price = {
  /** With a point. Without an amount, the field for it is open. */
  donate: string
  currency: Currency
}

/** Keeps an amount that the user chooses. The result has the props of the chooser. */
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
