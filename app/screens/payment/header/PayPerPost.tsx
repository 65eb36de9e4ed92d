import { AmountRow } from "./AmountRow"
import { DonateValue } from "./DonateValue"
import type { HeaderProps } from "./HeaderProps"

/** Shows an amount that the user can't change. */
export const PayPerPost = ({ donate, currency }: HeaderProps) => (
  <AmountRow>
    <DonateValue isActive value={donate} currency={currency} />
  </AmountRow>
)
