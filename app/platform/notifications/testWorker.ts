import { serveNotifications } from "../serviceWorker/notifications"
import type { WorkerScope } from "../serviceWorker/scope"

// The client's real service worker can't run in tests: it needs the list of files from a build.
serveNotifications(globalThis as unknown as WorkerScope)
