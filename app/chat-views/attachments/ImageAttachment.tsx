/*
 * Shows one picture in two layers, a blurred backdrop that covers the frame and a sharp copy that
 * fits inside it. The component remembers the address that was drawn last and, while another one
 * loads, mounts both, the new one at zero opacity. Once the new sharp copy reports its load, the
 * old layers are dropped.
 */
import { memo, useState } from "react"
import { StyleSheet, View } from "react-native"
import { isTransparencyReduced } from "@/platform/drawing"
import { Image, type StyleBlocks, useStyles } from "@/ui"
import type { AttachmentProps } from "./Attachment"

/**
 * The whole picture, over a blurred copy that fills the remaining space. When the address changes,
 * as after an upload, the previous picture stays visible until the new one has loaded.
 */
export const ImageAttachment = memo(
  ({
    uri,
    loading,
    blurred = false,
    showPlaceholder,
    progressPlaceholder,
    onLoad,
    onError,
    style,
    containerStyle,
  }: ImageAttachmentProps) => {
    const [styles] = useStyles([blocks, { containerStyle }])
    // Undefined until the first load, so a first picture isn't hidden while it loads.
    const [drawn, setDrawn] = useState<typeof uri>()
    // With `a` drawn and `b` requested, the list is [a, b] and `b` is transparent. After `b`
    // loads, the list is [b], and its key keeps the same view mounted. If `b` fails, `drawn`
    // doesn't change and `a` stays visible.
    const isReplacing = Boolean(drawn) && drawn !== uri
    return (
      <View style={[styles.box, styles.containerStyle]}>
        {(isReplacing ? [drawn, uri] : [uri]).map((address) => (
          <View
            key={address}
            style={[styles.cover, address === uri && isReplacing && styles.waiting]}
          >
            <Layers
              uri={address}
              loading={address === uri && loading}
              isReplacing={isReplacing}
              onLoad={() => {
                setDrawn(address)
                onLoad?.()
              }}
              onError={address === uri ? onError : undefined}
              blurred={blurred}
              showPlaceholder={showPlaceholder}
              style={style}
            />
          </View>
        ))}
        {progressPlaceholder && <View style={styles.cover}>{progressPlaceholder}</View>}
      </View>
    )
  },
)

/**
 * VideoAttachment takes the same props. Of the two, only that one reads `thumbnailUrl`.
 */
export type ImageAttachmentProps = Pick<
  AttachmentProps,
  | "uri"
  | "thumbnailUrl"
  | "loading"
  | "blurred"
  | "showPlaceholder"
  | "progressPlaceholder"
  | "onLoad"
  | "onError"
  | "style"
  | "containerStyle"
>

const Layers = ({
  uri,
  loading,
  blurred,
  showPlaceholder,
  isReplacing,
  onLoad,
  onError,
  style,
}: ImageAttachmentProps & { isReplacing: boolean; onLoad: () => void }) => {
  const [styles] = useStyles([blocks, { style }])
  // The previous picture is removed when this one has loaded, so this one must appear without a
  // delay.
  const [isAwaited] = useState(isReplacing)
  // `isAwaited` keeps its value from mounting, even when `isReplacing` turns false after the load.
  const picture = { source: { uri }, loading, isAwaited, containerStyle: blocks.cover }
  // Placed under the sharp picture, it whitens just the backdrop. With `blurred` it comes last and
  // covers both.
  const veil = <View style={[styles.cover, styles.veil]} />
  return (
    <>
      {!isTransparencyReduced && (
        <Image
          {...picture}
          showPlaceholder={showPlaceholder}
          loaderProps={WHITE}
          resizeMode="cover"
          blurRadius={10}
          style={[styles.backdrop, styles.style]}
        />
      )}
      {!blurred && veil}
      <Image
        {...picture}
        showPlaceholder={false}
        resizeMode="contain"
        blurRadius={blurred ? 2 : undefined}
        onLoad={onLoad}
        onError={onError}
        style={[styles.picture, styles.style]}
      />
      {blurred && veil}
    </>
  )
}

/**
 * Defined once, so the prop is the same object in each render.
 */
const WHITE = { color: "#fff" }

const blocks = {
  box: { width: "100%", height: "100%", overflow: "hidden" },
  cover: { ...StyleSheet.absoluteFill, alignItems: "center", justifyContent: "center" },
  waiting: { opacity: 0 },
  picture: { width: "100%", height: "100%" },
  // Scaled up, so that the frame cuts off the soft edges of the blur.
  backdrop: { width: "100%", height: "100%", transform: [{ scale: 1.15 }] },
  veil: { backgroundColor: "rgba(255, 255, 255, 0.4)" },
} satisfies StyleBlocks
