import { readFile } from "@/platform/files"
import type { FileLabels, ShownKind } from "./FileDialog"
import { openOutside } from "./handOver"

/**
 * Shows pictures, videos, sounds and plain texts until the user closes them. Everything else goes to
 * another application: in a page of this browser it would run as a part of the client, whoever has
 * sent it.
 */
export const openFile = async (path: string, name: string, labels: FileLabels): Promise<void> => {
  const kind = kindOf((await readFile(path)).type)
  if (!kind) return openOutside(path, name)
  const { showFile } = await import("./FileDialog")
  // Not every browser draws every picture.
  await showFile({ path, name, kind, labels }).catch(() => openOutside(path, name))
}

export const kindOf = (type: string): ShownKind | undefined => {
  if (type === "text/plain") return "text"
  const [, kind, format] = /^(image|video|audio)\/(.+)$/.exec(type) ?? []
  // These are documents, which can hold more than a picture.
  return format?.startsWith("svg") ? undefined : (kind as ShownKind | undefined)
}
