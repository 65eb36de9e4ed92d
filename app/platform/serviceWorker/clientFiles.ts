import { PrecacheController, type PrecacheEntry, PrecacheRoute } from "workbox-precaching"
import { NavigationRoute, registerRoute } from "workbox-routing"
import type { Lasting, WorkerScope } from "./scope"

/** Pages of the service, which are never cached. */
const SERVICE_PAGES = [/^\/(api|card-provider|control|files|pages)\//, /^\/licences\.txt$/]

/**
 * Stores the client's files on the device, so that it opens without a network.
 *
 * A new version takes over at once, and the next page that is loaded runs it. Open pages keep
 * running the old version, because the user may be typing there. They may still need files that
 * they haven't loaded yet and that the server has deleted. The old files therefore stay until the
 * client is opened while no other page is open.
 */
export const serveClientFiles = (scope: WorkerScope, entries: PrecacheEntry[]): void => {
  const files = new PrecacheController()
  files.addToCacheList(entries)
  scope.addEventListener("install", (event) => {
    scope.skipWaiting()
    files.install(event)
  })
  scope.addEventListener("activate", (event) => event.waitUntil(scope.clients.claim()))

  scope.addEventListener("fetch", (event) => {
    if (event.request.mode === "navigate") event.waitUntil(deleteOldFiles(scope, files, event))
  })
  registerRoute(new PrecacheRoute(files))
  registerRoute(
    new NavigationRoute(files.createHandlerBoundToURL("index.html"), { denylist: SERVICE_PAGES }),
  )
  registerRoute(
    ({ sameOrigin, url }) => sameOrigin && url.pathname.startsWith("/assets/"),
    // By address, because the headers of a script's request differ from those of the stored one.
    async ({ request }) => (await caches.match(request.url)) ?? fetch(request),
  )
}

const deleteOldFiles = async (
  { clients, registration }: WorkerScope,
  files: PrecacheController,
  event: Lasting,
) => {
  // A newer version that is being installed has already stored some of its files.
  if (registration.installing) return
  const pages = await clients.matchAll({ type: "window", includeUncontrolled: true })
  if (!pages.length) await files.activate(event)
}
