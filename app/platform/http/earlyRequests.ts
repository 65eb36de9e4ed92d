/**
 * Requests data before the code that needs it has been loaded. The first `Http` request with the
 * same address and credentials uses the reply.
 */
export const requestEarly = (address: string, authorization: string): void => {
  const request = async () => {
    const options = {
      headers: { Authorization: authorization },
      signal: AbortSignal.timeout(LONGEST_WAIT),
    }
    const reply = await fetch(address, options)
    return { status: reply.status, data: await reply.text(), headers: {} }
  }
  replies.set(
    keyOf(address, authorization),
    request().catch(() => undefined),
  )
}

/** Returns nothing if the data wasn't requested, or if the request has failed. */
export const takeEarlyReply = (
  address: string,
  authorization = "",
): Promise<EarlyReply | undefined> | undefined => {
  const key = keyOf(address, authorization)
  const reply = replies.get(key)
  replies.delete(key)
  return reply
}

type EarlyReply = { status: number; data: string; headers: { date?: string } }

const replies = new Map<string, Promise<EarlyReply | undefined>>()

const keyOf = (address: string, authorization: string) => `${authorization} ${address}`

/** In ms. Then the data is requested again. */
const LONGEST_WAIT = 10_000
