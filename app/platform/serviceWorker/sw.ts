import { type ClientFile, serveClientFiles } from "./clientFiles"
import { serveNotifications } from "./notifications"
import type { WorkerScope } from "./scope"
import { serveShares } from "./shares"

declare const self: WorkerScope & {
  /** Filled in by the build: every file of the client. */
  __WB_MANIFEST: ClientFile[]
}

serveClientFiles(self, self.__WB_MANIFEST)
serveNotifications(self)
serveShares()
