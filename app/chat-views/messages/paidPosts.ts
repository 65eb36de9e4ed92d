import type { Message, MessageContent } from "@/data/protocol"
import { common, currencyFormat, isPayPost, PaymentRule, PaymentType } from "@/foundation"
import type { VerticalListItemProps } from "../VerticalListItemProps"

/** What a row reads of the record of a post. */
export type Post = Pick<Message, "paymentRule" | "viewCost" | "currency">

/**
 * The service keeps what the viewer has not paid for: the text is missing then, or the list of
 * attachments is empty. A voice message has its address instead.
 */
export const isLocked = (
  { paymentRule }: Pick<Post, "paymentRule">,
  text: string,
  { attachments, url }: MessageContent = {},
  isAttachment = false,
): boolean => isPayPost(paymentRule) && (isAttachment ? attachments?.length === 0 : !text && !url)

/** What the room doesn't sell can't be paid for. */
export const isLockDisabled = (
  { paymentRule }: Pick<Post, "paymentRule">,
  roomRule: PaymentRule,
): boolean =>
  roomRule === PaymentRule.FREE ||
  (roomRule === PaymentRule.PAID && paymentRule === PaymentRule.SUBSCRIPTION)

export const describeLock = (post: Post): string =>
  post.paymentRule === PaymentRule.PAID
    ? common.costToView({ cost: costOf(post) })
    : common.subscribeToView()

/** For a text, which shows its beginning above. */
export const describeTextLock = (post: Post): string =>
  post.paymentRule === PaymentRule.PAID ? describeLock(post) : common.subscribeToViewFullVersion()

export const paymentTypeOf = ({ paymentRule }: Pick<Post, "paymentRule">): PaymentType =>
  paymentRule === PaymentRule.PAID ? PaymentType.PayPerPost : PaymentType.Subscription

/** What stands above an open post: to whom it is sold, or what the viewer has paid. */
export const describePaidPost = (
  post: Post,
  { isCreatorOrAdmin, isSubscriber, isDonated, donatedAmount }: ReaderValues,
): { intro?: string; text: string } | undefined => {
  if (!isPayPost(post.paymentRule)) return undefined
  if (isCreatorOrAdmin || isSubscriber) {
    const isPaid = post.paymentRule === PaymentRule.PAID
    return {
      intro: common.thisPostIs(),
      text: isPaid ? common.paidForEveryone({ cost: costOf(post) }) : common.onlySubscribers(),
    }
  }
  if (!isDonated) return undefined
  return {
    text:
      typeof donatedAmount === "number"
        ? common.paidPerPost({ cost: currencyFormat(donatedAmount, post.currency ?? undefined) })
        : common.boughtPostWithoutPrice(),
  }
}

type ReaderValues = Pick<
  VerticalListItemProps,
  "isCreatorOrAdmin" | "isSubscriber" | "isDonated" | "donatedAmount"
>

const costOf = ({ viewCost, currency }: Post) =>
  currencyFormat(viewCost ?? 0, currency ?? undefined)
