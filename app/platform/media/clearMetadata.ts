/**
 * Returns a copy of a HEIC or WebP picture with empty metadata, because phones store there where a photo
 * was taken. This also works for animated pictures, and for those that the browser can't read. Returns
 * nothing for other pictures.
 */
export const clearMetadata = async (picture: Blob): Promise<Blob | undefined> => {
  const head = new DataView(await picture.slice(0, 12).arrayBuffer())
  if (head.byteLength < 12) return undefined
  const isHeic = nameAt(head, 4) === "ftyp"
  if (!isHeic && nameAt(head, 8) !== "WEBP") return undefined
  const bytes = new Uint8Array(await picture.arrayBuffer())
  const file = new DataView(bytes.buffer)
  // In a HEIC picture, Exif data begins with the distance to its first byte.
  const noTags = isHeic ? [0, 0, 0, 0, ...NO_TAGS] : NO_TAGS
  for (const { start, end } of isHeic ? findInHeic(file) : findInWebp(file))
    bytes.fill(0, start, end).set(noTags.slice(0, end - start), start)
  return new Blob([bytes], { type: picture.type })
}

/** Exif data without entries. Some programs refuse a picture if there are only zeros. */
const NO_TAGS = [0x4d, 0x4d, 0, 42, 0, 0, 0, 8]

/** Positions in the file, in bytes. */
type Part = { start: number; end: number }

/** The names of all parts have four letters. */
const nameAt = (file: DataView, at: number): string =>
  String.fromCharCode(...new Uint8Array(file.buffer, at, 4))

const findInWebp = (file: DataView): Part[] => {
  const found: Part[] = []
  for (let at = 12; at + 8 <= file.byteLength; ) {
    const end = at + 8 + file.getUint32(at + 4, true)
    if (["EXIF", "XMP "].includes(nameAt(file, at))) found.push({ start: at + 8, end })
    at = end + (end % 2)
  }
  return found
}

/**
 * A HEIC picture consists of boxes, which can contain others. In the box "meta", "iinf" lists the items of
 * the file, and "iloc" says where they are.
 */
const findInHeic = (file: DataView): Part[] => {
  const meta = boxesIn(file, 0, file.byteLength).find(({ name }) => name === "meta")
  const boxes = meta ? boxesIn(file, meta.start + 4, meta.end) : []
  const list = boxes.find(({ name }) => name === "iinf")
  const places = boxes.find(({ name }) => name === "iloc")
  if (!list || !places) return []
  const metadata = listMetadata(file, list)

  const found: Part[] = []
  const read = readerAt(file, places.start)
  const version = read(1)
  read(3)
  const [sizes, otherSizes] = [read(1), read(1)]
  const idSize = version < 2 ? 2 : 4
  for (let items = read(idSize); items > 0; items--) {
    const isMetadata = metadata.includes(read(idSize))
    // Otherwise, the item is inside of another box. Cameras don't store metadata there.
    const isInFile = version === 0 || read(2) === 0
    read(2)
    const base = read(otherSizes >> 4)
    for (let parts = read(2); parts > 0; parts--) {
      read(otherSizes & 15)
      const start = base + read(sizes >> 4)
      const end = start + read(sizes & 15)
      if (isMetadata && isInFile) found.push({ start, end })
    }
  }
  return found
}

/** Returns the ids of the items that contain metadata. */
const listMetadata = (file: DataView, { start, end }: Part): number[] => {
  const entries = start + (file.getUint8(start) === 0 ? 6 : 8)
  return boxesIn(file, entries, end).flatMap((entry) => {
    const idSize = file.getUint8(entry.start) < 3 ? 2 : 4
    const id = readerAt(file, entry.start + 4)(idSize)
    // "mime" is XMP, which can contain the position too.
    return ["Exif", "mime"].includes(nameAt(file, entry.start + 6 + idSize)) ? id : []
  })
}

const boxesIn = (file: DataView, start: number, end: number): (Part & { name: string })[] => {
  const boxes: (Part & { name: string })[] = []
  for (let at = start; at + 8 <= end; ) {
    const short = file.getUint32(at)
    // 0: up to the end of the file. 1: a longer number follows the name.
    const size = short === 1 ? Number(file.getBigUint64(at + 8)) : short || end - at
    boxes.push({ name: nameAt(file, at + 4), start: at + 8, end: at + size })
    // A damaged file can contain smaller sizes, with which this would never end.
    at += Math.max(8, size)
  }
  return boxes
}

/** Returns a function that reads one number after the other. They have different lengths, in bytes. */
const readerAt = (file: DataView, at: number) => (length: number) => {
  let value = 0
  for (const end = at + length; at < end; at++) value = value * 256 + file.getUint8(at)
  return value
}
