/**
 * The result of a read operation: the live local records, and a function that fetches newer ones
 * from the service into the local database. The function is absent if the service has nothing more.
 * Both are absent if a required argument is missing.
 */
export type ReaderPair<Result, Request = Promise<unknown>> = readonly [
  result?: Result,
  fetch?: () => Request,
]
