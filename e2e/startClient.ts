import { build, preview } from "vite"
import type { TestProject } from "vitest/node"

/** Builds the client, and serves it together with a new local service for the end-to-end tests. */
export default async ({ provide }: TestProject) => {
  const outDir = "node_modules/.cache/journeys"
  // Build for production, because a build for tests is half as fast.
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
