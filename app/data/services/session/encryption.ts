import { deriveKeyPair, type KeyPair, sha512 } from "@/platform/crypto"

export type Encryption = KeyPair & {
  /** 64 bytes. */
  databaseKey: Uint8Array
}

/**
 * The salt and the keys are never stored. Somebody who has the device can therefore only read an
 * account's records while the service accepts its token. The disadvantage is that a session can't
 * start without the service.
 */
export const deriveEncryption = (salt: string): Encryption => {
  const known = derived.get(salt)
  if (known) return known
  const databaseKey = sha512(salt)
  const encryption = { ...deriveKeyPair(databaseKey), databaseKey }
  derived.set(salt, encryption)
  return encryption
}

const derived = new Map<string, Encryption>()
