import { build, preview } from "vite"
import type { TestProject } from "vitest/node"

/** Builds the client and serves it with a local service of its own, for the journeys to walk through. */
export default async ({ provide }: TestProject) => {
  const outDir = "node_modules/.cache/journeys"
  // As people get it: a build for tests runs at half the speed.
  const { NODE_ENV } = process.env
  process.env.NODE_ENV = "production"
  await build({ logLevel: "warn", build: { outDir, emptyOutDir: true } })
  process.env.NODE_ENV = NODE_ENV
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
