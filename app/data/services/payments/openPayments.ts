import { getUnsettledPaymentsKey, noop, SharedStorage } from "@/foundation"
import { report } from "@/platform/analytics"
import { inTurn } from "@/platform/storage"
import type { Api } from "../Api"

/** A payment whose outcome the user doesn't know yet. */
export type OpenPayment = {
  id: number | string
  /** Tells the user that the payment was made. */
  receipt: string
  /** Set for subscriptions, which the service charges. All others have an id at the service. */
  subscription?: SubscriptionBefore
}

export type SubscriptionBefore = {
  roomId: string
  /** Describes the subscription before the payment. */
  before: string
  /** When the payment was started, in ms. */
  since: number
}

export type Receipt = {
  id: OpenPayment["id"]
  text: string
  /** Call this when the user has seen the text. Otherwise, it is shown again after a restart. */
  onSeen: () => void
}

/**
 * Stores a payment until the user has seen how it ended, so that they learn it even if the client is
 * closed at any moment.
 */
export const rememberPayment = async (
  api: Api,
  payment: OpenPayment,
  payerId = api.currentUser?.id,
) => {
  const { id, receipt: text } = payment
  const list = openList(payerId)
  const isAccountOpen = () => api.currentUser?.id === payerId
  const forget = () => list.change((payments) => payments.filter((one) => one.id !== id))
  attended.add(id)
  await list.change((payments) => [...payments.filter((one) => one.id !== id), payment])
  return {
    /** It was made. If the payer has closed their account, they learn it when they open it again. */
    succeed: () => {
      if (isAccountOpen()) api.emitter.emit("onPaid", { id, text, onSeen: forget })
      else attended.delete(id)
    },
    /** It is still being made, which can take long. The receipt follows. */
    tellDelay: (note: string) => {
      if (isAccountOpen())
        api.emitter.emit("onPaid", { id: `${id} delayed`, text: note, onSeen: noop })
    },
    /** Nothing was charged. */
    fail: forget,
    /** Leaves it to the next check of the interrupted payments. */
    leaveOpen: () => void attended.delete(id),
  }
}

/** The stored payments that this page isn't taking care of. */
export const readInterrupted = async (userId: string): Promise<OpenPayment[]> =>
  (await openList(userId).read()).filter(({ id }) => !attended.has(id))

/** Ids of the payments that this page is making, or has made without the receipt being seen. */
const attended = new Set<OpenPayment["id"]>()

const openList = (userId = "") => {
  const key = getUnsettledPaymentsKey<OpenPayment>(userId)
  const read = async () => (await SharedStorage.getItem(key)) ?? []
  return {
    read,
    /** A device that can't store anything can still pay. */
    change: (update: (payments: OpenPayment[]) => OpenPayment[]): Promise<void> =>
      inTurn(key, async () => SharedStorage.setItem(key, update(await read()))).catch((error) =>
        report(error, "store a payment"),
      ),
  }
}
