import { type Currency, getCurrencySign } from "@/foundation"
import { CurrencySelect } from "../components"
import { DecimalInput, type DecimalInputProps } from "./DecimalInput"

/** A field for an amount of money. The form's schema decides which amounts are allowed. */
export const PriceInput = ({ currency, onChangeCurrency, ...rest }: PriceInputProps) => (
  <DecimalInput
    {...rest}
    unit={getCurrencySign(currency)}
    rightIcon={
      onChangeCurrency && (
        <CurrencySelect value={currency} disabled={rest.disabled} onChange={onChangeCurrency} />
      )
    }
  />
)

export type PriceInputProps = Omit<DecimalInputProps, "unit" | "digits" | "decimals"> & {
  currency: Currency
  /** Without it, the currency is fixed. */
  onChangeCurrency?: (currency: Currency) => void
}
