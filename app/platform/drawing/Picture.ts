import type { StyleProp, ViewProps, ViewStyle } from "react-native"
import { unstable_createElement } from "react-native-web"

export type PictureProps = Omit<ViewProps, "children" | "style"> & {
  /** An address that the browser can draw. */
  address: string
  /** How it fills its frame: wholly covering it, or wholly inside. */
  resizeMode?: "cover" | "contain" | "stretch" | "center"
  blurRadius?: number
  /** It comes together with what is drawn with it, as where it replaces another one. */
  isAwaited?: boolean
  onLoad?: (size: { width: number; height: number }) => void
  onError?: () => void
  style?: StyleProp<ViewStyle>
}

/** A picture, decoded beside the client's work. The browser keeps what it has fetched. */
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
    style: [
      { display: "block", objectFit: FITS[resizeMode] },
      style,
      blurRadius ? { filter: `blur(${blurRadius}px)` } : null,
    ],
  })

const FITS = { cover: "cover", contain: "contain", stretch: "fill", center: "scale-down" }
