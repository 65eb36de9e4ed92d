import { useCallback, useState } from "react"
import type { AttachmentType } from "@/foundation"
import { useLatest } from "@/ui/hooks"
import { type PickedAttachment, type PickOptions, pickAttachments } from "./pickAttachments"

/**
 * Lets the user pick photos, videos or documents with `handler`. New files replace the ones picked
 * before.
 */
export const useAttachment = (options: Omit<PickOptions, "type"> = {}) => {
  const latest = useLatest(options)
  const [attachments, setAttachments] = useState<readonly PickedAttachment[]>()
  const handler = useCallback(
    async ({ type }: { type?: AttachmentType } = {}): Promise<void> => {
      const picked = await pickAttachments({ ...latest.current, type })
      if (picked.length) setAttachments(picked)
    },
    [latest],
  )
  return { handler, attachments }
}
