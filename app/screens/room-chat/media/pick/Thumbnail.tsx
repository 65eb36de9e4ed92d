import { StyleSheet, View } from "react-native"
import { Attachment } from "@/chat-views"
import type { MessageAttachment } from "@/data/protocol"
import { AttachmentType, isVideo } from "@/foundation"
import { useFileAddress } from "@/platform/files"
import { VideoView } from "@/platform/media"
import { Icon, Image, type StyleBlocks, useStyles } from "@/ui"

/** A selected photo, video or file. The picture is cropped to the shape of its container. */
export const Thumbnail = ({ item, signSize }: ThumbnailProps) => {
  const [styles] = useStyles([blocks])
  const { url, name, type } = item
  const isFilm = type !== AttachmentType.FILES && isVideo(url)
  const film = useFileAddress(isFilm ? url : undefined)
  if (type === AttachmentType.FILES)
    return <Attachment isPreview uri={url} type={type} name={name} />
  if (!isFilm) {
    return <Image source={{ uri: url }} containerStyle={blocks.filling} style={styles.filling} />
  }
  return (
    <>
      {film && <VideoView paused muted resizeMode="cover" address={film} style={styles.filling} />}
      <View style={styles.sign}>
        <Icon name="videocamera-filled" size={signSize} noScale color="#fff" />
      </View>
    </>
  )
}

type ThumbnailProps = {
  item: MessageAttachment
  /** The size of the icon on a video, whatever the text size is. */
  signSize: number
}

const blocks = {
  filling: { width: "100%", height: "100%" },
  sign: { ...StyleSheet.absoluteFill, alignItems: "center", justifyContent: "center" },
} satisfies StyleBlocks
