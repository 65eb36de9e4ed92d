import { useEffect, useMemo, useState } from "react"
import { useApi } from "./useApi"

type EncryptedFile = { path?: string | null; signature?: string | null }

type Decryption = {
  loading: boolean
  /** The path of the decrypted copy. Absent if the signature doesn't match. */
  data?: string
}

/**
 * Decrypts a cached file. The copy is deleted when the component is unmounted or shows another
 * file.
 */
export const useFileDecrypt = (path?: string | null, signature?: string | null): Decryption => {
  const [decryption] = useFilesDecrypt([{ path, signature }])
  const { loading, data } = decryption!
  return useMemo(() => ({ loading, data }), [loading, data])
}

/** Like `useFileDecrypt`, for several files. The results are in the same order. */
export const useFilesDecrypt = <File extends EncryptedFile>(
  files: readonly File[],
): (Decryption & { file: File })[] => {
  const decryptFile = useApi("decryptFile")
  const deleteFile = useApi("deleteFile")
  const filesKey = JSON.stringify(files.map(({ path, signature }) => [path, signature]))
  const [done, setDone] = useState<Done>({ filesKey, copies: new Map() })

  // biome-ignore lint/correctness/useExhaustiveDependencies: the files are compared by their values
  useEffect(() => {
    let isShown = true
    const copies = new Map<number, string | undefined>()
    const decrypt = async ({ path, signature }: EncryptedFile): Promise<string | undefined> => {
      if (!path || !signature) return undefined
      const { filePath, isVerified } = await decryptFile(path, { signature })
      return isVerified ? filePath : undefined
    }
    files.forEach(async (file, index) => {
      const copy = await decrypt(file).catch(() => undefined)
      if (!isShown) return deleteFile(copy)
      copies.set(index, copy)
      setDone({ filesKey, copies: new Map(copies) })
    })
    return () => {
      isShown = false
      for (const copy of copies.values()) deleteFile(copy)
    }
  }, [filesKey])

  // biome-ignore lint/correctness/useExhaustiveDependencies: the files are compared by their values
  return useMemo(() => {
    const copies = done.filesKey === filesKey ? done.copies : new Map<number, string>()
    return files.map((file, index) => ({
      file,
      loading: !copies.has(index),
      data: copies.get(index),
    }))
  }, [done, filesKey])
}

type Done = {
  /** Identifies the files that were decrypted, to notice when the component shows others. */
  filesKey: string
  copies: ReadonlyMap<number, string | undefined>
}
