import type { HttpClient } from "@/data/protocol"
import { sleep } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { HttpError, within } from "@/platform/http"
import { CardProvider } from "@/platform/payments"
import type { Api } from "../Api"
import { fetchBoughtPost } from "../messages/boughtPosts"
import { createClient } from "../session/reach"
import { rememberPayment } from "./openPayments"
import { untilAnswered } from "./untilAnswered"

export type ConfirmedPayment = Parameters<typeof CardProvider.confirmPaymentIntent>[0] & {
  paymentId: number
  /** Tells the user that the payment was made. */
  receipt: string
  /** The id of the message, if the user pays to read it. */
  postId?: string
}

/** The secret isn't stored with the payment, because it is enough to make the payment. */
export const confirmPayment = async (
  api: Api,
  { paymentId, receipt, postId, ...payment }: ConfirmedPayment,
): Promise<void> => {
  // The payer has left their account, and would never learn of the payment.
  if (!api.currentUser) throw new HttpError("canceled")
  // Another account may be opened before the payment is made.
  const client = createClient(api)
  const open = await rememberPayment(api, { id: paymentId, receipt })
  try {
    await CardProvider.confirmPaymentIntent(payment)
  } catch (failure) {
    const request = client.cancelPaymentStripe({ paymentId: String(paymentId) })
    const reply = await within(TIME_TO_GIVE_UP, request).catch(
      ignoreUnreachable("cancel a payment"),
    )
    const state = reply?.data?.state
    // The card may still be charged. Until that is known, the user must not pay again.
    const isPaid =
      state === "PROCESSING" ? await concludePayment(api, client, paymentId) : state === "PAID"
    if (!isPaid) {
      if (reply) await open.fail()
      else open.leaveOpen()
      throw failure
    }
  }
  open.succeed()
  if (postId) fetchBoughtPost(api, postId)
}

/** In ms. The user is waiting to hear why the payment failed. */
const TIME_TO_GIVE_UP = 5000

/** Gives up a payment, unless it was made after all. Resolves with whether it was. */
export const concludePayment = async (
  api: Api,
  client: HttpClient,
  id: number | string,
): Promise<boolean> => {
  for (;;) {
    const reply = await untilAnswered(api, () =>
      client.cancelPaymentStripe({ paymentId: String(id) }),
    )
    if (reply?.state !== "PROCESSING") return reply?.state === "PAID"
    await sleep(1000)
  }
}
