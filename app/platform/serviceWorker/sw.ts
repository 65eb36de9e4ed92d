import {
  cleanupOutdatedCaches,
  createHandlerBoundToURL,
  type PrecacheEntry,
  precacheAndRoute,
} from "workbox-precaching"
import { NavigationRoute, registerRoute } from "workbox-routing"
import { serveNotifications } from "./notifications"
import type { WorkerScope } from "./scope"
import { serveShares } from "./shares"

declare const self: WorkerScope & {
  /** Filled in by the build: every file of the client. */
  __WB_MANIFEST: PrecacheEntry[]
}

// A new version replaces the old one immediately.
self.skipWaiting()
self.addEventListener("activate", (event) => event.waitUntil(self.clients.claim()))

// Cached files let the client open without a network. Replies of the service are never cached.
precacheAndRoute(self.__WB_MANIFEST)
cleanupOutdatedCaches()
const denylist = [/^\/(api|card-provider|control|files|pages)\//, /^\/licences\.txt$/]
registerRoute(new NavigationRoute(createHandlerBoundToURL("index.html"), { denylist }))

serveNotifications(self)
serveShares()
