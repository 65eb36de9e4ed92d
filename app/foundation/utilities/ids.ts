/** Creates the id of a new message. Its 16 digits are also exact as a number. */
export const generateId = (): string => String(getRandomNumberByLength(16))

/**
 * Never contains the digit 9: with 16 digits, numbers up to 8888888888888888 can be represented
 * exactly.
 */
export const getRandomNumberByLength = (length: number): number =>
  Number(
    Array.from({ length }, (_, index) =>
      index === 0 ? 1 + Math.floor(Math.random() * 8) : Math.floor(Math.random() * 9),
    ).join(""),
  )

export const generateUUID = (): string => crypto.randomUUID()

/** The id of a stored message consists of the last two groups of its uuid. */
export const getMessageIdFromUUID = (uuid: string): string => uuid.split("-").slice(-2).join("")

/** The credentials for requests to the service. `password` is the device's unique id. */
export const generateAuthToken = (deviceId: string, password: string): string =>
  btoa(`${deviceId}:${password}`)

/** Returns a signed 32-bit number, always the same for the same text. */
export const hashCode = (text: string): number => {
  let hash = 0
  for (let index = 0; index < text.length; index++) {
    hash = (Math.imul(hash, 31) + text.charCodeAt(index)) | 0
  }
  return hash
}
