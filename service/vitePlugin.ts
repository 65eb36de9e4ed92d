import type { Server } from "node:http"
import type { Connect, Plugin } from "vite"
import { createService } from "./createService.ts"
import type { PushKeys } from "./push/keys.ts"

/** Runs the local service in the process that serves the client's pages, at the same address. */
export const localService = (pushKeys: PushKeys, isMedical: boolean): Plugin => ({
  name: "local-service",
  configureServer: ({ middlewares, httpServer, config }) =>
    attach(
      createService(pushKeys, config.logger.info, isMedical),
      middlewares,
      httpServer as Server | null,
    ),
  configurePreviewServer: ({ middlewares, httpServer, config }) =>
    attach(
      createService(pushKeys, config.logger.info, isMedical),
      middlewares,
      httpServer as Server,
    ),
})

const attach = (
  service: ReturnType<typeof createService>,
  middlewares: Connect.Server,
  httpServer: Server | null,
) => {
  middlewares.use(service.handle)
  httpServer?.on("upgrade", service.upgrade)
}
