import { connectionTo, resultOf } from "./connectionTo"

/**
 * For the PIN code and sign-in tokens. Encrypted with a key that the browser keeps and that no
 * script can read.
 */
export const SecureStorage = {
  async getItem(key: string): Promise<string | undefined> {
    const sealed = await inStorage("readonly", ({ items }) =>
      resultOf<SealedItem | undefined>(items.get(key)),
    )
    if (!sealed) return undefined
    const secret = await encryptionKey()
    try {
      const bytes = await crypto.subtle.decrypt(cipher(key, sealed.nonce), secret, sealed.bytes)
      return new TextDecoder().decode(bytes)
    } catch {
      // A browser restored from a backup has lost its keys. The old values can't be decrypted any
      // more, but must not prevent storing new ones.
      return undefined
    }
  },

  async setItem(key: string, text: string): Promise<void> {
    const nonce = crypto.getRandomValues(new Uint8Array(12))
    const bytes = await crypto.subtle.encrypt(
      cipher(key, nonce),
      await encryptionKey(),
      new TextEncoder().encode(text),
    )
    await inStorage("readwrite", ({ items }) => items.put({ nonce, bytes }, key))
  },

  async removeItem(key: string): Promise<void> {
    await inStorage("readwrite", ({ items }) => items.delete(key))
  },
}

type SealedItem = { nonce: Uint8Array<ArrayBuffer>; bytes: ArrayBuffer }

const inStorage = connectionTo("secure-storage", ["items", "keys"])

/** The item's name is authenticated as well, so that a value can't be moved to another name. */
const cipher = (key: string, nonce: Uint8Array<ArrayBuffer>): AesGcmParams => ({
  name: "AES-GCM",
  iv: nonce,
  additionalData: new TextEncoder().encode(key),
})

const encryptionKey = async (): Promise<CryptoKey> => {
  const find = (keys: IDBObjectStore) => resultOf<CryptoKey | undefined>(keys.get("items"))
  const known = await inStorage("readonly", ({ keys }) => find(keys))
  if (known) return known
  const newKey = await crypto.subtle.generateKey({ name: "AES-GCM", length: 256 }, false, [
    "encrypt",
    "decrypt",
  ])
  return inStorage("readwrite", async ({ keys }) => {
    // Another tab may have created a key in the meantime. All use the one that was stored first.
    const first = await find(keys)
    if (!first) keys.put(newKey, "items")
    return first ?? newKey
  })
}
