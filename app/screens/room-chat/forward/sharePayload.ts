import type { MessageAttachment } from "@/data/protocol"
import { AttachmentState, AttachmentType, isVideo, MessageType, safeJSONParse } from "@/foundation"
import { findSharedFile } from "@/platform/sharedFiles"
import type { Forwarded } from "./deliver"

/** What another application has shared. */
export type SharedItem = {
  /** "media", or begins with "text". */
  type: string
  /** The text, or the key of the file. */
  value: string
}

/** Empty where the link holds something else. */
export const readSharePayload = (data = ""): SharedItem[] => {
  try {
    const items = safeJSONParse<SharedItem[]>(unescapeText(atob(decodeURIComponent(data))))
    return Array.isArray(items) ? items.filter((item) => typeof item?.value === "string") : []
  } catch {
    return []
  }
}

/** Files that nobody has handed over are left out. Nothing where there is nothing else. */
export const describeShared = async (
  items: readonly SharedItem[],
): Promise<Forwarded | undefined> => {
  if (items[0]?.type !== "media") {
    const texts = items.filter(({ type }) => type !== "media").map(({ value }) => value)
    const message = [...new Set(texts)].join(", ")
    return message ? { type: MessageType.TEXT, content: { message } } : undefined
  }
  const attachments = (await Promise.all(items.map(describeFile))).flat()
  return attachments.length ? { type: MessageType.ATTACHMENT, content: { attachments } } : undefined
}

const describeFile = async ({ value }: SharedItem): Promise<MessageAttachment[]> => {
  const file = await findSharedFile(value)
  if (!file) return []
  const { path, name, size } = file
  const mime = isVideo(path) ? "video" : "image"
  const { MEDIA: type } = AttachmentType
  return [{ url: path, path, name, size, mime, type, state: AttachmentState.DRAFT }]
}

/** "%u00E9" and "%E9" stand for "é". */
const unescapeText = (text: string) =>
  text.replace(/%u([\da-f]{4})|%([\da-f]{2})/gi, (_, long, short) =>
    String.fromCharCode(Number.parseInt(long ?? short, 16)),
  )
