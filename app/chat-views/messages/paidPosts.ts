import type { Message, MessageContent } from "@/data/protocol"
import { common, currencyFormat, isPayPost, PaymentRule, PaymentType } from "@/foundation"
import type { VerticalListItemProps } from "../VerticalListItemProps"

/** The fields of a message that define its price. */
export type Post = Pick<Message, "paymentRule" | "viewCost" | "currency">

/**
 * The server withholds content that the viewer hasn't paid for: the text is missing, or the list of
 * attachments is empty. A voice message has no text either, but an address. A message without a
 * uuid is the viewer's own and hasn't reached the server yet.
 */
export const isLocked = (
  { paymentRule, uuid }: Pick<Message, "paymentRule" | "uuid">,
  text: string,
  { attachments, url }: MessageContent = {},
  isAttachment = false,
): boolean =>
  Boolean(uuid) &&
  isPayPost(paymentRule) &&
  (isAttachment ? attachments?.length === 0 : !text && !url)

/** The user can't pay for a post of a kind that the room doesn't sell. */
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

/** For a text post, which shows a preview above the lock. */
export const describeTextLock = (post: Post): string =>
  post.paymentRule === PaymentRule.PAID ? describeLock(post) : common.subscribeToViewFullVersion()

export const paymentTypeOf = ({ paymentRule }: Pick<Post, "paymentRule">): PaymentType =>
  paymentRule === PaymentRule.PAID ? PaymentType.PayPerPost : PaymentType.Subscription

/** Returns the note above an unlocked post: who can buy it, or what the viewer has paid. */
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
