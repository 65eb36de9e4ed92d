export type HttpResponse<Data = unknown> = {
  status: number
  data: Data
}

/** The usual body of an error reply. It can also be a string or missing. */
type FailureBody = { message?: string; error?: string; code?: string } | null | undefined

/** Contains nothing of the request, so that reporting the error can't reveal credentials. */
export class HttpError extends Error {
  override readonly name = "HttpError"
  /** Not set when the service wasn't reached. */
  readonly response?: HttpResponse<FailureBody>

  constructor(message: string, response?: HttpResponse<unknown>) {
    super(message)
    if (response) this.response = response as HttpResponse<FailureBody>
  }
}

/**
 * The reply came from something other than the service, such as the sign-in page of a hotel's
 * network. It has no `response`, because the service wasn't reached.
 */
export class ForeignReplyError extends HttpError {
  constructor() {
    super("The reply did not come from the service")
  }
}

/** Whether a request or transfer was canceled, usually because the session has ended. */
export const isCanceled = (failure: unknown): boolean =>
  (failure as Partial<Error> | undefined)?.message === "canceled"

/** Whether the service has refused the request. After other failures, it may have carried it out. */
export const isRefusal = (failure: unknown): boolean =>
  failure instanceof HttpError && Number(failure.response?.status) < 500

/**
 * Whether there was no answer, or none from a working service. The same request can succeed later.
 */
export const isUnreachable = (failure: unknown): boolean => {
  if (!(failure instanceof HttpError)) return false
  const { status } = failure.response ?? {}
  return !status || status >= 500 || status === 408 || status === 429
}

/**
 * Whether the request didn't reach the service or got no answer. Unlike `isUnreachable`, this leaves
 * out errors that the service itself has sent.
 */
export const isUnanswered = (failure: unknown): boolean =>
  failure instanceof HttpError &&
  (!failure.response || GATEWAY_FAILURES.includes(failure.response.status))

/** The status codes of a gateway whose service doesn't answer. */
const GATEWAY_FAILURES = [502, 503, 504]
