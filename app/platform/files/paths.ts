import { bundleId } from "@/platform/device"

/** Below it lies everything the client keeps as files. */
export const cacheDirectory = "/cache"
/** What the client has there of its own. Deleting it removes every file. */
export const mediaDirectory = `${cacheDirectory}/${bundleId}`

/** Also for paths that a view gets as an address: "file:///cache/…/photo.jpg?hash=7". */
export const isLocalFile = (address: string): boolean =>
  address.replace(/^file:\/\//, "").startsWith(`${cacheDirectory}/`)

/**
 * The names that lead to a file. Stored paths are URI-encoded, some of them twice; each form names
 * the same file, and none can lead out of the folder it is in.
 */
export const namesIn = (path: string): string[] => {
  const plain = path.replace(/^file:\/\//, "").replace(/\?hash=\d*$/, "")
  const names = plain.split("/").filter(Boolean).map(toName)
  if (!names.length || names.some((name) => name === "." || name === "..")) {
    throw new Error(`There is no file ${path}`)
  }
  return names
}

const toName = (segment: string) => {
  let name = segment
  for (let decoded = decode(name); decoded !== name; decoded = decode(name)) name = decoded
  return shorten(name.replace(/[/\\]/g, "_"))
}

const decode = (text: string) => {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** Some browsers keep files under their own names, for which disks have 255 bytes. */
const shorten = (name: string) => {
  if (new TextEncoder().encode(name).length <= 255) return name
  const extension = /\.\w{1,10}$/.exec(name)?.[0] ?? ""
  let hash = 0
  for (let at = 0; at < name.length; at++) hash = (hash * 31 + name.charCodeAt(at)) >>> 0
  return `${name.slice(0, 60)}_${hash}${extension}`
}
