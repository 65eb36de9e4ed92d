import { View } from "react-native"
import { useGetAttachment } from "@/data/hooks"
import type { MessageAttachment } from "@/data/protocol"
import { withCopy } from "@/data/services"
import { type AttachmentType, isFile, SCALE } from "@/foundation"
import { type StyleBlocks, useStyles } from "@/ui"
import { Attachment } from "../attachments"

/** A thumbnail of the first attachment. */
export const AttachmentPreview = ({
  attachments,
  isBlurred = false,
  showPlaceholder,
}: AttachmentPreviewProps) => {
  const [styles] = useStyles([blocks])
  const first = attachments[0]
  const { data: copy } = useGetAttachment({ url: first?.url })
  const { url, path, signature, type, name, thumbnailUrl } = withCopy(first ?? {}, copy)
  if (!url) return null
  return (
    <View style={styles.preview}>
      <View style={[styles.picture, isBlurred && !isFile(url) && styles.blurred]}>
        <Attachment
          isPreview
          showPlaceholder={showPlaceholder}
          uri={url}
          fileCount={attachments.length}
          signature={signature}
          type={type as AttachmentType}
          path={path}
          name={name}
          thumbnailUrl={thumbnailUrl}
        />
      </View>
    </View>
  )
}

/** An attachment of a message or a product. */
export type PreviewedAttachment = Pick<
  MessageAttachment,
  "url" | "path" | "name" | "thumbnailUrl"
> & { type?: string }

type AttachmentPreviewProps = {
  attachments: readonly PreviewedAttachment[]
  /** Blurs pictures and videos. Files only show an icon, which stays sharp. */
  isBlurred?: boolean
  /** Shows a loader, and the play icon of a video. */
  showPlaceholder?: boolean
}

const blocks = {
  preview: { width: 38 * SCALE, height: 38 * SCALE, borderRadius: 4, overflow: "hidden" },
  picture: { width: "100%", height: "100%" },
  blurred: { filter: "blur(3px)" },
} satisfies StyleBlocks
