import type { Api } from "@/data/services"
import { lookUp, PaymentType } from "@/foundation"
import type { Routes } from "@/platform/navigation"

/** Returns the operation that loads the payments for a screen, with its parameters. */
export const describeRequest = ({
  type,
  roomId,
  messageUUID,
  isOwnMessage,
  redEnvelopeId = "",
}: Routes["DonorListPaidLike"]) => {
  if (type === PaymentType.RedEnvelope)
    return { actionName: "getRedEnvelopesStatistic", params: { size: 20, redEnvelopeId } } as const
  const subject = lookUp(IS_FOR_ROOM, type)
    ? { id: roomId }
    : // Authors see their tips even after they have left the room.
      { id: messageUUID, ...(!isOwnMessage && { roomId }) }
  const params = { size: 20, type: type as DonorsType, ...subject }
  return { actionName: "getDonors", params } as const
}

type DonorsType = Parameters<Api["getDonors"]>[0]["type"]

/** Whether people pay for the room itself instead of one of its messages. */
const IS_FOR_ROOM: Record<DonorsType, boolean> = {
  [PaymentType.Donate]: true,
  [PaymentType.PaidLike]: false,
  [PaymentType.Product]: false,
  [PaymentType.PayPerPost]: false,
}
