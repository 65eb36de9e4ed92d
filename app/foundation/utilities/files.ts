import { isAndroid } from "@/platform/device"

/** In lower case; the whole text where there is no dot. */
export const getExtFromUrl = (address?: string | null): string =>
  withoutQuery(address ?? "")
    .split(".")
    .at(-1)!
    .split(/[#?]/)[0]!
    .toLowerCase()

/** A query may hold dots. The names of files may hold what begins one elsewhere. */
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
 * The address under which a local file is shown. Its end differs from call to call, so that a view
 * doesn't show an older picture of the same name, unless `isFresh` is false.
 */
export const getUri = (
  path?: string | null,
  address?: string | null,
  isFresh = true,
): string | undefined => {
  const shown = address || path || undefined
  // Addresses that hold or stand for the very content have no room for more.
  if (!shown || !isAndroid || /^(blob|data):/.test(shown)) return shown
  const prefix = shown.startsWith("/") ? "file://" : ""
  return `${prefix}${shown}${isFresh ? `?hash=${Math.floor(Math.random() * 1000)}` : ""}`
}

/** The id in "ph://<id>/…", an address of Apple's photo library. */
export const getIdFromPHAsset = (address: string): string => address.slice(5).split("/")[0]!

/** Those that views can draw. The extension counts as it is written. */
export const getSupportedImages = (addresses?: readonly string[] | null): string[] | undefined =>
  addresses?.filter((address) => {
    const [path = ""] = address.split("?")
    const dot = path.lastIndexOf(".")
    return dot > 0 && ["png", "jpg", "jpeg", "bmp", "gif", "heic"].includes(path.slice(dot + 1))
  })

/** A text that can be part of a file's name. */
export const convertUnicode = (text: string): string =>
  text.replace(/[^\w@*+./-]/g, (character) => {
    const code = character.charCodeAt(0)
    return code < 256 ? `%${code.toString(16).toUpperCase().padStart(2, "0")}` : String(code)
  })

export const changeFileExtension = (name: string, extension: string): string =>
  `${name.replace(/\.[^.]*$/, "")}.${extension}`

/** In the gallery of an Android phone. */
const isGalleryAddress = (address?: string | null): address is string =>
  isAndroid && Boolean(address?.startsWith("content://media"))

const IMAGE_EXTENSIONS = "jpeg jpg png tif tiff gif bmp webp dib heif heic".split(" ")
const VIDEO_EXTENSIONS = "webm mkv m4v avi mpg mp4 flv ogg ogv mov qt".split(" ")
