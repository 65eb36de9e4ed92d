const PREFIXES = "kMGTPEZY"

/** For instance "512.00 MB". Units of 1000 bytes or, with `isBinary`, of 1024. */
export const humanFileSize = (size: number, isBinary = false): string => {
  const base = isBinary ? 1024 : 1000
  const power = wholePower(size, base)
  return `${(size / base ** power).toFixed(2)} ${power === 0 ? "Bytes" : `${PREFIXES[power - 1]}B`}`
}

/** For instance "1.5 KB". Units of 1024 bytes, without trailing zeros. */
export const convertBytes = (bytes?: number | null, decimals = 2): string | undefined => {
  if (bytes === undefined || bytes === null) return undefined
  const power = wholePower(bytes, 1024)
  const value = Number((bytes / 1024 ** power).toFixed(Math.max(0, decimals)))
  return `${value} ${power === 0 ? "Bytes" : `${PREFIXES[power - 1]?.toUpperCase()}B`}`
}

/** For instance "999", "1.0k" or "1.5M". */
export const formatNumber = (value: number): string => {
  const power = wholePower(value, 1000)
  const decimals = power === 0 && Number.isInteger(value) ? 0 : 1
  return (value / 1000 ** power).toFixed(decimals) + (PREFIXES[power - 1] ?? "")
}

/**
 * For instance "0:05" or "1:02:05". `undefined` for an unknown duration, which browsers report as
 * infinity.
 */
export const formatDuration = (seconds?: number | null): string | undefined => {
  if (!seconds || seconds === -1 || seconds === Number.POSITIVE_INFINITY) return undefined
  const [hours, minutes, rest] = [seconds / 3600, (seconds % 3600) / 60, seconds % 60].map(
    Math.floor,
  ) as [number, number, number]
  const start = hours > 0 ? `${hours}:${twoDigits(minutes)}` : minutes
  return `${start}:${twoDigits(rest)}`
}

/** For instance "07". */
export const twoDigits = (value: number) => String(value).padStart(2, "0")

/**
 * How many times the number can be divided by the base. A logarithm would be inexact for whole
 * powers.
 */
const wholePower = (value: number, base: number): number => {
  let power = 0
  while (power < PREFIXES.length && value >= base ** (power + 1)) power++
  return power
}
