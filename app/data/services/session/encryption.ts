import { deriveKeyPair, type KeyPair, sha512 } from "@/platform/crypto"

export type Encryption = KeyPair & {
  /** 64 bytes. */
  databaseKey: Uint8Array
}

/**
 * Neither the salt nor the keys are ever stored: whoever holds the device reads an account's records
 * only as long as the service accepts its token. The price is that a start needs the service.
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
