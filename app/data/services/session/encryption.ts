import { deriveKeyPair, type KeyPair, sha512 } from "@/platform/crypto"

export type Encryption = KeyPair & {
  /** 64 bytes. */
  databaseKey: Uint8Array
}

/** Nothing of this may be stored: the keys exist only while the client runs. */
export const deriveEncryption = (salt: string): Encryption => {
  const known = derived.get(salt)
  if (known) return known
  const databaseKey = sha512(salt)
  const encryption = { ...deriveKeyPair(databaseKey), databaseKey }
  derived.set(salt, encryption)
  return encryption
}

const derived = new Map<string, Encryption>()
