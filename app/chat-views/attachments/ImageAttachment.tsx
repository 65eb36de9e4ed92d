import { memo } from "react"
import { View } from "react-native"
import { isTransparencyReduced } from "@/platform/drawing"
import { Image, type StyleBlocks, useStyles } from "@/ui"
import type { AttachmentProps } from "./Attachment"

/** The whole picture, over a blurred one that fills the room beside it. */
export const ImageAttachment = memo(
  ({
    uri,
    loading,
    blurred = false,
    showPlaceholder,
    progressPlaceholder,
    onError,
    style,
    containerStyle,
  }: ImageAttachmentProps) => {
    const [styles] = useStyles([blocks, { style, containerStyle }])
    const picture = { source: { uri }, loading }
    return (
      <View style={[styles.box, styles.containerStyle]}>
        {!isTransparencyReduced && (
          <Image
            {...picture}
            showPlaceholder={showPlaceholder}
            loaderProps={WHITE}
            resizeMode="cover"
            blurRadius={10}
            containerStyle={blocks.cover}
            style={[styles.backdrop, styles.style]}
          />
        )}
        {!blurred && <View style={[styles.cover, styles.veil]} />}
        <Image
          {...picture}
          showPlaceholder={false}
          resizeMode="contain"
          blurRadius={blurred ? 2 : undefined}
          onError={onError}
          containerStyle={blocks.cover}
          style={[styles.picture, styles.style]}
        />
        {blurred && <View style={[styles.cover, styles.veil]} />}
        {progressPlaceholder && <View style={styles.cover}>{progressPlaceholder}</View>}
      </View>
    )
  },
)

export type ImageAttachmentProps = Pick<
  AttachmentProps,
  | "uri"
  | "thumbnailUrl"
  | "loading"
  | "blurred"
  | "showPlaceholder"
  | "progressPlaceholder"
  | "onError"
  | "style"
  | "containerStyle"
>

const WHITE = { color: "#fff" }

const blocks = {
  box: { width: "100%", height: "100%", overflow: "hidden" },
  cover: {
    position: "absolute",
    top: 0,
    right: 0,
    bottom: 0,
    left: 0,
    alignItems: "center",
    justifyContent: "center",
  },
  picture: { width: "100%", height: "100%" },
  // Larger than its frame, which cuts off the soft edges of the blur.
  backdrop: { width: "100%", height: "100%", transform: [{ scale: 1.15 }] },
  veil: { backgroundColor: "rgba(255, 255, 255, 0.4)" },
} satisfies StyleBlocks
