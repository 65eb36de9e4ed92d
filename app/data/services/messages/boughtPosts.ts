import type { Message } from "@/data/protocol"
import { isPayPost, sleep } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import type { Api } from "../Api"

/** Whether the service has withheld the content, because the viewer hasn't paid for it. */
export const isWithheld = ({ uuid, paymentRule, content }: Message): boolean => {
  const { message, url, attachments } = content ?? {}
  return Boolean(uuid) && isPayPost(paymentRule) && !message && !url && !attachments?.length
}

/**
 * Fetches a post that the viewer has just paid for. With a websocket it arrives by itself. The
 * service may learn of the payment a little later, so this tries several times. Never rejects.
 */
export const fetchBoughtPost = async (api: Api, id: string): Promise<void> => {
  const { db } = api
  for (const wait of ATTEMPTS) {
    await sleep(wait)
    const message = db.getById("Message", id)
    if (!message || api.socket?.connected) return
    const { uuid, roomId, topicId } = message
    await Promise.resolve(api.syncMessage({ uuid, roomId, topicId })).catch(
      ignoreUnreachable("fetch a post that was paid for"),
    )
    if (isWithheld(message)) continue
    if (uuid) db.safeSave("MessageStatistic", { uuid, roomId, isDonated: true })
    return
  }
}

/** In ms. */
const ATTEMPTS = [0, 1000, 3000, 10_000]
