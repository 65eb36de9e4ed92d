/** The id of a message until the service gives it a uuid: 16 digits, exact as a number too. */
export const generateId = (): string => String(getRandomNumberByLength(16))

/** The digit 9 never occurs: sixteen eights are the largest such number that stays exact. */
export const getRandomNumberByLength = (length: number): number =>
  Number(
    Array.from({ length }, (_, index) =>
      index === 0 ? 1 + Math.floor(Math.random() * 8) : Math.floor(Math.random() * 9),
    ).join(""),
  )

export const generateUUID = (): string => crypto.randomUUID()

/** Messages are stored under the last two groups of their uuid. */
export const getMessageIdFromUUID = (uuid: string): string => uuid.split("-").slice(-2).join("")

/** What the client proves itself with: `password` is the device's unique id. */
export const generateAuthToken = (deviceId: string, password: string): string =>
  btoa(`${deviceId}:${password}`)

/** A signed 32-bit number; the same text always gives the same. */
export const hashCode = (text: string): number => {
  let hash = 0
  for (let index = 0; index < text.length; index++) {
    hash = (Math.imul(hash, 31) + text.charCodeAt(index)) | 0
  }
  return hash
}
