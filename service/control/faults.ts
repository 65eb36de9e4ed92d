/** A simulated failure for one phone number. The first fault that matches is used. */
export type Fault = {
  /**
   * Method and path of the requests that fail, for instance "POST /v1/rooms/*"; a star matches any
   * text. "PUT /files/*" and "GET /files/*" match the files that this phone number uploads.
   */
  request?: string
  /**
   * Event of the client's frames that fail, for instance "MESSAGE_ADDED"; "CONNECT" refuses
   * websockets.
   */
  frame?: string
  /** Status of the error. When not set, the request is answered normally after `delay`. */
  status?: number
  message?: string
  /** Replaces the JSON body of an error reply; not used for frames. */
  body?: string
  /** Milliseconds. */
  delay?: number
  /** The request is carried out before it fails, as if only its answer got lost. */
  isCarriedOut?: boolean
  /** Closes the connection instead of answering; for files, half-way through the transfer. */
  drop?: boolean
  /** How many times the fault is used. When not set, it stays until the faults are cleared. */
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
