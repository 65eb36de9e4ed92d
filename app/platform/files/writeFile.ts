/*
 * Writes a blob to a file piece by piece, so that a large one isn't read into memory at once, and
 * copies files the same way.
 */
import { createFile } from "./FileWriter"
import { readFile } from "./readFile"

/** Larger pieces are somewhat faster, but block the page for longer. */
const PIECE = 1024 * 1024

export const writeFile = async (path: string, content: Blob): Promise<void> => {
  const file = await createFile(path)
  try {
    // 2.5 MiB make three pieces; an empty blob makes none.
    for (let start = 0; start < content.size; start += PIECE) {
      await file.write(new Uint8Array(await content.slice(start, start + PIECE).arrayBuffer()))
    }
  } catch (error) {
    await file.discard()
    throw error
  }
  await file.finish()
}

export const copyFile = async (from: string, to: string): Promise<void> =>
  writeFile(to, await readFile(from))
