import { memo, type ReactNode, useState } from "react"
import { useFileDecrypt } from "@/data/hooks"
import type { AttachmentType } from "@/foundation"
import { useRetry } from "@/platform/network"
import type { StyleOverride } from "@/ui"
import { FileAttachment } from "./FileAttachment"
import { ImageAttachment } from "./ImageAttachment"
import { kindOf } from "./tileState"
import { VideoAttachment } from "./VideoAttachment"

/** A picture, video or file. The size depends on the parent. */
export const Attachment = memo(
  ({ path, signature, thumbnailUrl, loading = false, onError, ...rest }: AttachmentProps) => {
    const { uri, type } = rest
    const kind = kindOf({ url: uri, type })
    const [missing, setMissing] = useState<string>()
    useRetry(missing !== undefined, () => setMissing(undefined))
    const still = thumbnailUrl && thumbnailUrl !== missing ? thumbnailUrl : undefined
    // Don't decrypt a large video if there is a thumbnail to show.
    const isDrawn = kind === "picture" || (kind === "video" && !still)
    const decryption = useFileDecrypt(isDrawn ? path : undefined, signature)
    if (!uri) return null
    if (kind === "file") return <FileAttachment {...rest} uri={uri} />
    const View = VIEWS[kind]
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

const VIEWS = { picture: ImageAttachment, video: VideoAttachment }

export type AttachmentProps = {
  /** The address on the server. Without it, nothing is shown. */
  uri?: string | null
  /** The local file: an encrypted copy, or the file that the user picked for a new message. */
  path?: string | null
  /** The signature of the encrypted copy. */
  signature?: string | null
  /** With `FILES`, even a picture is shown as a file. */
  type?: AttachmentType | null
  name?: string | null
  /** Shows the placeholder instead of the picture. */
  loading?: boolean
  style?: StyleOverride
  containerStyle?: StyleOverride
  /** A still image of the video. */
  thumbnailUrl?: string | null
  /** Blurs the picture, because the content is locked. */
  blurred?: boolean
  /** Shows a loader, and the play icon of a video. */
  showPlaceholder?: boolean
  /** Shown above everything else, such as a progress ring. */
  progressPlaceholder?: ReactNode
  /** Shown below the name of a file. */
  size?: string
  /** Shows a file as an icon only. */
  isPreview?: boolean
  /** The number of files that the icon represents. */
  fileCount?: number
  /** Called when a picture is completely visible. */
  onLoad?: () => void
  /** Called when the file can't be displayed. */
  onError?: () => void
}
