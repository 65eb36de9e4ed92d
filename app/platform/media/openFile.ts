import { readFile } from "@/platform/files"
import type { FileLabels, ShownKind } from "./FileDialog"
import { openOutside } from "./handOver"

/**
 * Shows pictures, videos, sounds and plain texts until the user closes them. All other files are
 * opened in another application, because in this browser a malicious one could run scripts as part
 * of the client.
 */
export const openFile = async (path: string, name: string, labels: FileLabels): Promise<void> => {
  const kind = kindOf((await readFile(path)).type)
  if (!kind) return openOutside(path, name)
  const { showFile } = await import("./FileDialog")
  // Some browsers can't display all of these formats.
  await showFile({ path, name, kind, labels }).catch(() => openOutside(path, name))
}

export const kindOf = (type: string): ShownKind | undefined => {
  if (type === "text/plain") return "text"
  const [, kind, format] = /^(image|video|audio)\/(.+)$/.exec(type) ?? []
  // SVG files are documents, which can contain scripts.
  return format?.startsWith("svg") ? undefined : (kind as ShownKind | undefined)
}
