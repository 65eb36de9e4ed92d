export type HttpResponse<Data = unknown> = {
  status: number
  data: Data
}

/** What a failed reply usually tells. It may as well be a text, or nothing. */
type FailureBody = { message?: string; error?: string; code?: string } | null | undefined

/** Holds nothing of the request, so that it can be reported without giving away credentials. */
export class HttpError extends Error {
  override readonly name = "HttpError"
  /** Absent when no service was reached. */
  readonly response?: HttpResponse<FailureBody>

  constructor(message: string, response?: HttpResponse<unknown>) {
    super(message)
    if (response) this.response = response as HttpResponse<FailureBody>
  }
}

/**
 * Something other than the service has answered, such as the sign-in page of a hotel's network. It
 * has no `response`, as the service was not reached.
 */
export class ForeignReplyError extends HttpError {
  constructor() {
    super("The reply did not come from the service")
  }
}
