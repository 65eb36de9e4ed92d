import type { HttpClient, HttpPromise, RoomSubscription } from "@/data/protocol"
import { SubscriptionPlanState, sleep } from "@/foundation"
import type { Api } from "../Api"
import { createClient, isUnanswered, nextChance } from "../session/reach"
import { TIME_TO_ANSWER, within } from "../session/within"
import { rememberPayment, type SubscriptionBefore } from "./openPayments"
import { untilAnswered } from "./untilAnswered"

export type SubscriptionPayment = {
  roomId: string
  /** The viewer's subscription to the room until now. */
  subscription?: RoomSubscription
  /** Tells the user that the subscription was paid or changed. */
  receipt: string
}

/**
 * Subscribes, or changes a subscription. The service charges the card, maybe even if its answer gets
 * lost or is an error. Then the subscription tells what has happened. If the request got lost, it is
 * repeated: the same subscription is never charged twice.
 */
export const changeSubscription = async <Reply>(
  api: Api,
  { roomId, subscription, receipt }: SubscriptionPayment,
  request: (client: HttpClient) => HttpPromise<Reply>,
): Promise<Reply | RoomSubscription> => {
  const client = createClient(api)
  const change = { roomId, before: describe(subscription), since: Date.now() }
  const id = crypto.randomUUID()
  const open = await rememberPayment(api, { id, receipt, subscription: change })
  for (;;) {
    try {
      const { data } = await within(TIME_TO_ANSWER, request(client))
      open.succeed()
      return data
    } catch (failure) {
      const changed = await findChanged(api, client, change)
      if (changed) {
        open.succeed()
        return changed
      }
      if (!isUnanswered(failure)) {
        await open.fail()
        throw failure
      }
    }
    await nextChance(api, 1000)
  }
}

/**
 * Resolves with whether the subscription was paid or changed before the client was closed. The
 * request may still be on its way for a while.
 */
export const concludeSubscription = async (
  api: Api,
  client: HttpClient,
  change: SubscriptionBefore,
): Promise<boolean> => {
  for (;;) {
    const mayFollow = Date.now() < change.since + 2 * TIME_TO_ANSWER
    if (await findChanged(api, client, change)) return true
    if (!mayFollow) return false
    await sleep(5000)
  }
}

/** Finds the subscription if it isn't as before. */
const findChanged = async (
  api: Api,
  client: HttpClient,
  { roomId, before }: SubscriptionBefore,
): Promise<RoomSubscription | undefined> => {
  const own = await untilAnswered(api, () => client.getMySubscriptions({ roomId }))
  const subscription = own?.content[0]
  return describe(subscription) === before ? undefined : subscription
}

/** What a payment changes. Other values change by themselves. */
const describe = (subscription?: RoomSubscription): string => {
  if (!subscription) return ""
  const { id, subscriptionPlanId, newSubscriptionPlanId, prolongationStopped, last4, state } =
    subscription
  const isSuspended = state === SubscriptionPlanState.SUSPENDED
  const planId = newSubscriptionPlanId ?? subscriptionPlanId
  return [id, planId, prolongationStopped, last4, isSuspended].join()
}
