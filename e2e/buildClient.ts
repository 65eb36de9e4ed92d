import { build } from "vite"

/** The folder whose files the end-to-end tests' server sends. */
export const outDir = "node_modules/.cache/journeys"

/** Builds the client and replaces the files of the build before, as when a version is deployed. */
export const buildClient = async (version?: string): Promise<void> => {
  // Build for production, because a build for tests is half as fast.
  const { NODE_ENV } = process.env
  process.env.NODE_ENV = "production"
  const define = version ? { __VERSION__: JSON.stringify(version) } : {}
  await build({ logLevel: "warn", define, build: { outDir, emptyOutDir: true } })
  process.env.NODE_ENV = NODE_ENV
}
