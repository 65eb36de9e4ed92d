import type { StyleProp, ViewProps, ViewStyle } from "react-native"
import { unstable_createElement } from "react-native-web"

export type PictureProps = Omit<ViewProps, "children" | "style"> & {
  /** An address that the browser can draw. */
  address: string
  resizeMode?: "cover" | "contain" | "stretch" | "center"
  blurRadius?: number
  /**
   * Decodes the picture before the render is shown, so that it doesn't flicker when it replaces
   * another.
   */
  isAwaited?: boolean
  /** Called when the picture can be drawn at once. */
  onLoad?: (size: { width: number; height: number }) => void
  onError?: () => void
  style?: StyleProp<ViewStyle>
}

/** A picture. By default it is decoded asynchronously, so that it doesn't block the page. */
export const Picture = ({
  address,
  resizeMode = "cover",
  blurRadius,
  isAwaited = false,
  onLoad,
  style,
  accessibilityLabel,
  ...props
}: PictureProps) =>
  unstable_createElement("img", {
    ...props,
    src: address,
    alt: accessibilityLabel ?? "",
    decoding: isAwaited ? "sync" : "async",
    draggable: false,
    onLoad: async ({ currentTarget }: { currentTarget: HTMLImageElement }) => {
      // Otherwise, the picture would appear some frames after this event. Decoding is refused if the
      // picture is replaced meanwhile.
      await currentTarget.decode().catch(() => {})
      onLoad?.({ width: currentTarget.naturalWidth, height: currentTarget.naturalHeight })
    },
    style: [FITS[resizeMode], style, blurRadius ? { filter: `blur(${blurRadius}px)` } : null],
  })

const FITS = {
  cover: { display: "block", objectFit: "cover" },
  contain: { display: "block", objectFit: "contain" },
  stretch: { display: "block", objectFit: "fill" },
  center: { display: "block", objectFit: "scale-down" },
}
