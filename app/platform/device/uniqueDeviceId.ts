import { inTurn, SecureStorage } from "@/platform/storage"

const KEY = "uniqueDeviceId"

/**
 * Serves as the account's password on this device, so it is a random value that others can't read
 * or guess. It is created at the first call.
 */
export const readUniqueDeviceId = async (): Promise<string> =>
  // Two tabs that open together must not create different ids.
  inTurn(KEY, async () => {
    const known = await SecureStorage.getItem(KEY)
    if (known) return known
    const id = toHex(crypto.getRandomValues(new Uint8Array(32)))
    await SecureStorage.setItem(KEY, id)
    return id
  })

const toHex = (bytes: Uint8Array): string =>
  Array.from(bytes, (byte) => byte.toString(16).padStart(2, "0")).join("")
