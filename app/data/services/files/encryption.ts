import { report } from "@/platform/analytics"
import {
  decryptFile as decrypt,
  deriveKeyPair,
  encryptFile as encrypt,
  signFile,
  verifyFile,
} from "@/platform/crypto"
import { isMissing, makeTemporaryPath, moveFile } from "@/platform/files"
import type { Api } from "../Api"

/** The key of the signed-in account, from which those for its files are derived. */
export const keyOf = ({ databaseKey }: Api): Uint8Array => {
  if (!databaseKey) throw new Error("Api::databaseKey - there is no session")
  return databaseKey
}

/** Writes to a new file, or replaces the given one. */
export const encryptFile = async (
  path: string,
  accountKey: Uint8Array,
  { isRewrite = false }: { isRewrite?: boolean } = {},
): Promise<{ filePath: string; signature: string }> => {
  const { publicKey, privateKey } = await deriveKeyPair(accountKey)
  const encrypted = await encrypt(path, publicKey)
  const signature = await signFile(encrypted, privateKey)
  if (isRewrite) await moveFile(encrypted, path)
  return { filePath: isRewrite ? path : encrypted, signature }
}

/** Only decrypts files that the account has signed and nobody has modified since. */
export const decryptFile = async (
  path: string,
  accountKey: Uint8Array | undefined,
  { signature, isRewrite = false }: { signature?: string | null; isRewrite?: boolean },
): Promise<{ filePath: string; isVerified: boolean }> => {
  const unverified = { filePath: path, isVerified: false }
  if (!signature || !accountKey) return unverified
  const keys = await deriveKeyPair(accountKey)
  const isVerified = await verifyFile(path, signature, keys.publicKey).catch((error) => {
    // Browsers delete files when the device is full. They are downloaded again.
    if (!isMissing(error)) report(error, "verify a file")
    return false
  })
  if (!isVerified) return unverified
  const decrypted = await decrypt(path, keys.privateKey)
  // Keep the name: screens and other applications recognise the file type by it.
  const filePath = isRewrite ? path : await makeTemporaryPath(path.split("/").at(-1))
  await moveFile(decrypted, filePath)
  return { filePath, isVerified }
}
