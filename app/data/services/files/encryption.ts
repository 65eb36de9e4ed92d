import {
  decryptFile as decrypt,
  encryptFile as encrypt,
  type KeyPair,
  signFile,
  verifyFile,
} from "@/platform/crypto"
import { makeTemporaryPath, moveFile } from "@/platform/files"
import type { Api } from "../Api"

/** The keys of the signed-in account. */
export const keysOf = ({ encryption }: Api): KeyPair => {
  if (!encryption) throw new Error("Api::encryption - there is no session")
  return encryption
}

/** Writes to a new file, or replaces the given one. */
export const encryptFile = async (
  path: string,
  { publicKey, privateKey }: KeyPair,
  { isRewrite = false }: { isRewrite?: boolean } = {},
): Promise<{ filePath: string; signature: string }> => {
  const encrypted = await encrypt(path, publicKey)
  const signature = await signFile(encrypted, privateKey)
  if (isRewrite) await moveFile(encrypted, path)
  return { filePath: isRewrite ? path : encrypted, signature }
}

/** Only decrypts files that the account has signed and nobody has modified since. */
export const decryptFile = async (
  path: string,
  keys: KeyPair | undefined,
  { signature, isRewrite = false }: { signature?: string | null; isRewrite?: boolean },
): Promise<{ filePath: string; isVerified: boolean }> => {
  const unverified = { filePath: path, isVerified: false }
  if (!signature || !keys) return unverified
  const isVerified = await verifyFile(path, signature, keys.publicKey).catch(() => false)
  if (!isVerified) return unverified
  const decrypted = await decrypt(path, keys.privateKey)
  // Keep the name: screens and other applications recognise the file type by it.
  const filePath = isRewrite ? path : await makeTemporaryPath(path.split("/").at(-1))
  await moveFile(decrypted, filePath)
  return { filePath, isVerified }
}
