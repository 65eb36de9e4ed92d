import axios from "axios"
import { takeEarlyReply } from "./earlyRequests"
import { HttpError, type HttpResponse } from "./HttpError"
import { decodeJSON, encodeJSON } from "./json"
import { failUnanswered, repeatUnanswered } from "./repeatUnanswered"
import { learnServiceTime } from "./serviceTime"

type Step = (value: unknown) => unknown
type LastStep<Result> = (value: unknown) => Result | Promise<Result>

/** Options of a single request. */
export type HttpConfig<Reply = unknown> = {
  baseURL?: string
  headers?: Record<string, string>
  /** Steps that convert the body. The last one returns a string, or `undefined` for no body. */
  transformRequest?: readonly Step[]
  /** Steps that convert the received text to the reply's data, also in error replies. */
  transformResponse?: readonly [...Step[], LastStep<Reply>]
  /**
   * The service may carry out the request twice without harm. Then it is sent again if there is no
   * answer, like every `GET`.
   */
  isRepeatable?: boolean
  /** Called several times during the download, with the text that has arrived so far. */
  onText?: (text: string) => void
}

/** Return this object itself: the promises from `then` and async functions have no `cancel`. */
export interface HttpPromise<Reply = unknown> extends Promise<HttpResponse<Reply>> {
  cancel: () => void
  /** Whether the promise failed because of `cancel`. */
  isCancelled: (error: unknown) => boolean
}

/**
 * Sends requests to one service. Those that fail aren't retried. Those that get no answer are sent
 * again if that does no harm (see `repeatUnanswered`), and otherwise fail after a minute.
 */
export class Http {
  /** Prefix of all paths that aren't complete addresses. */
  baseURL = ""
  validateStatus = (status: number): boolean => status >= 200 && status < 300
  /** The value of the `Authorization` header, if any. */
  authorization: string | false = false
  private readonly running = new Set<() => void>()
  isClosed = false

  /** The header is only sent to addresses below `baseURL`, never to other services. */
  setAuthorization(header: string | false): void {
    this.authorization = header
  }

  /** Cancels all running requests. */
  cancelAll(): void {
    for (const cancel of this.running) cancel()
  }

  /** Cancels all running and later requests. */
  close(): void {
    this.isClosed = true
    this.cancelAll()
  }

  /** Null and undefined parameters are left out of the query. */
  get<Reply = unknown>(path: string, params?: object, config?: HttpConfig<Reply>) {
    return this.request("GET", path, { params }, config)
  }

  post<Reply = unknown>(path: string, data?: unknown, config?: HttpConfig<Reply>) {
    return this.request("POST", path, { data }, config)
  }

  put<Reply = unknown>(path: string, data?: unknown, config?: HttpConfig<Reply>) {
    return this.request("PUT", path, { data }, config)
  }

  patch<Reply = unknown>(path: string, data?: unknown, config?: HttpConfig<Reply>) {
    return this.request("PATCH", path, { data }, config)
  }

  delete<Reply = unknown>(path: string, data?: unknown, config?: HttpConfig<Reply>) {
    return this.request("DELETE", path, { data }, config)
  }

  private request<Reply>(
    method: string,
    path: string,
    content: Content,
    config: HttpConfig<Reply> = {},
  ): HttpPromise<Reply> {
    const { signal, abort } = cancellation()
    this.running.add(abort)
    if (this.isClosed) abort()
    const reply = this.send(method, path, content, config, signal)
    const forget = () => void this.running.delete(abort)
    reply.then(forget, forget)
    return Object.assign(reply, {
      cancel: abort,
      isCancelled: (error: unknown) => signal.aborted && error === signal.reason,
    })
  }

  private async send<Reply>(
    method: string,
    path: string,
    { params, data }: Content,
    config: HttpConfig<Reply>,
    signal: AbortSignal,
  ): Promise<HttpResponse<Reply>> {
    const isWholeAddress = /^https?:\/\//i.test(path)
    if (!isWholeAddress && !isPath(path)) throw new HttpError(`There is no path ${path}`)

    const base = (config.baseURL ?? this.baseURL).replace(/\/+$/, "")
    const body = await run(config.transformRequest ?? [encodeJSON], data)
    const sent = Date.now()
    const url = isWholeAddress ? path : base + path
    const early =
      method === "GET" ? await takeEarlyReply(url, config.headers?.Authorization) : undefined
    const request = (attempt: AbortSignal, onAnswer?: () => void) =>
      axios
        .request({
          method,
          url,
          params,
          data: body,
          headers: {
            ...(body !== undefined && { "Content-Type": "application/json" }),
            ...(this.authorization && !isWholeAddress && { Authorization: this.authorization }),
            ...config.headers,
          },
          responseType: "text",
          transformRequest: [],
          transformResponse: [],
          validateStatus: null,
          // The service uses no cookies. Looking for one would delay the request until the page has
          // finished rendering.
          xsrfCookieName: "",
          signal: attempt,
          onDownloadProgress: ({ event }) => {
            onAnswer?.()
            const { status, responseText } = event.target as XMLHttpRequest
            if (status === 200) config.onText?.(responseText)
          },
        })
        .catch((error: Error) => {
          throw signal.aborted ? signal.reason : new HttpError(error.message)
        })
    const ask = method === "GET" || config.isRepeatable ? repeatUnanswered : failUnanswered
    const { status, data: received, headers } = early ?? (await ask(signal, request))

    // Other replies may come from a cache or from another service, so their time isn't used.
    if (method !== "GET" && !isWholeAddress) learnServiceTime(headers.date, sent)
    const isSuccess = this.validateStatus(status)
    // An error reply can contain anything. If it can't be converted, the error itself must still be
    // thrown.
    const reply = await run(config.transformResponse ?? [decodeJSON], received, !isSuccess)
    signal.throwIfAborted()
    if (!isSuccess) {
      throw new HttpError(`Request failed with status code ${status}`, { status, data: reply })
    }
    return { status, data: reply as Reply }
  }
}

type Content = { params?: object; data?: unknown }

/** Refuses "." and "..": browsers resolve them to another path, even when they are encoded. */
const isPath = (text: string) => {
  const [start, ...segments] = text.replace(/\?.*/s, "").split("/")
  return start === "" && !segments.some((segment) => segment === "." || segment === "..")
}

const cancellation = () => {
  const controller = new AbortController()
  return { signal: controller.signal, abort: () => controller.abort(new HttpError("canceled")) }
}

const run = async (
  steps: readonly Step[],
  value: unknown,
  isForgiving = false,
): Promise<unknown> => {
  let result = value
  for (const step of steps) {
    try {
      result = await step(result)
    } catch (error) {
      if (isForgiving) break
      throw error
    }
  }
  return result
}
