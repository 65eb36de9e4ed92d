/**
 * Sends a request. It has to reject when `signal` is aborted, and may report that the answer begins,
 * which ends the time limit, and that the upload makes progress, which starts it again.
 */
type Send<Reply> = (
  signal: AbortSignal,
  onAnswer: () => void,
  onUploadProgress: () => void,
) => Promise<Reply>

/**
 * Sends a request again if no answer begins in time. After a change of the network, the browser may
 * have sent it over a lost connection, which it can take minutes to notice. Cancelling the request
 * closes that connection. Only for requests that may be carried out twice.
 *
 * @param signal cancels the request for good.
 */
export const repeatUnanswered = async <Reply>(
  signal: AbortSignal,
  send: Send<Reply>,
): Promise<Reply> => {
  // A slow service must not get more and more requests, so each one gets twice the time.
  for (let time = FIRST_TIME; ; time = Math.min(time * 2, LONGEST_TIME)) {
    const attempt = new AbortController()
    try {
      return await sendWithin(time, attempt, signal, send)
    } catch (error) {
      if (signal.aborted || !attempt.signal.aborted) throw error
    }
  }
}

/**
 * Cancels a request if no answer begins in time, for the same reason. The service may have carried it
 * out, so only the user or the caller can decide whether to send it again.
 */
export const failUnanswered = <Reply>(
  signal: AbortSignal,
  send: Send<Reply>,
  time = LONGEST_TIME,
): Promise<Reply> => sendWithin(time, new AbortController(), signal, send)

const sendWithin = async <Reply>(
  time: number,
  attempt: AbortController,
  signal: AbortSignal,
  send: Send<Reply>,
): Promise<Reply> => {
  signal.throwIfAborted()
  const cancel = () => attempt.abort()
  let timer = setTimeout(cancel, time)
  const stop = () => clearTimeout(timer)
  const startAgain = () => {
    stop()
    timer = setTimeout(cancel, time)
  }
  signal.addEventListener("abort", cancel)
  try {
    return await send(attempt.signal, stop, startAgain)
  } finally {
    stop()
    signal.removeEventListener("abort", cancel)
  }
}

// Both in ms.
const FIRST_TIME = 10_000
const LONGEST_TIME = 60_000
