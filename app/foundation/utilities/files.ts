import { isAndroid } from "@/platform/device"

/** The extension in lower case, or the whole text if it contains no dot. */
export const getExtFromUrl = (address?: string | null): string =>
  withoutQuery(address ?? "")
    .split(".")
    .at(-1)!
    .split(/[#?]/)[0]!
    .toLowerCase()

/** The query of an address can contain dots. In a file name, "?" and "#" don't start a query. */
const withoutQuery = (address: string): string =>
  /^\w+:\/\//.test(address) ? address.split(/[#?]/)[0]! : address

export const isImage = (address?: string | null): boolean =>
  isGalleryAddress(address)
    ? address.includes("images/media")
    : IMAGE_EXTENSIONS.includes(getExtFromUrl(address))

export const isVideo = (address?: string | null): boolean =>
  isGalleryAddress(address)
    ? address.includes("video/media")
    : VIDEO_EXTENSIONS.includes(getExtFromUrl(address))

export const isFile = (address?: string | null): boolean => !isImage(address) && !isVideo(address)

/**
 * The address for showing a local file. Unless `isFresh` is false, it ends with a random number, so
 * that views don't show an older picture with the same name. No screen uses this.
 */
export const getUri = (
  path?: string | null,
  address?: string | null,
  isFresh = true,
): string | undefined => {
  const shown = address || path || undefined
  // Nothing can be appended to `blob:` and `data:` addresses.
  if (!shown || !isAndroid || /^(blob|data):/.test(shown)) return shown
  const prefix = shown.startsWith("/") ? "file://" : ""
  return `${prefix}${shown}${isFresh ? `?hash=${Math.floor(Math.random() * 1000)}` : ""}`
}

/** The id in "ph://<id>/…", an address in the photo library of iOS. No screen uses this. */
export const getIdFromPHAsset = (address: string): string => address.slice(5).split("/")[0]!

/** The pictures that views can display. The extension is case-sensitive. */
export const getSupportedImages = (addresses?: readonly string[] | null): string[] | undefined =>
  addresses?.filter((address) => {
    const [path = ""] = address.split("?")
    const dot = path.lastIndexOf(".")
    return dot > 0 && ["png", "jpg", "jpeg", "bmp", "gif", "heic"].includes(path.slice(dot + 1))
  })

/** Encodes a text for use in a file name. */
export const convertUnicode = (text: string): string =>
  text.replace(/[^\w@*+./-]/g, (character) => {
    const code = character.charCodeAt(0)
    return code < 256 ? `%${code.toString(16).toUpperCase().padStart(2, "0")}` : String(code)
  })

export const changeFileExtension = (name: string, extension: string): string =>
  `${name.replace(/\.[^.]*$/, "")}.${extension}`

/** Whether the address is in the gallery of an Android phone. */
const isGalleryAddress = (address?: string | null): address is string =>
  isAndroid && Boolean(address?.startsWith("content://media"))

const IMAGE_EXTENSIONS = "jpeg jpg png tif tiff gif bmp webp dib heif heic".split(" ")
const VIDEO_EXTENSIONS = "webm mkv m4v avi mpg mp4 flv ogg ogv mov qt".split(" ")
