import { reporting } from "@/platform/analytics"
import type { Operation } from "./useApi"

export type EncryptedFile = { path?: string | null; signature?: string | null }

/** A decrypted copy, shared by everything that shows the file. */
type Copy = {
  users: number
  /** The path of the copy, or undefined if the file can't be decrypted. */
  path: Promise<string | undefined>
  /** Set once `path` is resolved. */
  known?: { path: string | undefined }
}

type Operations = { decryptFile: Operation<"decryptFile">; deleteFile: Operation<"deleteFile"> }

/**
 * Decrypts a file, unless it is decrypted already. `giveBack` deletes the copy if no other component
 * shows the file.
 */
export const borrowCopy = (file: EncryptedFile, { decryptFile, deleteFile }: Operations) => {
  const key = keyOf(file)
  const copy = copies.get(key) ?? makeCopy(file, decryptFile)
  copies.set(key, copy)
  copy.users += 1
  return {
    path: copy.path,
    giveBack: async () => {
      copy.users -= 1
      const path = await copy.path
      // While `path` was awaited, another component may have borrowed the copy or made a new one.
      if (copy.users || copies.get(key) !== copy) return
      copies.delete(key)
      await deleteFile(path)
    },
  }
}

/** Returns the copy at once if the file is being shown already. */
export const findCopy = (file: EncryptedFile): Copy["known"] =>
  isEncrypted(file) ? copies.get(keyOf(file))?.known : { path: undefined }

const copies = new Map<string, Copy>()

const keyOf = ({ path, signature }: EncryptedFile) => JSON.stringify([path, signature])

const isEncrypted = ({ path, signature }: EncryptedFile) => Boolean(path && signature)

const makeCopy = (file: EncryptedFile, decryptFile: Operations["decryptFile"]): Copy => {
  const decrypt = async () => {
    if (!isEncrypted(file)) return undefined
    const { filePath, isVerified } = await decryptFile(file.path!, { signature: file.signature })
    return isVerified ? filePath : undefined
  }
  const copy: Copy = { users: 0, path: decrypt().catch(reporting("decrypt a file")) }
  copy.path.then((path) => {
    copy.known = { path }
  })
  return copy
}
