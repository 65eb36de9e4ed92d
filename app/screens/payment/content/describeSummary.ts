import { type ActionMessageDropdownProps, nameMedia } from "@/chat-views/preview"
import {
  common,
  currencyFormat,
  formatDay,
  formatTime,
  getQuantityMonth,
  PaymentType,
} from "@/foundation"
import { getAppointmentPrice, getFixedPrice, type Purchase } from "../purchase"

type Summary = Pick<
  ActionMessageDropdownProps,
  "iconName" | "title" | "message" | "type" | "attachments"
>

/** What is being paid for, in two lines. `isDonated` means that the post is already unlocked. */
export const describeSummary = (purchase: Purchase, isDonated: boolean): Summary => {
  const { paymentType, receiver, message, product, appointment, productPrice } = purchase
  const name = receiver?.visibleAs ?? ""
  if (appointment) {
    const { appointmentDate, since } = appointment
    const time = since ? ` ${formatTime(since)}` : ""
    return {
      iconName: "calendar",
      title: currencyFormat(getAppointmentPrice(appointment), getFixedPrice(purchase).currency),
      message: `${name}, ${formatDay(appointmentDate)}${time}`,
    }
  }
  if (paymentType === PaymentType.Subscription && productPrice) {
    const { price, currency, interval, intervalCount } = productPrice
    const count = getQuantityMonth(interval, intervalCount)
    return {
      iconName: "card",
      title: productPrice.product.name,
      message: `${currencyFormat(price, currency)}/${common.monthCount({ count })}`,
    }
  }
  const content = message?.content
  const isLocked = paymentType === PaymentType.PayPerPost && !isDonated
  const blurred = content?.blurUrl ? [{ url: content.blurUrl }] : undefined
  return {
    iconName: "money-bold",
    title: name,
    message: content?.message || content?.preview || product?.name || nameMedia(message?.type),
    attachments: isLocked ? blurred : (content?.attachments ?? product?.attachments),
    type: message?.type,
  }
}
