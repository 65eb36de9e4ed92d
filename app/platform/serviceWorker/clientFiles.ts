import { PrecacheController, PrecacheRoute } from "workbox-precaching"
import { NavigationRoute, registerRoute } from "workbox-routing"
import { findClientWindows, type Lasting, SERVICE_PAGES, type WorkerScope } from "./scope"
import { deleteUnlisted, fetchFile, isStoredOnUse, storeSuccessors } from "./usedFiles"

/** A file of the client, relative to its address. */
export type ClientFile = { url: string; revision: string | null }

/**
 * Stores the client's files on the device, so that it opens without a network.
 *
 * A new version takes over at once, and the next page that is loaded runs it. Open pages keep
 * running the old version, because the user may be typing there. They may still need files that
 * they haven't loaded yet and that the server has deleted. The old files therefore stay until the
 * client is opened while no other page is open.
 */
export const serveClientFiles = (scope: WorkerScope, entries: ClientFile[]): void => {
  const files = new PrecacheController()
  files.addToCacheList(entries.filter(({ url }) => !isStoredOnUse(`/${url}`)))
  const onUse = entries
    .map(({ url }) => new URL(url, location.href).href)
    .filter((address) => isStoredOnUse(address))
  scope.addEventListener("install", (event) => {
    scope.skipWaiting()
    files.install(event)
    event.waitUntil(storeSuccessors(onUse))
  })
  scope.addEventListener("activate", (event) => event.waitUntil(scope.clients.claim()))

  scope.addEventListener("fetch", (event) => {
    if (event.request.mode === "navigate")
      event.waitUntil(deleteOldFiles(scope, files, onUse, event))
  })
  registerRoute(new PrecacheRoute(files))
  registerRoute(
    new NavigationRoute(files.createHandlerBoundToURL("index.html"), { denylist: SERVICE_PAGES }),
  )
  registerRoute(
    ({ sameOrigin, url }) => sameOrigin && url.pathname.startsWith("/assets/"),
    // By address, because the headers of a script's request differ from those of the stored one.
    async ({ request }) => (await caches.match(request.url)) ?? fetchFile(request, onUse),
  )
}

const deleteOldFiles = async (
  scope: WorkerScope,
  files: PrecacheController,
  onUse: string[],
  event: Lasting,
) => {
  // A newer version that is being installed has already stored some of its files.
  if (scope.registration.installing) return
  if ((await findClientWindows(scope)).length) return
  await files.activate(event)
  await deleteUnlisted(onUse)
}
