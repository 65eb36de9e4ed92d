/*
 * Provides the browser for the tests and the small tools behind it: a search along the PATH and an
 * installer that runs apt-get. A browser that is found is used at once if a font for emojis is
 * there too; otherwise root on a system with apt-get installs what is missing. Without that right,
 * a missing font only causes a warning, but a missing browser is an error.
 */
import { execFileSync } from "node:child_process"
import { accessSync, constants } from "node:fs"
import { delimiter, join } from "node:path"

const NAMES = ["chromium", "chromium-browser", "google-chrome-stable", "google-chrome"]

/**
 * Finds Chromium on the PATH, or installs it on Debian. Also installs a font for emojis, which the
 * tests need and Debian's package lacks.
 */
export const findChromium = (): string => {
  const found = onPath(...NAMES)
  if (found && hasEmojis()) return found
  if (canInstall()) {
    install(...(found ? [] : ["chromium"]), "fonts-noto-color-emoji")
  } else if (found) {
    console.warn("There is no font for emojis: tests that draw them may fail.")
  } else {
    throw new Error("The tests need Chromium. Install it so that it is found on the PATH.")
  }
  // Searches again, because `found` dates from before the installation.
  return found ?? onPath(...NAMES) ?? "/usr/bin/chromium"
}

export const canInstall = (): boolean => process.getuid?.() === 0 && onPath("apt-get") !== undefined

const hasEmojis = () => {
  if (process.platform !== "linux") return true
  const lister = onPath("fc-list")
  return lister !== undefined && execFileSync(lister, [":lang=und-zsye"]).length > 0
}

/** Installs Debian's packages. */
export const install = (...packages: string[]) => {
  console.log(`Installing for the tests: ${packages.join(", ")}`)
  const options = {
    stdio: "inherit",
    env: { ...process.env, DEBIAN_FRONTEND: "noninteractive" },
  } as const
  execFileSync("apt-get", ["update", "-qq"], options)
  execFileSync("apt-get", ["install", "-y", "-qq", ...packages], options)
}

/**
 * The order of the names wins over the order of the folders: the second name is tried only after
 * no folder has the first.
 */
export const onPath = (...names: string[]) =>
  names
    .flatMap((name) =>
      (process.env.PATH ?? "").split(delimiter).map((folder) => join(folder, name)),
    )
    .find(isExecutable)

const isExecutable = (file: string) => {
  try {
    accessSync(file, constants.X_OK)
    return true
  } catch {
    return false
  }
}
