/** An error reply. The client shows `message` and distinguishes cases by `error`. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    message: string,
    readonly error: string = NAMES[status] ?? "Error",
    /** Further fields of the reply. */
    readonly details: Readonly<Record<string, string>> = {},
  ) {
    super(message)
  }
}

const NAMES: Record<number, string> = {
  400: "Bad Request",
  401: "Unauthorized",
  403: "Forbidden",
  404: "Not Found",
  413: "Payload Too Large",
  500: "Internal Server Error",
}

export const notFound = (what: string): Refusal => new Refusal(404, `${what} not found`)
export const forbidden = (message: string): Refusal => new Refusal(403, message)
export const badRequest = (message: string, error?: string): Refusal =>
  new Refusal(400, message, error)
