import type { VerticalListItemProps } from "../VerticalListItemProps"

/**
 * What the records that a row is given hold of what it shows, as text. They change in place: a row
 * that compares only the records would keep showing what they held before.
 */
export const readRecordValues = ({
  message,
  originalMessage,
  product,
  redEnvelope,
}: Records): string =>
  JSON.stringify([
    [
      message.uuid,
      message.paymentRule,
      message.viewCost,
      message.currency,
      message.commentsEnabled,
    ],
    [originalMessage?.type, originalMessage?.state, originalMessage?.topicId],
    product && [
      product.name,
      product.description,
      product.price,
      product.currency,
      product.quantity,
      product._attachments,
    ],
    redEnvelope && [
      redEnvelope.name,
      redEnvelope.description,
      redEnvelope.price,
      redEnvelope.quantity,
    ],
  ])

type Records = Pick<
  VerticalListItemProps,
  "message" | "originalMessage" | "product" | "redEnvelope"
>
