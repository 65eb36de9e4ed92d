import type { AvailableUpdate } from "./Updater"

/** The newest version, as the service announces it. */
export type PublishedVersion = Partial<
  Pick<AvailableUpdate, "version" | "description" | "mandatory" | "url" | "alternativeUrl">
>

type Device = {
  runningVersion: string
  ignoredVersion?: string | null
  /** New code is on the device and runs after a restart. */
  isDownloaded: boolean
}

/**
 * The published version, if it is newer than the running one and can be installed now. New code that
 * no version was announced for runs the next time the client is opened, without a question.
 */
export const describeUpdate = (
  { version = "", description = "", mandatory = false, ...addresses }: PublishedVersion,
  { runningVersion, ignoredVersion, isDownloaded }: Device,
): AvailableUpdate | undefined => {
  const url = keepSafe(addresses.url)
  if (!isNewer(version, runningVersion) || !(isDownloaded || url)) return undefined
  return {
    version,
    description,
    mandatory,
    url,
    alternativeUrl: keepSafe(addresses.alternativeUrl),
    source: isDownloaded ? "code" : "server",
    // A version can become mandatory after the user has ignored it.
    ignored: !mandatory && version === ignoredVersion,
  }
}

export const isSafeAddress = (address: string): boolean =>
  URL.canParse(address) && new URL(address).protocol === "https:"

const keepSafe = (address?: string) => (address && isSafeAddress(address) ? address : undefined)

/** Compares the numbers, so that 1.10 is newer than 1.9. */
const isNewer = (version: string, other: string) =>
  version.localeCompare(other, "en", { numeric: true }) > 0
