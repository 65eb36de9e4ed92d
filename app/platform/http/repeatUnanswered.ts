/**
 * Sends a request again if no answer begins in time. After a change of the network, the browser may
 * have sent it over a lost connection, which it can take minutes to notice. Cancelling the request
 * closes that connection. Only for requests that may be carried out twice.
 */
export const repeatUnanswered = async <Reply>(
  /** Cancels the request for good. */
  signal: AbortSignal,
  send: (signal: AbortSignal, onAnswer: () => void) => Promise<Reply>,
): Promise<Reply> => {
  // A slow service must not get more and more requests, so each one gets twice the time.
  for (let time = FIRST_TIME; ; time = Math.min(time * 2, LONGEST_TIME)) {
    signal.throwIfAborted()
    const canceller = new AbortController()
    const cancel = () => canceller.abort()
    const timer = setTimeout(cancel, time)
    signal.addEventListener("abort", cancel)
    try {
      return await send(canceller.signal, () => clearTimeout(timer))
    } catch (error) {
      if (signal.aborted || !canceller.signal.aborted) throw error
    } finally {
      clearTimeout(timer)
      signal.removeEventListener("abort", cancel)
    }
  }
}

// Both in ms.
const FIRST_TIME = 10_000
const LONGEST_TIME = 60_000
