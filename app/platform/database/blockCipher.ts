/** Encrypts what is written to the disk, and knows what was encrypted with the same key. */
export class BlockCipher {
  private constructor(readonly key: CryptoKey) {}

  static async create(secret: Uint8Array): Promise<BlockCipher> {
    const material = await crypto.subtle.importKey("raw", ownBytes(secret), "HKDF", false, [
      "deriveKey",
    ])
    const derivation = {
      name: "HKDF",
      hash: "SHA-256",
      salt: new Uint8Array(),
      info: new TextEncoder().encode("database blocks"),
    }
    const algorithm = { name: "AES-GCM", length: 256 }
    const uses = ["encrypt", "decrypt"] as const
    return new BlockCipher(
      await crypto.subtle.deriveKey(derivation, material, algorithm, false, uses),
    )
  }

  async encrypt(bytes: Uint8Array<ArrayBuffer>): Promise<EncryptedBlock> {
    const iv = crypto.getRandomValues(new Uint8Array(12))
    return { iv, data: await crypto.subtle.encrypt({ name: "AES-GCM", iv }, this.key, bytes) }
  }

  /** Raises when the block is damaged or came from another key. */
  decrypt({ iv, data }: EncryptedBlock): Promise<ArrayBuffer> {
    return crypto.subtle.decrypt({ name: "AES-GCM", iv }, this.key, data)
  }

  async knows(block: EncryptedBlock): Promise<boolean> {
    return this.decrypt(block).then(
      () => true,
      () => false,
    )
  }
}

export type EncryptedBlock = { iv: Uint8Array<ArrayBuffer>; data: ArrayBuffer }

/** The types of WebCrypto refuse memory that workers might share. */
const ownBytes = (bytes: Uint8Array) => new Uint8Array(bytes)
