import type { ProductAttachment } from "@/data/protocol"

type AttachmentsDifference = {
  /** The stored pictures that the new list lacks. */
  deletedAttachments: ProductAttachment[]
  /** The whole new list, for the service takes no less. */
  addedAttachments: ProductAttachment[]
}

/** One picture is always the main one: the first of the new list, if none is marked there. */
export const compareAttachments = (
  attachments: readonly ProductAttachment[] = [],
  stored: readonly ProductAttachment[] = [],
): AttachmentsDifference => {
  const [first] = attachments
  if (first && !attachments.some(({ isMain }) => isMain)) first.isMain = true
  // The service counts in numbers, the client in texts.
  const kept = new Set(attachments.flatMap(({ id }) => (id ? [String(id)] : [])))
  return {
    deletedAttachments: stored.filter(({ id }) => !id || !kept.has(String(id))),
    addedAttachments: [...attachments],
  }
}
