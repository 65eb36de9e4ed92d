import { useGetAttachments } from "@/data/hooks"
import { withCopy } from "@/data/services"
import type { TileAttachment } from "./VerticalListItemAttachment"

/** Adds the copies on this device. While their message is being sent, they are still incomplete. */
export const useCopies = <File extends TileAttachment>(
  files: readonly File[],
  isSending = false,
) => {
  const urls = isSending ? undefined : files.flatMap(({ url }) => url ?? [])
  const { data: copies } = useGetAttachments({ urls })
  return files.map((file) => {
    const copy = copies?.find(({ url }) => url === file.url)
    return withCopy(file, copy)
  })
}
