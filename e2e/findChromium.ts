import { execFileSync } from "node:child_process"
import { accessSync, constants } from "node:fs"
import { delimiter, join } from "node:path"

const NAMES = ["chromium", "chromium-browser", "google-chrome-stable", "google-chrome"]

/** The Chromium that the tests run in: the one on the PATH, else the one that Debian offers. */
export const findChromium = (): string => {
  const found = onPath()
  if (found) return found
  if (process.getuid?.() !== 0) {
    throw new Error("The tests need Chromium. Install it so that it is found on the PATH.")
  }
  console.log("Installing Chromium for the tests")
  const options = {
    stdio: "inherit",
    env: { ...process.env, DEBIAN_FRONTEND: "noninteractive" },
  } as const
  execFileSync("apt-get", ["update", "-qq"], options)
  execFileSync("apt-get", ["install", "-y", "-qq", "chromium"], options)
  return onPath() ?? "/usr/bin/chromium"
}

const onPath = () =>
  NAMES.flatMap((name) =>
    (process.env.PATH ?? "").split(delimiter).map((folder) => join(folder, name)),
  ).find(isExecutable)

const isExecutable = (file: string) => {
  try {
    accessSync(file, constants.X_OK)
    return true
  } catch {
    return false
  }
}
