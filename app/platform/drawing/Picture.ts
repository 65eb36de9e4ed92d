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
    onLoad: ({ currentTarget }: { currentTarget: HTMLImageElement }) =>
      onLoad?.({ width: currentTarget.naturalWidth, height: currentTarget.naturalHeight }),
    style: [FITS[resizeMode], style, blurRadius ? { filter: `blur(${blurRadius}px)` } : null],
  })

const FITS = {
  cover: { display: "block", objectFit: "cover" },
  contain: { display: "block", objectFit: "contain" },
  stretch: { display: "block", objectFit: "fill" },
  center: { display: "block", objectFit: "scale-down" },
}
