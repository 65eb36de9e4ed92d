import { renameSync, rmSync } from "node:fs"
import { build } from "vite"

/** The folder whose files the end-to-end tests' server sends. */
export const outDir = "node_modules/.cache/journeys"

/** Builds the client and replaces the files of the build before, as when a version is deployed. */
export const buildClient = async (version?: string): Promise<void> => {
  // Build for production, because a build for tests is half as fast.
  const { NODE_ENV } = process.env
  process.env.NODE_ENV = "production"
  const define = version ? { __VERSION__: JSON.stringify(version) } : {}
  const built = `${outDir}-next`
  await build({ logLevel: "warn", define, build: { outDir: built, emptyOutDir: true } })
  process.env.NODE_ENV = NODE_ENV
  // An open client may ask for files at any moment, so don't let them be missing during the build.
  rmSync(outDir, { recursive: true, force: true })
  renameSync(built, outDir)
}
