import { noteOf } from "@/data/protocol"
import { convertUnicode, hashCode, safeJSONParse } from "@/foundation"
import { sha512 } from "@/platform/crypto"
import { fileExists, mediaDirectory, moveFile, readFile, writeFile } from "@/platform/files"

/** A local copy of a file on the service. */
export type CachedFile = {
  path: string
  /** Absent when the copy is not encrypted. */
  signature?: string
}

type Remote = { url: string; name?: string | null }

/** Each account has its own folder, so that signing out deletes only the files of one account. */
export const folderOf = (accountId = "nobody"): string => `${mediaDirectory}/${accountId}`

export const getCacheName = ({ url, name }: Remote, accountId?: string): string => {
  const base = (name || url.split(/[/\\]/).at(-1)!).replace(/[\s/\\]/g, "_")
  return convertUnicode(`${folderOf(accountId)}/${hashCode(url)}_${base}`)
}

/** Only finds encrypted copies. */
export const findCopy = async (path: string, url: string): Promise<CachedFile | undefined> => {
  if (!(await fileExists(path)) || !(await fileExists(noteOf(path)))) return undefined
  const note = safeJSONParse<Note>(await (await readFile(noteOf(path))).text())
  return note?.source === digestOf(url) ? { path, signature: note.signature } : undefined
}

/** Moves an encrypted file to the cache. */
export const keepCopy = async (
  encrypted: string,
  path: string,
  { url, signature }: { url: string; signature: string },
): Promise<void> => {
  const note: Note = { source: digestOf(url), signature }
  await writeFile(noteOf(path), new Blob([JSON.stringify(note)]))
  await moveFile(encrypted, path)
}

type Note = {
  /**
   * A hash of the address, because two addresses may result in the same file name. The address
   * itself must not be stored: anybody who knows it can download the file.
   */
  source: string
  signature: string
}

const digestOf = (url: string): string => btoa(String.fromCharCode(...sha512(url)))
