/*
 * Lets the user pick an amount from a list or type another one. `showPaymentButton` decides which
 * of the two is rendered: the row of amounts or the field. No amount is kept here: a choice goes
 * up through `onChangeDonate` or `togglePaymentButton`, and comes back as `donate`.
 */
import { DONATE_LIST_PROPOSITION } from "@/foundation"
import { type StyleBlocks, Text, useStyles } from "@/ui"
import { InputField } from "../input"
import { CONSISTENT_PAYMENT_TYPE } from "../paymentTypes"
import { AmountRow } from "./AmountRow"
import { DonateValue } from "./DonateValue"
import type { PaidLikeProps } from "./HeaderProps"
import { texts } from "./texts"

/** Offers some amounts, and a field for another one. */
export const PaidLike = ({
  type,
  title,
  donate,
  currency,
  showPaymentButton,
  disabledDonate,
  onChangeDonate,
  onChangeCurrency,
  togglePaymentButton,
  isSlideDownTipMessage,
  entry,
}: PaidLikeProps) => {
  const [styles] = useStyles([blocks])
  if (!showPaymentButton) {
    // A confirmed amount reaches `togglePaymentButton`, which in `usePrice` also closes the field.
    // The arrow passes none, so the earlier amount stays.
    return (
      <InputField
        ref={entry}
        type={type}
        title={title}
        currency={currency}
        onChangeCurrency={onChangeCurrency}
        onSelect={togglePaymentButton}
        onHide={() => togglePaymentButton()}
        isSlideDownTipMessage={isSlideDownTipMessage}
      />
    )
  }
  // Compared as numbers, so that "3" and "3.00" count as the same amount. An amount outside the
  // list is shown and marked by the last button.
  const isProposed = DONATE_LIST_PROPOSITION.some((amount) => Number(amount) === Number(donate))
  return (
    <>
      {title && <Text style={styles.title}>{title}</Text>}
      <AmountRow role="radiogroup" aria-label={title ?? CONSISTENT_PAYMENT_TYPE[type]()}>
        {DONATE_LIST_PROPOSITION.map((amount) => (
          <DonateValue
            key={amount}
            role="radio"
            value={amount}
            currency={currency}
            isActive={Number(amount) === Number(donate)}
            disabledDonate={disabledDonate}
            onSelect={() => onChangeDonate(amount)}
          />
        ))}
        <DonateValue
          role="radio"
          value={isProposed ? texts.change() : donate}
          currency={isProposed ? undefined : currency}
          isActive={!isProposed}
          disabledDonate={disabledDonate}
          onSelect={() => togglePaymentButton()}
        />
      </AmountRow>
    </>
  )
}

const blocks = {
  title: {
    paddingTop: 12,
    paddingHorizontal: 16,
    color: "$neutralColor",
    fontSize: "$smallUpFontSize",
  },
} satisfies StyleBlocks
