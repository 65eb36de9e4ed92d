import { useEffect, useMemo, useState } from "react"
import { useApi } from "./useApi"

type EncryptedFile = { path?: string | null; signature?: string | null }

type Decryption = {
  loading: boolean
  /** The path of the readable copy, if the signature is right. */
  data?: string
}

/** A readable copy of a cached file. It lives as long as the component shows that file. */
export const useFileDecrypt = (path?: string | null, signature?: string | null): Decryption => {
  const [decryption] = useFilesDecrypt([{ path, signature }])
  const { loading, data } = decryption!
  return useMemo(() => ({ loading, data }), [loading, data])
}

/** The same for several files, in their order. */
export const useFilesDecrypt = <File extends EncryptedFile>(
  files: readonly File[],
): (Decryption & { file: File })[] => {
  const decryptFile = useApi("decryptFile")
  const deleteFile = useApi("deleteFile")
  const said = JSON.stringify(files.map(({ path, signature }) => [path, signature]))
  const [done, setDone] = useState<Done>({ said, copies: new Map() })

  // biome-ignore lint/correctness/useExhaustiveDependencies: the files count by what they say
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
      setDone({ said, copies: new Map(copies) })
    })
    return () => {
      isShown = false
      for (const copy of copies.values()) deleteFile(copy)
    }
  }, [said])

  // biome-ignore lint/correctness/useExhaustiveDependencies: the files count by what they say
  return useMemo(() => {
    const copies = done.said === said ? done.copies : new Map<number, string>()
    return files.map((file, index) => ({
      file,
      loading: !copies.has(index),
      data: copies.get(index),
    }))
  }, [done, said])
}

type Done = {
  /** What the files said whose copies these are. */
  said: string
  copies: ReadonlyMap<number, string | undefined>
}
