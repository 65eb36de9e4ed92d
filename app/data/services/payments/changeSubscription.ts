import type { HttpClient, RoomSubscription } from "@/data/protocol"
import { SubscriptionPlanState, sleep } from "@/foundation"
import { type HttpPromise, isUnanswered, TIME_TO_ANSWER, within } from "@/platform/http"
import type { Api } from "../Api"
import { createClient, nextChance } from "../session/reach"
import { rememberPayment, type SubscriptionBefore } from "./openPayments"
import { untilAnswered } from "./untilAnswered"

export type SubscriptionPayment = {
  roomId: string
  /** Tells the user that the subscription was paid or changed. */
  receipt: string
  /** Tells the user that the payment is still being processed. */
  delayNote: string
}

/**
 * Subscribes, or changes a subscription. The service charges the card, maybe even if its answer gets
 * lost or is an error. Then the subscription tells what has happened. If the request got lost, it is
 * repeated, unless that was long ago: the same subscription is never charged twice.
 */
export const changeSubscription = async (
  api: Api,
  { roomId, receipt, delayNote }: SubscriptionPayment,
  request: (client: HttpClient) => HttpPromise<Outcome | undefined>,
): Promise<Outcome | undefined> => {
  // Another account may be opened before the payment is made.
  const [client, payerId] = [createClient(api), api.currentUser?.id]
  // Not the one on the screen, which another device may have changed since.
  const own = await within(TIME_TO_ANSWER, client.getMySubscriptions({ roomId }))
  const change = { roomId, before: describe(own.data.content[0]), since: Date.now() }
  const id = crypto.randomUUID()
  const open = await rememberPayment(api, { id, receipt, subscription: change }, payerId)
  const finish = (outcome?: Outcome) => {
    if (!isInProgress(outcome)) open.succeed()
    else {
      open.tellDelay(delayNote)
      concludeSubscription(api, client, change).then((isPaid) =>
        isPaid ? open.succeed() : open.fail(),
      )
    }
    return outcome
  }
  for (;;) {
    const sent = Date.now()
    try {
      return finish((await within(TIME_TO_ANSWER, request(client))).data)
    } catch (failure) {
      const changed = await findChanged(api, client, change)
      if (changed) return finish(changed)
      if (!isUnanswered(failure) || Date.now() > sent + TIME_TO_REPEAT) {
        await open.fail()
        throw failure
      }
    }
    await nextChance(api, 1000)
  }
}

/**
 * In ms. Afterwards, the service no longer carries out a lost request, and the user doesn't expect
 * to be charged for it when the connection returns.
 */
const TIME_TO_REPEAT = 3 * TIME_TO_ANSWER

type Outcome = Pick<RoomSubscription, "state">

const isInProgress = (outcome?: Outcome): boolean =>
  outcome?.state === SubscriptionPlanState.INCOMPLETE

/**
 * Resolves with whether the subscription was paid or changed, as soon as that is certain. After a
 * restart, the request may still be on its way.
 */
export const concludeSubscription = async (
  api: Api,
  client: HttpClient,
  change: SubscriptionBefore,
): Promise<boolean> => {
  for (let wait = 5000; ; wait = Math.min(2 * wait, 60_000)) {
    const mayFollow = Date.now() < change.since + 2 * TIME_TO_ANSWER
    const changed = await findChanged(api, client, change)
    if (changed ? !isInProgress(changed) : !mayFollow) return changed !== undefined
    await sleep(wait)
  }
}

/** Finds the subscription if it isn't as before, unless its payment has failed. */
const findChanged = async (
  api: Api,
  client: HttpClient,
  { roomId, before }: SubscriptionBefore,
): Promise<RoomSubscription | undefined> => {
  const own = await untilAnswered(api, () => client.getMySubscriptions({ roomId }))
  const subscription = own?.content[0]
  const hasFailed = subscription?.state === SubscriptionPlanState.SUSPENDED
  return hasFailed || describe(subscription) === before ? undefined : subscription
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
