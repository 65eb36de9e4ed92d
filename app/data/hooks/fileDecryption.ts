import { useEffect, useMemo, useReducer } from "react"
import { borrowCopy, type EncryptedFile, findCopy } from "./decryptedCopies"
import { useApi } from "./useApi"

type Decryption = {
  loading: boolean
  /** The path of the decrypted copy. Absent if the signature doesn't match. */
  data?: string
}

/**
 * Decrypts a cached file. The copy is deleted when no component shows the file any more. Until then,
 * further components get it at once.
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
  const [, update] = useReducer((count: number) => count + 1, 0)

  const decryptions = files.map((file) => {
    const copy = findCopy(file)
    return { file, loading: !copy, data: copy?.path }
  })
  const isComplete = decryptions.every(({ loading }) => !loading)

  // biome-ignore lint/correctness/useExhaustiveDependencies: the files are compared by their values
  useEffect(() => {
    let isShown = true
    const isReady = isComplete && files.every(findCopy)
    const loans = files.map((file) => borrowCopy(file, { decryptFile, deleteFile }))
    // Otherwise each tile of a plain picture would render twice.
    if (!isReady) for (const { path } of loans) path.then(() => isShown && update())
    return () => {
      isShown = false
      for (const { giveBack } of loans) giveBack()
    }
  }, [filesKey])

  return decryptions
}
