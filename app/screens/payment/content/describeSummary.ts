/*
 * Builds the icon, title, text and attachments of the preview in the sheet. `describeSummary`
 * looks up the payment type in `SUMMARIES`. If there is no function for it, or the function
 * returns undefined because the appointment or plan is missing, `describeMessage` takes over, so
 * the sheet gets a summary in either case.
 */
import { type ActionMessageDropdownProps, nameMedia } from "@/chat-views/preview"
import {
  common,
  currencyFormat,
  formatDay,
  formatTime,
  getQuantityMonth,
  PaymentType,
} from "@/foundation"
import type { PaidType } from "../paymentTypes"
import type { Price, Purchase } from "../purchase"

type Summary = Pick<
  ActionMessageDropdownProps,
  "iconName" | "title" | "message" | "type" | "attachments"
>

/** What is being paid for, in two lines. `isDonated` means that the post is already unlocked. */
export const describeSummary = (purchase: Purchase, price: Price, isDonated: boolean): Summary =>
  SUMMARIES[purchase.paymentType]?.(purchase, price) ?? describeMessage(purchase, isDonated)

const describeAppointment = (purchase: Purchase, price: Price): Summary | undefined => {
  const { receiver, appointment } = purchase
  if (!appointment) return undefined
  const { appointmentDate, since } = appointment
  // The space belongs to the time, so that an appointment without `since` doesn't end in a blank.
  const time = since ? ` ${formatTime(since)}` : ""
  return {
    iconName: "calendar",
    title: currencyFormat(price.amount, price.currency),
    message: `${receiver?.visibleAs ?? ""}, ${formatDay(appointmentDate)}${time}`,
  }
}

const describePlan = ({ productPrice }: Purchase): Summary | undefined => {
  if (!productPrice) return undefined
  // This is the price of the plan itself. The `price` of the sheet, which `describeSummary` passes
  // as well, is ignored here.
  const { price, currency, interval, intervalCount } = productPrice
  const count = getQuantityMonth(interval, intervalCount)
  return {
    iconName: "card",
    title: productPrice.product.name,
    message: `${currencyFormat(price, currency)}/${common.monthCount({ count })}`,
  }
}

/** Undefined if the message says what is paid for. */
const SUMMARIES: Record<
  PaidType,
  ((purchase: Purchase, price: Price) => Summary | undefined) | undefined
> = {
  [PaymentType.Donate]: undefined,
  [PaymentType.PaidLike]: undefined,
  [PaymentType.PayPerPost]: undefined,
  [PaymentType.Product]: undefined,
  [PaymentType.AppointmentInvite]: describeAppointment,
  [PaymentType.Subscription]: describePlan,
}

/**
 * The text is the first that isn't empty: the message, its preview, the product's name, and at
 * last a name for the type of media.
 */
const describeMessage = (purchase: Purchase, isDonated: boolean): Summary => {
  const { paymentType, receiver, message, product } = purchase
  const content = message?.content
  // A locked post shows its blurred picture or no attachment at all, never the real ones.
  const isLocked = paymentType === PaymentType.PayPerPost && !isDonated
  const blurred = content?.blurUrl ? [{ url: content.blurUrl }] : undefined
  return {
    iconName: "money-bold",
    title: receiver?.visibleAs ?? "",
    message: content?.message || content?.preview || product?.name || nameMedia(message?.type),
    attachments: isLocked ? blurred : (content?.attachments ?? product?.attachments),
    type: message?.type,
  }
}
