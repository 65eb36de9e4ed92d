/** Where the client's pages come from; also answers in a worker, and in tests without a page. */
export const pageOrigin: string = globalThis.location?.origin ?? "http://localhost"

/** Names the application towards the system: its shared preferences and its cache folder. */
export const bundleId = "com.mivora.client"
