import type { SocketFrame } from "./SocketFrame"

/** Waits for the answers to websocket frames with a request id. */
export class NetworkProgressClient {
  private readonly requests = new Map<string, Request>()

  /** `send` is called with the request id for the frame. `timeout` is in ms. */
  create<Answer = unknown>(
    send?: (request: { requestId: string }) => void,
    { requestId = this.freeId(), timeout }: { requestId?: string; timeout?: number } = {},
  ): Promise<Answer> {
    return new Promise((resolve, reject) => {
      const request: Request = {
        succeed: resolve as Request["succeed"],
        fail: (answer) => reject(new Error(describe(answer))),
      }
      this.requests.set(requestId, request)
      if (!send) return
      send({ requestId })
      if (timeout === undefined) return
      request.timer = setTimeout(() => {
        this.requests.delete(requestId)
        request.fail({ error: "timeout", message: "timeout" })
      }, timeout)
    })
  }

  /** Resolves or rejects the request that the frame answers. Returns true if it was successful. */
  finish(data: unknown, { requestId }: Pick<SocketFrame, "requestId">): boolean {
    const request = this.requests.get(requestId ?? "")
    if (requestId === undefined || !request) return false
    clearTimeout(request.timer)
    this.requests.delete(requestId)
    const hasFailed = Boolean((data as Failure | undefined)?.error)
    if (hasFailed) request.fail(data as Failure)
    else request.succeed(data)
    return !hasFailed
  }

  private freeId(): string {
    let id = Date.now()
    while (this.requests.has(String(id))) id += 1
    return String(id)
  }
}

type Failure = { error?: string; message?: string } | null

type Request = {
  succeed: (answer: unknown) => void
  fail: (answer: Failure) => void
  timer?: ReturnType<typeof setTimeout>
}

const describe = (answer: Failure) =>
  answer?.error
    ? `${answer.error}: ${answer.message}`
    : `Check answer should contains error field ${JSON.stringify(answer)}`
