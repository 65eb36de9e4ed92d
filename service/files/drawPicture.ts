/*
 * Turns a name into a picture by calculating each pixel. The SHA-256 digest of the name serves as
 * a row of fixed random numbers, from which `portrait` and `landscape` pick colours and shapes.
 * Both return a `Paint`, which `encodePng` calls with coordinates from 0 to just below 1, y
 * pointing down, before it packs the result into PNG chunks.
 */
import { createHash } from "node:crypto"
import { crc32, deflateSync } from "node:zlib"

type Colour = readonly [red: number, green: number, blue: number]
type Paint = (x: number, y: number) => Colour

/** Draws a PNG that depends only on the name: a portrait for "person-…", else a landscape. */
export const drawPicture = (name: string): Buffer => {
  const chances = createHash("sha256").update(name).digest()
  // Gives 0 to 1, both included. The digest has 32 bytes, so an index must stay below 32. Using
  // one twice would tie two traits together.
  const chance = (index: number) => chances[index]! / 255
  return name.startsWith("person-")
    ? encodePng(240, 240, portrait(chance))
    : encodePng(960, 640, landscape(chance))
}

const portrait = (chance: (index: number) => number): Paint => {
  const wall = hue(chance(0), 0.45, 0.8)
  const skin = mix([255, 222, 196], [116, 72, 48], chance(1))
  // Squaring favours the dark end: 0.5 becomes 0.25.
  const hair = mix([42, 30, 28], [214, 166, 98], chance(2) ** 2)
  const shirt = hue(chance(3), 0.55, 0.55)
  const isLong = chance(4) > 0.5
  return (x, y) => {
    // The first shape that contains the point wins, so these go from front to back. With the hair
    // tested first, it would cover the face.
    if (isInside(x, y, 0.5, 0.45, 0.16, 0.2)) return skin
    if (isInside(x, y, 0.5, isLong ? 0.47 : 0.38, 0.21, isLong ? 0.3 : 0.2)) return hair
    if (Math.abs(x - 0.5) < 0.06 && y > 0.5 && y < 0.74) return skin
    if (isInside(x, y, 0.5, 1.02, 0.38, 0.32)) return shirt
    return mix(wall, [255, 255, 255], 0.35 * (1 - y))
  }
}

/** Sky, sun, three rows of hills, and water below. */
const landscape = (chance: (index: number) => number): Paint => {
  const top = hue(0.55 + chance(0) * 0.35, 0.55, 0.5)
  const horizon = hue(chance(1) * 0.14, 0.75, 0.78)
  const land = hue(0.3 + chance(2) * 0.45, 0.35, 0.28)
  const sun = [0.2 + chance(3) * 0.6, 0.25 + chance(4) * 0.2] as const
  const sky = (y: number) => mix(top, horizon, Math.min(y / 0.6, 1))
  const hill = (x: number, row: number) =>
    0.5 +
    row * 0.08 +
    0.05 * Math.sin(x * (4 + 5 * chance(5 + row)) + 9 * chance(8 + row)) +
    0.02 * Math.sin(x * (17 + 9 * chance(11 + row)))
  const above = (x: number, y: number): Colour => {
    // The nearest row has the lowest ridge and must be tested first. Farther rows take more of the
    // horizon's colour: 0.04 for row 2, 0.6 for row 0.
    for (const row of [2, 1, 0]) if (y > hill(x, row)) return mix(land, horizon, 0.6 - row * 0.28)
    // The factor 1.5 is the ratio of 960 to 640 and keeps the sun round.
    const distance = Math.hypot((x - sun[0]) * 1.5, y - sun[1])
    if (distance < 0.05) return [255, 246, 220]
    return mix([255, 236, 190], sky(y), Math.min(distance * 2.2, 1))
  }
  return (x, y) => {
    if (y < 0.76) return above(x, y)
    const ripple = 0.004 * Math.sin(y * 260 + x * 20)
    // Mirrors the scene at 0.76: a point at 0.86 shows what is at 0.66, slightly shifted and
    // tinted with the sky's top colour.
    return mix(above(x + ripple, 1.52 - y), top, 0.35)
  }
}

const isInside = (x: number, y: number, cx: number, cy: number, rx: number, ry: number) =>
  ((x - cx) / rx) ** 2 + ((y - cy) / ry) ** 2 < 1

const mix = (from: Colour, to: Colour, part: number): Colour => [
  from[0] + (to[0] - from[0]) * part,
  from[1] + (to[1] - from[1]) * part,
  from[2] + (to[2] - from[2]) * part,
]

/**
 * Converts HSL to RGB. The angle is a fraction of a full turn, so 0 and 1 are both red.
 */
const hue = (angle: number, saturation: number, lightness: number): Colour => {
  const spread = saturation * Math.min(lightness, 1 - lightness)
  const channel = (offset: number) => {
    const k = (offset + angle * 12) % 12
    return 255 * (lightness - spread * Math.max(-1, Math.min(k - 3, 9 - k, 1)))
  }
  return [channel(0), channel(8), channel(4)]
}

const encodePng = (width: number, height: number, paint: Paint): Buffer => {
  // The extra byte at the start of each line names its PNG filter. It stays 0 for none, so pixels
  // begin one byte later.
  const lineLength = width * 3 + 1
  const pixels = Buffer.alloc(height * lineLength)
  for (let y = 0; y < height; y += 1)
    for (let x = 0; x < width; x += 1)
      pixels.set(paint(x / width, y / height), y * lineLength + 1 + x * 3)
  const header = Buffer.alloc(13)
  header.writeUInt32BE(width, 0)
  header.writeUInt32BE(height, 4)
  // Means 8 bits per channel and plain RGB. The last three bytes stay 0, the standard compression
  // and filtering without interlacing.
  header.set([8, 2], 8)
  return Buffer.concat([
    Buffer.from("\x89PNG\r\n\x1a\n", "latin1"),
    chunk("IHDR", header),
    chunk("IDAT", deflateSync(pixels)),
    chunk("IEND", Buffer.alloc(0)),
  ])
}

const chunk = (type: string, data: Buffer) => {
  const body = Buffer.concat([Buffer.from(type, "latin1"), data])
  const frame = Buffer.alloc(body.length + 8)
  // The length counts the data alone, while the checksum covers type and data. For the 13 bytes of
  // IHDR the frame has 25.
  frame.writeUInt32BE(data.length, 0)
  frame.set(body, 4)
  frame.writeUInt32BE(crc32(body), body.length + 4)
  return frame
}
