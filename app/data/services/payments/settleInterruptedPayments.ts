import type { Api } from "../Api"
import { createClient } from "../session/reach"
import { concludeSubscription } from "./changeSubscription"
import { concludePayment } from "./confirmPayment"
import { type OpenPayment, readInterrupted, rememberPayment } from "./openPayments"

/** All callers learn the result, so that none of them lets the user pay for the same thing again. */
export const settleInterruptedPayments = (api: Api): Promise<boolean> => {
  const userId = api.currentUser?.id ?? ""
  const running = checks.get(userId)
  if (running) return running
  const check = settleAll(api, userId).finally(() => checks.delete(userId))
  checks.set(userId, check)
  return check
}

/** The running check of each account. */
const checks = new Map<string, Promise<boolean>>()

const settleAll = async (api: Api, userId: string): Promise<boolean> => {
  const client = createClient(api)
  const settle = async (payment: OpenPayment) => {
    const { id, subscription } = payment
    const open = await rememberPayment(api, payment, userId)
    const isPaid = subscription
      ? await concludeSubscription(api, client, subscription)
      : await concludePayment(api, client, id)
    if (isPaid) open.succeed()
    else await open.fail()
    return isPaid
  }
  const payments = await readInterrupted(userId)
  // Callers needn't wait for subscriptions: the service never charges for the same one twice.
  for (const payment of payments) if (payment.subscription) settle(payment)
  const others = payments.filter(({ subscription }) => !subscription)
  return (await Promise.all(others.map(settle))).includes(true)
}
