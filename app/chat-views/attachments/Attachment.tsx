import { memo, type ReactNode, useState } from "react"
import { useFileDecrypt } from "@/data/hooks"
import { AttachmentType, isFile, isVideo } from "@/foundation"
import type { StyleOverride } from "@/ui"
import { FileAttachment } from "./FileAttachment"
import { ImageAttachment } from "./ImageAttachment"
import { VideoAttachment } from "./VideoAttachment"

/** One picture, video or file, in the room that the caller gives it. */
export const Attachment = memo(
  ({ path, signature, thumbnailUrl, loading = false, onError, ...rest }: AttachmentProps) => {
    const { uri, type } = rest
    const kind = kindOf(uri, type)
    const [missing, setMissing] = useState<string>()
    const still = thumbnailUrl && thumbnailUrl !== missing ? thumbnailUrl : undefined
    // A large video is not made readable for the sake of a still that is there already.
    const isDrawn = kind === "image" || (kind === "video" && !still)
    const decryption = useFileDecrypt(isDrawn ? path : undefined, signature)
    if (!uri) return null
    if (kind === "file") return <FileAttachment {...rest} uri={uri} />
    const View = kind === "video" ? VideoAttachment : ImageAttachment
    return (
      <View
        {...rest}
        uri={decryption.data ?? path ?? uri}
        thumbnailUrl={still}
        loading={loading || (isDrawn && Boolean(path && signature) && decryption.loading)}
        onError={still ? () => setMissing(still) : onError}
      />
    )
  },
)

export type AttachmentProps = {
  /** Where everybody finds the file. Without it nothing is drawn. */
  uri?: string | null
  /** The file on this device: an encrypted copy, or the one picked for a message being sent. */
  path?: string | null
  /** Of the encrypted copy. */
  signature?: string | null
  /** `FILES` shows even a picture as a file. */
  type?: AttachmentType | null
  name?: string | null
  /** Leave the picture out; what stands in for it stays. */
  loading?: boolean
  style?: StyleOverride
  containerStyle?: StyleOverride
  /** A still of the video. */
  thumbnailUrl?: string | null
  /** The content is locked. */
  blurred?: boolean
  /** Show a loader, and the play sign of a video. */
  showPlaceholder?: boolean
  /** Drawn over everything else, such as a progress ring. */
  progressPlaceholder?: ReactNode
  /** Stands under the name of a file. */
  size?: string
  /** A file is shown as a bare icon. */
  isPreview?: boolean
  /** How many files the icon stands for. */
  fileCount?: number
  /** It can't be drawn. */
  onError?: () => void
}

/** By the address that everybody has: a file on this device may have another name. */
const kindOf = (uri?: string | null, type?: AttachmentType | null) => {
  if (type === AttachmentType.FILES || isFile(uri)) return "file"
  return isVideo(uri) ? "video" : "image"
}
