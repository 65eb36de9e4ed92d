/** What shall go wrong for one phone number. The first that fits is used. */
export type Fault = {
  /**
   * Requests: method and path, for instance "POST /v1/rooms/*"; a star stands for any text.
   * "PUT /files/*" and "GET /files/*" are those for what this number uploads.
   */
  request?: string
  /** Frames from the client: their event, for instance "MESSAGE_ADDED"; "CONNECT" for the opening. */
  frame?: string
  /** The answer's status; without one the request is answered as always, after `delay`. */
  status?: number
  message?: string
  /** Of a request: the text to send in place of an error in the service's form. */
  body?: string
  /** Milliseconds. */
  delay?: number
  /** Breaks the connection instead of answering; that of a file half-way. */
  drop?: boolean
  /** How often; without a number until the faults are cleared. */
  times?: number
}

export class Faults {
  private readonly byPhone = new Map<string, Fault[]>()

  add(phone: string, fault: Fault): void {
    this.byPhone.set(phone, [...(this.byPhone.get(phone) ?? []), { ...fault }])
  }

  clear(phone: string): void {
    this.byPhone.delete(phone)
  }

  forRequest(phone: string, request: string): Fault | undefined {
    return this.take(phone, (fault) => fault.request !== undefined && fits(fault.request, request))
  }

  forFrame(phone: string, event: string): Fault | undefined {
    return this.take(phone, ({ frame }) => frame === event)
  }

  private take(phone: string, test: (fault: Fault) => boolean): Fault | undefined {
    const fault = this.byPhone.get(phone)?.find((one) => one.times !== 0 && test(one))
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
