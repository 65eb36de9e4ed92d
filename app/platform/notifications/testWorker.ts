import { serveNotifications } from "../serviceWorker/notifications"
import type { WorkerScope } from "../serviceWorker/scope"

// The client's own worker needs the list of files that only a build has.
serveNotifications(globalThis as unknown as WorkerScope)
