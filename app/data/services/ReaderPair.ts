/**
 * What a read operation gives: the live local result, which screens follow, and, when the service
 * may know more, the request that fetches it into the local database. Both are absent when a
 * required argument is missing.
 */
export type ReaderPair<Result, Request = Promise<unknown>> = readonly [
  result?: Result,
  fetch?: () => Request,
]
