/** Encrypts and decrypts the blocks of a database. */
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

  /** Rejects when the block is damaged or was encrypted with another key. */
  decrypt({ iv, data }: EncryptedBlock): Promise<ArrayBuffer> {
    return crypto.subtle.decrypt({ name: "AES-GCM", iv }, this.key, data)
  }

  async canDecrypt(block: EncryptedBlock): Promise<boolean> {
    return this.decrypt(block).then(
      () => true,
      () => false,
    )
  }
}

export type EncryptedBlock = { iv: Uint8Array<ArrayBuffer>; data: ArrayBuffer }

/** Copies the bytes, because the types of WebCrypto don't accept memory that may be shared. */
const ownBytes = (bytes: Uint8Array) => new Uint8Array(bytes)
