import type { HttpClient } from "@/data/protocol"
import { getUnsettledPaymentsKey, noop, Storage, safeJSONParse, sleep } from "@/foundation"
import { CardProvider } from "@/platform/payments"
import { inTurn } from "@/platform/storage"
import type { Api } from "../Api"
import { createClient, untilAnswered } from "../session/reach"
import { within } from "../session/within"

export type ConfirmedPayment = Parameters<typeof CardProvider.confirmPaymentIntent>[0] & {
  paymentId: number
  /** Tells the user that the payment was made. */
  receipt: string
}

/**
 * Pays. The payment is stored until its outcome is known, so that the client can ask for the outcome
 * after a restart. The secret isn't stored, because it is enough to make the payment.
 */
export const confirmPayment = async (
  api: Api,
  { paymentId, receipt, ...payment }: ConfirmedPayment,
): Promise<void> => {
  const unsettled = openList(api.currentUser?.id)
  // Another account may be opened before the payment is made.
  const client = createClient(api)
  running.add(paymentId)
  await unsettled.add({ id: paymentId, receipt }).catch(noop)
  try {
    await CardProvider.confirmPaymentIntent(payment)
  } catch (failure) {
    const request = client.cancelPaymentStripe({ paymentId: String(paymentId) })
    // Without an answer, the payment stays in the list, and the client asks again later.
    const reply = await within(TIME_TO_GIVE_UP, request).catch(noop)
    if (!reply) throw failure
    if (reply.data?.state !== "PAID") {
      await unsettled.remove(paymentId).catch(noop)
      throw failure
    }
  } finally {
    running.delete(paymentId)
  }
  await unsettled.remove(paymentId).catch(noop)
}

/** In ms. The user is waiting to hear why the payment failed. */
const TIME_TO_GIVE_UP = 5000

/** Ids of the payments that this page is making. */
const running = new Set<number>()

export const settleInterruptedPayments = async (api: Api): Promise<string[]> => {
  const userId = api.currentUser?.id
  const unsettled = openList(userId)
  const client = createClient(api)
  return inTurn(`settling payments of ${userId}`, async () => {
    const receipts: string[] = []
    for (const { id, receipt } of await unsettled.read()) {
      if (running.has(id)) continue
      if (await giveUp(api, client, id).catch(noop)) receipts.push(receipt)
      await unsettled.remove(id)
    }
    return receipts
  })
}

/** Resolves with true if the payment was made after all. */
const giveUp = async (api: Api, client: HttpClient, id: number): Promise<boolean> => {
  for (;;) {
    const cancel = () => client.cancelPaymentStripe({ paymentId: String(id) })
    const state = (await untilAnswered(api, cancel))?.state
    if (state !== "PROCESSING") return state === "PAID"
    await sleep(1000)
  }
}

type Unsettled = { id: number; receipt: string }

/** The payments of an account whose outcome this device doesn't know. */
const openList = (userId = "") => {
  const key = getUnsettledPaymentsKey(userId)
  const read = async () => safeJSONParse<Unsettled[]>(await Storage.getItem(key)) ?? []
  const change = (update: (payments: Unsettled[]) => Unsettled[]) =>
    inTurn(key, async () => Storage.setItem(key, JSON.stringify(update(await read()))))
  return {
    read,
    add: (payment: Unsettled) => change((payments) => [...payments, payment]),
    remove: (id: number) => change((payments) => payments.filter((one) => one.id !== id)),
  }
}
