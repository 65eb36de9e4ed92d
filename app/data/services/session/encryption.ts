import { sha512 } from "@/platform/crypto"

/**
 * Returns 64 bytes. The salt and the keys are never stored. A thief of the device can therefore
 * only read an account's records while the service accepts its token. The disadvantage is that a
 * session can't start without the service.
 */
export const deriveDatabaseKey = (salt: string): Uint8Array => sha512(salt)
