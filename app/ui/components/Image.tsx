import { isValidElement, memo, type ReactNode, useMemo, useState } from "react"
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native"
import { safeJSONStringify } from "@/foundation"
import { Picture, type PictureProps } from "@/platform/drawing"
import { useFileAddress } from "@/platform/files"
import { useRetry } from "@/platform/network"
import { type StyleBlocks, type StyleOverride, useStyles } from "../theme"
import { Loader, type LoaderProps } from "./Loader"

/**
 * The addresses of pictures that have been shown. The browser keeps them, so they need no loader. In
 * long lists, creating and removing it for each row costs more than the picture itself.
 */
const loaded = new Set<string>()

const PlainImage = ({
  source,
  style,
  containerStyle,
  loading = false,
  showPlaceholder = true,
  Placeholder,
  loaderProps,
  progressPlaceholder,
  onLoad,
  onError,
  ...rest
}: ImageProps) => {
  const [styles] = useStyles([blocks, { containerStyle }])
  const uri = typeof source === "string" ? source : source.uri
  const address = useFileAddress(uri)
  const [ended, setEnded] = useState<{ address: string; hasFailed?: boolean }>()
  const hasFailed = address !== undefined && ended?.address === address && ended.hasFailed
  const isEnded = address !== undefined && (ended?.address === address || loaded.has(address))
  useRetry(Boolean(hasFailed), () => setEnded(undefined))
  const { width, height } = StyleSheet.flatten(Array.isArray(style) ? undefined : style) ?? {}
  const size = useMemo(() => ({ width, height }), [width, height])
  return (
    <View style={[styles.box, size, styles.containerStyle]}>
      {progressPlaceholder}
      {uri && !loading && !isEnded && showPlaceholder && (
        // Otherwise, the name of a row with a picture would begin with "Loading".
        <View aria-hidden style={styles.placeholder}>
          {Placeholder ?? <Loader {...loaderProps} />}
        </View>
      )}
      {!loading && address && !hasFailed && (
        <Picture
          {...rest}
          address={address}
          onLoad={(size) => {
            loaded.add(address)
            if (!isEnded) setEnded({ address })
            onLoad?.(size)
          }}
          onError={() => {
            loaded.delete(address)
            setEnded({ address, hasFailed: true })
            onError?.()
          }}
          // A browser draws a picture while it arrives, and would leave the rest of it empty.
          style={[style, !isEnded && styles.incomplete]}
        />
      )}
    </View>
  )
}

export type ImageProps = Omit<PictureProps, "address"> & {
  /** A URL, the path of a file on the device, or a picture that belongs to the client. */
  source: string | { uri?: string | null }
  /** Its width and height also apply to the container. */
  style?: StyleProp<ViewStyle>
  containerStyle?: StyleOverride
  /** Shows the loader instead of the picture. */
  loading?: boolean
  showPlaceholder?: boolean
  /** Shown instead of the loader while the picture loads. */
  Placeholder?: ReactNode
  loaderProps?: LoaderProps
  /** Always shown, behind everything else. */
  progressPlaceholder?: ReactNode
}

/** Compares `source` and styles by value, because callers create new objects on each render. */
const areEqual = (previous: ImageProps, next: ImageProps): boolean => {
  const names = new Set([...Object.keys(previous), ...Object.keys(next)]) as Set<keyof ImageProps>
  return [...names].every((name) => isSame(previous[name], next[name]))
}

const isSame = (one: unknown, other: unknown): boolean =>
  Object.is(one, other) ||
  (isData(one) && isData(other) && safeJSONStringify(one) === safeJSONStringify(other))

const isData = (value: unknown) =>
  typeof value === "object" && value !== null && !isValidElement(value)

export const Image = memo(PlainImage, areEqual)

const blocks = {
  box: { overflow: "hidden" },
  incomplete: { opacity: 0 },
  // Delays the loader, so that it doesn't flash when the picture is cached.
  placeholder: {
    ...StyleSheet.absoluteFill,
    animationKeyframes: [{ from: { opacity: 0 } }],
    animationDuration: "200ms",
    animationDelay: "200ms",
    animationFillMode: "backwards",
  },
} satisfies StyleBlocks
