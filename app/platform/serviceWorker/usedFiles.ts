import { ignoreUnreachable, reporting } from "@/platform/analytics"
/**
 * Large files that many users never need: the texts in other languages and the video converter. They
 * are only stored on the device when they are first used.
 */
export const isStoredOnUse = (address: string): boolean =>
  /\/assets\/(languages\/|video\.worker-)/.test(address)

const openCache = () => caches.open("used files")

/** Stores what the page has loaded before there was a service worker, such as its language. */
export const storeLoadedFiles = async (): Promise<void> => {
  const loaded = performance.getEntriesByType("resource").map(({ name }) => name)
  const cache = await openCache()
  for (const address of new Set(loaded.filter(isStoredOnUse)))
    if (!(await cache.match(address)))
      await cache.add(address).catch(ignoreUnreachable("store a loaded file"))
}

/** Fetches a file for the page, and stores it if it is one of `files`. */
export const fetchFile = async (request: Request, files: string[]): Promise<Response> => {
  const reply = await fetch(request)
  // Some servers answer with the start page when a file has been deleted.
  const isScript = /javascript/.test(reply.headers.get("Content-Type") ?? "")
  if (reply.ok && isScript && files.includes(request.url)) {
    const copy = reply.clone()
    // The device may have no space left.
    openCache()
      .then((cache) => cache.put(request.url, copy))
      .catch(reporting("store a fetched file"))
  }
  return reply
}

/**
 * Stores the files of a new version whose old ones are in use, so that the client still opens in
 * the user's language without a network.
 */
export const storeSuccessors = async (files: string[]): Promise<void> => {
  const cache = await openCache()
  const stored = (await cache.keys()).map(({ url }) => url)
  const names = stored.map(nameOf)
  await cache.addAll(files.filter((file) => !stored.includes(file) && names.includes(nameOf(file))))
}

/** Removes the hash from the name of a file, which changes with its content. */
const nameOf = (address: string) => address.replace(/-[\w-]{8}\.js$/, "")

export const deleteUnlisted = async (files: string[]): Promise<void> => {
  const cache = await openCache()
  for (const { url } of await cache.keys()) if (!files.includes(url)) await cache.delete(url)
}
