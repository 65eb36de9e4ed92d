/** For encrypting files and for signing them. */
export type KeyPair = { publicKey: Uint8Array; privateKey: Uint8Array }

export declare function sha512(text: string): Uint8Array
/** The same digest always gives the same pair. */
export declare function deriveKeyPair(digest: Uint8Array): KeyPair

/** Into a new temporary file whose path is given; the same goes for `decryptFile`. */
export declare function encryptFile(path: string, publicKey: Uint8Array): Promise<string>
/** Fails, leaving no file, when a single byte was changed, added or cut off. */
export declare function decryptFile(path: string, privateKey: Uint8Array): Promise<string>
/** In Base64. */
export declare function signFile(path: string, privateKey: Uint8Array): Promise<string>
export declare function verifyFile(
  path: string,
  signature: string,
  publicKey: Uint8Array,
): Promise<boolean>
