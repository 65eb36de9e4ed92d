import type { Account } from "../store/records.ts"

/** What shall go wrong for one account. The first that fits is used. */
export type Fault = {
  /** Requests: "GET /v1/rooms/:id"-like text; a star stands for any text. */
  request?: string
  /** Frames from the client: their event, for instance "MESSAGE_ADDED". */
  frame?: string
  /** The answer's status; without one the request is answered as always, after `delay`. */
  status?: number
  message?: string
  /** Milliseconds. */
  delay?: number
  /** Breaks the connection instead of answering. */
  drop?: boolean
  /** How often; without a number until the faults are cleared. */
  times?: number
}

export class Faults {
  private readonly byAccount = new Map<number, Fault[]>()

  add(accountId: number, fault: Fault): void {
    this.byAccount.set(accountId, [...(this.byAccount.get(accountId) ?? []), { ...fault }])
  }

  clear(accountId: number): void {
    this.byAccount.delete(accountId)
  }

  forRequest(account: Account, request: string): Fault | undefined {
    return this.take(
      account,
      ({ request: pattern }) => pattern !== undefined && fits(pattern, request),
    )
  }

  forFrame(account: Account, event: string): Fault | undefined {
    return this.take(account, ({ frame }) => frame === event)
  }

  private take({ id }: Account, test: (fault: Fault) => boolean): Fault | undefined {
    const faults = this.byAccount.get(id)
    const fault = faults?.find((one) => one.times !== 0 && test(one))
    if (fault?.times) fault.times -= 1
    return fault
  }
}

const fits = (pattern: string, text: string) =>
  new RegExp(
    `^${pattern
      .split("*")
      .map((part) => part.replace(/[\\^$.|?+()[\]{}]/g, "\\$&"))
      .join(".*")}$`,
  ).test(text)
