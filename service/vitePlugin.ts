import type { Plugin } from "vite"
import { createService } from "./createService.ts"

/** Runs the local service in the process that serves the client's pages, at the same address. */
export const localService = (): Plugin => {
  const service = createService()
  return {
    name: "local-service",
    configureServer: (server) => {
      server.middlewares.use(service.handle)
      server.httpServer?.on("upgrade", service.upgrade)
    },
    configurePreviewServer: (server) => {
      server.middlewares.use(service.handle)
      server.httpServer.on("upgrade", service.upgrade)
    },
  }
}
