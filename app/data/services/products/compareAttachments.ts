import type { ProductAttachment } from "@/data/protocol"

type AttachmentsDifference = {
  /** The stored pictures that are missing in the new list. */
  deletedAttachments: ProductAttachment[]
  /** The complete new list, because the service doesn't accept only the new pictures. */
  addedAttachments: ProductAttachment[]
}

/** If no picture of the new list is marked as the main one, the first one becomes it. */
export const compareAttachments = (
  attachments: readonly ProductAttachment[] = [],
  stored: readonly ProductAttachment[] = [],
): AttachmentsDifference => {
  const [first] = attachments
  if (first && !attachments.some(({ isMain }) => isMain)) first.isMain = true
  // The ids from the service are numbers, the stored ones are texts.
  const kept = new Set(attachments.flatMap(({ id }) => (id ? [String(id)] : [])))
  return {
    deletedAttachments: stored.filter(({ id }) => !id || !kept.has(String(id))),
    addedAttachments: [...attachments],
  }
}
