import { bundleId } from "@/platform/device"

/** The root folder of all files. */
export const cacheDirectory = "/cache"
/** The client's own folder. Deleting it removes all of its files. */
export const mediaDirectory = `${cacheDirectory}/${bundleId}`

/** Also accepts paths in the form of addresses: "file:///cache/…/photo.jpg?hash=7". */
export const isLocalFile = (address: string): boolean =>
  address.replace(/^file:\/\//, "").startsWith(`${cacheDirectory}/`)

/**
 * Splits a path into names. Stored paths are URI-encoded, some of them twice; all forms lead to the
 * same file. Refuses "." and "..", so that no path can leave its folder.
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

/** Some browsers store files under their real names, for which file systems allow 255 bytes. */
const shorten = (name: string) => {
  if (new TextEncoder().encode(name).length <= 255) return name
  const extension = /\.\w{1,10}$/.exec(name)?.[0] ?? ""
  let hash = 0
  for (let at = 0; at < name.length; at++) hash = (hash * 31 + name.charCodeAt(at)) >>> 0
  return `${name.slice(0, 60)}_${hash}${extension}`
}
