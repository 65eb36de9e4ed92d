import { sha512 as digestOf } from "@noble/hashes/sha2.js"

/** For encrypting files and for signing them. */
export type KeyPair = { publicKey: Uint8Array; privateKey: Uint8Array }

export const sha512 = (text: string): Uint8Array => digestOf(encode(text))

/**
 * The algorithms for files. They take a phone a few tenths of a second to load and prepare, so this
 * must not happen before the first file.
 */
export const loadCurves = () => import("./curves")

/** The same digest always gives the same pair. */
export const deriveKeyPair = async (digest: Uint8Array): Promise<KeyPair> => {
  const { ed25519, x25519 } = await loadCurves()
  // Hashed again, because the digest itself may be used as another key.
  const privateKey = digestOf(new Uint8Array([...encode("file keys"), ...digest]))
  const { encryption, signing } = halvesOf(privateKey)
  const publicKey = new Uint8Array([
    ...x25519.getPublicKey(encryption),
    ...ed25519.getPublicKey(signing),
  ])
  return { publicKey, privateKey }
}

/** Each key of a pair consists of two: one for encrypting and one for signing. */
export const halvesOf = (key: Uint8Array) => ({
  encryption: key.subarray(0, 32),
  signing: key.subarray(32, 64),
})

const encode = (text: string) => new TextEncoder().encode(text)
