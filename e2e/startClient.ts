import { preview } from "vite"
import type { TestProject } from "vitest/node"
import { buildClient, outDir } from "./buildClient.ts"

/** Builds the client, and serves it together with a new local service for the end-to-end tests. */
export default async ({ provide }: TestProject) => {
  await buildClient()
  const server = await preview({
    logLevel: "warn",
    build: { outDir },
    preview: { port: 0, strictPort: false },
  })
  provide("address", server.resolvedUrls!.local[0]!)
  return () => server.close()
}

declare module "vitest" {
  export interface ProvidedContext {
    address: string
  }
}
