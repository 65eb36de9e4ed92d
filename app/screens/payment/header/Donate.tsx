/*
 * Switches between two views of the amount by `showPaymentButton`: the input field while it is
 * false, then the chosen amount beside a button to change it. Both ways go through
 * `togglePaymentButton`.
 */
import { InputField } from "../input"
import { AmountRow } from "./AmountRow"
import { DonateValue } from "./DonateValue"
import type { HeaderProps } from "./HeaderProps"
import { texts } from "./texts"

/** Asks for the amount first, and then shows it. */
export const Donate = ({
  type,
  donate,
  currency,
  showPaymentButton,
  disabledDonate,
  onChangeCurrency,
  togglePaymentButton,
  onHide,
}: HeaderProps) => {
  if (!showPaymentButton) {
    return (
      <InputField
        type={type}
        currency={currency}
        onChangeCurrency={onChangeCurrency}
        onSelect={togglePaymentButton}
        onHide={onHide}
      />
    )
  }
  // The button calls `togglePaymentButton` without arguments, so the press event isn't passed on.
  return (
    <AmountRow>
      <DonateValue isActive value={donate} currency={currency} />
      <DonateValue
        value={texts.change()}
        disabledDonate={disabledDonate}
        onSelect={() => togglePaymentButton()}
      />
    </AmountRow>
  )
}
