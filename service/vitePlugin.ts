import type { Server } from "node:http"
import type { Plugin, PreviewServer, ViteDevServer } from "vite"
import { createService } from "./createService.ts"
import type { PushKeys } from "./push/keys.ts"

/** Runs the local service in the process that serves the client's pages, at the same address. */
export const localService = (pushKeys: PushKeys, isMedical: boolean): Plugin => {
  const run = ({ middlewares, httpServer, config }: ViteDevServer | PreviewServer) => {
    const service = createService(pushKeys, config.logger.info, isMedical)
    middlewares.use(service.handle)
    const server = httpServer as Server | null
    server?.on("upgrade", service.upgrade)
  }
  return { name: "local-service", configureServer: run, configurePreviewServer: run }
}
