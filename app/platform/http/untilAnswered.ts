/**
 * Sends a request again if no answer begins in time. After a change of the network, the browser may
 * have sent it over a lost connection, which it can take minutes to notice. Cancelling the request
 * closes that connection. Only for requests that may be carried out twice.
 */
export const untilAnswered = async <Reply>(
  /** Cancels the request for good. */
  signal: AbortSignal,
  send: (signal: AbortSignal, onAnswer: () => void) => Promise<Reply>,
): Promise<Reply> => {
  for (let attempt = 0; ; attempt += 1) {
    signal.throwIfAborted()
    const canceller = new AbortController()
    const cancel = () => canceller.abort()
    const timer = setTimeout(cancel, timeFor(attempt))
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

/**
 * In ms. Browsers keep up to six connections to a server, and all of them may be lost. So if there is
 * no answer over the first one, try the other five quickly. After that, the network or the service is
 * probably just slow, and the answer gets more and more time.
 */
const timeFor = (attempt: number): number => {
  if (attempt === 0) return 10_000
  return attempt <= 5 ? 3000 : 20_000 * 2 ** (attempt - 6)
}
