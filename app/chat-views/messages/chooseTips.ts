import { ENABLE_MONETIZATION, MessageType, PaymentRule, PaymentType } from "@/foundation"
import type { ReactionsRowProps } from "./VerticalListItemReactions"

/** Decides whether a message has a button for tips, and whether the button is enabled. */
export const chooseTips = (
  {
    message,
    isPaidLike = false,
    isDonated = false,
    isCreator = false,
    isRedEnvelope = false,
    paymentCount,
    paymentAmount,
    disabled = false,
  }: TipsValues,
  isMonetized = ENABLE_MONETIZATION,
): Tips | undefined => {
  const hasPayments = Boolean(paymentCount && paymentAmount)
  if (!isMonetized || !(isPaidLike || isDonated || hasPayments)) return undefined
  // The author can see the payments. All others can pay.
  const isOpen = isCreator ? hasPayments : isPaidLike && message.paymentRule !== PaymentRule.PAID
  return {
    type: tipTypeOf(message, isRedEnvelope),
    isDonated: isDonated && !isCreator,
    disabled: disabled || !isOpen,
    paymentStatistic: hasPayments ? { paymentCount, paymentAmount } : undefined,
  }
}

type TipsValues = Pick<
  ReactionsRowProps,
  | "isPaidLike"
  | "isDonated"
  | "isCreator"
  | "isRedEnvelope"
  | "paymentCount"
  | "paymentAmount"
  | "disabled"
> & { message: { type: MessageType; paymentRule: PaymentRule } }

type Tips = {
  type: PaymentType
  /** Whether the viewer has paid. */
  isDonated: boolean
  disabled: boolean
  paymentStatistic?: { paymentCount: number; paymentAmount: number }
}

/** The tips of a message stay tips when the room stops taking them. */
const tipTypeOf = (
  { type, paymentRule }: TipsValues["message"],
  isRedEnvelope: boolean,
): PaymentType => {
  if (type === MessageType.SHOP_PRODUCT)
    return isRedEnvelope ? PaymentType.RedEnvelope : PaymentType.Product
  return paymentRule === PaymentRule.PAID ? PaymentType.PayPerPost : PaymentType.PaidLike
}
