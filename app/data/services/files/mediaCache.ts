import { convertUnicode, hashCode, safeJSONParse } from "@/foundation"
import {
  deleteFile,
  fileExists,
  mediaDirectory,
  moveFile,
  readFile,
  writeFile,
} from "@/platform/files"

/** A copy of a file at the service. */
export type CachedFile = {
  path: string
  /** Absent when the copy is not encrypted. */
  signature?: string
}

type Remote = { url: string; name?: string | null }

/** Each account has copies of its own, since only its own keys open them. */
export const getCacheName = ({ url, name }: Remote, accountId = "nobody"): string => {
  const base = (name || url.split(/[/\\]/).at(-1)!).replace(/[\s/\\]/g, "_")
  return convertUnicode(`${mediaDirectory}/${accountId}/${hashCode(url)}_${base}`)
}

/** Encrypted copies alone are found again. */
export const findCopy = async (path: string, url: string): Promise<CachedFile | undefined> => {
  if (!(await fileExists(path)) || !(await fileExists(noteOf(path)))) return undefined
  const note = safeJSONParse<Note>(await (await readFile(noteOf(path))).text())
  return note?.url === url ? { path, signature: note.signature } : undefined
}

/** Puts an encrypted file in its place. */
export const keepCopy = async (encrypted: string, path: string, note: Note): Promise<void> => {
  await writeFile(noteOf(path), new Blob([JSON.stringify(note)]))
  await moveFile(encrypted, path)
}

export const deleteCopy = async (path: string): Promise<void> => {
  await deleteFile(noteOf(path))
  await deleteFile(path)
}

/** Lies beside the copy. */
type Note = {
  /** Two addresses may share the name of the copy. */
  url: string
  signature: string
}

const noteOf = (path: string) => `${path}.note`
