import { noteOf } from "@/data/protocol"
import { convertUnicode, hashCode, safeJSONParse } from "@/foundation"
import { sha512 } from "@/platform/crypto"
import { fileExists, mediaDirectory, moveFile, readFile, writeFile } from "@/platform/files"

/** A copy of a file at the service. */
export type CachedFile = {
  path: string
  /** Absent when the copy is not encrypted. */
  signature?: string
}

type Remote = { url: string; name?: string | null }

/** Each account has files of its own. They stay when another one is signed out. */
export const folderOf = (accountId = "nobody"): string => `${mediaDirectory}/${accountId}`

export const getCacheName = ({ url, name }: Remote, accountId?: string): string => {
  const base = (name || url.split(/[/\\]/).at(-1)!).replace(/[\s/\\]/g, "_")
  return convertUnicode(`${folderOf(accountId)}/${hashCode(url)}_${base}`)
}

/** Encrypted copies alone are found again. */
export const findCopy = async (path: string, url: string): Promise<CachedFile | undefined> => {
  if (!(await fileExists(path)) || !(await fileExists(noteOf(path)))) return undefined
  const note = safeJSONParse<Note>(await (await readFile(noteOf(path))).text())
  return note?.source === digestOf(url) ? { path, signature: note.signature } : undefined
}

/** Puts an encrypted file in its place. */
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
   * Two addresses may share the name of the copy. The address itself is not written down: who has it
   * can fetch the file from the service, encrypted here or not.
   */
  source: string
  signature: string
}

const digestOf = (url: string): string => btoa(String.fromCharCode(...sha512(url)))
