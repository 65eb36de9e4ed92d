import { openDatabase } from "./openDatabase"
import { text } from "./properties"
import { recordClass } from "./recordClass"
import type { DatabaseOptions } from "./types"

/** The record of the storage tests. To simulate another page, they load this file in a frame. */
export class Note extends recordClass("Note", "id", {
  id: text(),
  body: text({ optional: true }),
}) {}

export const openNotes = (name: string, options: Partial<DatabaseOptions> = {}) =>
  openDatabase({ name, key: new Uint8Array(64).fill(1), classes: [Note], version: 1, ...options })

const page = { Note, openNotes }
Object.assign(window, page)

export const openOtherPage = async () => {
  const frame = document.createElement("iframe")
  frame.srcdoc = `<script type="module" src="${import.meta.url}"></script>`
  document.body.append(frame)
  while (!("openNotes" in frame.contentWindow!)) await wait(5)
  const { Note, openNotes } = frame.contentWindow as unknown as typeof page
  /** Ends the page like a crash: none of its code runs any more. */
  const kill = () => frame.remove()
  return { Note, openNotes, kill }
}

export const wait = (time: number) => new Promise((resolve) => setTimeout(resolve, time))
