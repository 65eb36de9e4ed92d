import type { Server } from "node:http"
import type { Connect, Plugin } from "vite"
import { createService } from "./createService.ts"
import type { PushKeys } from "./push/keys.ts"

/** Runs the local service in the process that serves the client's pages, at the same address. */
export const localService = (pushKeys: PushKeys): Plugin => ({
  name: "local-service",
  configureServer: ({ middlewares, httpServer, config }) =>
    attach(pushKeys, middlewares, httpServer as Server | null, config.logger.info),
  configurePreviewServer: ({ middlewares, httpServer, config }) =>
    attach(pushKeys, middlewares, httpServer as Server, config.logger.info),
})

const attach = (
  pushKeys: PushKeys,
  middlewares: Connect.Server,
  httpServer: Server | null,
  announce: (line: string) => void,
) => {
  const service = createService(pushKeys, announce)
  middlewares.use(service.handle)
  httpServer?.on("upgrade", service.upgrade)
}
