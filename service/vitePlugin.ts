import type { Server } from "node:http"
import type { Connect, Plugin } from "vite"
import { createService } from "./createService.ts"

/** Runs the local service in the process that serves the client's pages, at the same address. */
export const localService = (): Plugin => ({
  name: "local-service",
  configureServer: ({ middlewares, httpServer, config }) =>
    attach(middlewares, httpServer as Server | null, config.logger.info),
  configurePreviewServer: ({ middlewares, httpServer, config }) =>
    attach(middlewares, httpServer as Server, config.logger.info),
})

const attach = (
  middlewares: Connect.Server,
  httpServer: Server | null,
  announce: (line: string) => void,
) => {
  const service = createService(announce)
  middlewares.use(service.handle)
  httpServer?.on("upgrade", service.upgrade)
}
