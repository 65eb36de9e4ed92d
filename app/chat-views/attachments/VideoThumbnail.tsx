import { memo } from "react"
import type { StyleProp, ViewStyle } from "react-native"
import { isVideo } from "@/foundation"
import { Picture } from "@/platform/drawing"
import { useFileAddress } from "@/platform/files"
import { VideoView } from "@/platform/media"

/** The thumbnail of a video, or its first frame if there is no thumbnail. */
export const VideoThumbnail = memo(
  ({ uri, thumbnailUrl, blurred, onLoadEnd, onError, style }: VideoThumbnailProps) => {
    const still = thumbnailUrl && !isVideo(thumbnailUrl) ? thumbnailUrl : undefined
    const address = useFileAddress(still ?? uri)
    if (!address) return null
    const shared = { address, blurRadius: blurred ? 10 : undefined, onError, style }
    return still ? (
      <Picture {...shared} onLoad={onLoadEnd} />
    ) : (
      <VideoView {...shared} paused muted resizeMode="cover" onReadyForDisplay={onLoadEnd} />
    )
  },
)

export type VideoThumbnailProps = {
  uri?: string | null
  thumbnailUrl?: string | null
  /** For locked content and for blurred backgrounds. */
  blurred?: boolean
  onLoadEnd?: () => void
  onError?: () => void
  style?: StyleProp<ViewStyle>
}
