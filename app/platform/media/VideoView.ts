import { type Ref, useEffect, useImperativeHandle, useRef } from "react"
import type { StyleProp, ViewProps, ViewStyle } from "react-native"
import { unstable_createElement } from "react-native-web"

export type VideoHandle = { seek: (seconds: number) => void }

export type VideoViewProps = Omit<ViewProps, "children" | "style" | "ref"> & {
  /** An address that the browser can play. */
  address: string
  paused?: boolean
  muted?: boolean
  resizeMode?: "cover" | "contain"
  blurRadius?: number
  /** In seconds. */
  onLoad?: (duration: number) => void
  onProgress?: (seconds: number) => void
  /** The first frame is visible. */
  onReadyForDisplay?: () => void
  /** Playback waits for more data, or has it. */
  onBuffering?: (isBuffering: boolean) => void
  /** Also called when the device has paused the video, or didn't allow it to start. */
  onPausedChange?: (isPaused: boolean) => void
  onEnd?: () => void
  onError?: () => void
  style?: StyleProp<ViewStyle>
  ref?: Ref<VideoHandle>
}

/** A video without controls. */
export const VideoView = ({
  address,
  paused = false,
  muted = false,
  resizeMode = "contain",
  blurRadius,
  onLoad,
  onProgress,
  onReadyForDisplay,
  onBuffering,
  onPausedChange,
  onEnd,
  onError,
  style,
  ref,
  ...props
}: VideoViewProps) => {
  const video = useRef<HTMLVideoElement>(null)
  useImperativeHandle(
    ref,
    () => ({
      seek: (seconds) => {
        if (video.current) video.current.currentTime = seconds
      },
    }),
    [],
  )
  const latest = useRef(onPausedChange)
  latest.current = onPausedChange

  // biome-ignore lint/correctness/useExhaustiveDependencies: another video starts anew
  useEffect(() => {
    if (paused) video.current?.pause()
    else {
      video.current?.play().catch((error: Error) => {
        // Browsers don't allow videos with sound to start without a tap.
        if (error.name === "NotAllowedError") latest.current?.(true)
      })
    }
  }, [paused, address])

  const reportPaused = () => {
    if (video.current) onPausedChange?.(video.current.paused)
  }
  const stopBuffering = () => onBuffering?.(false)
  return unstable_createElement("video", {
    ...props,
    ref: video,
    // iOS shows no frame of a paused video unless the address contains a time.
    src: `${address}#t=0.001`,
    muted,
    playsInline: true,
    preload: paused ? "metadata" : "auto",
    onLoadStart: () => onBuffering?.(true),
    onWaiting: () => onBuffering?.(true),
    onLoadedMetadata: stopBuffering,
    // Comes again for recordings that don't say how long they are, once they are loaded.
    onDurationChange: () => onLoad?.(video.current?.duration || 0),
    onLoadedData: onReadyForDisplay,
    onCanPlay: stopBuffering,
    onPlaying: stopBuffering,
    onTimeUpdate: () => onProgress?.(video.current?.currentTime ?? 0),
    onPlay: reportPaused,
    onPause: reportPaused,
    onEnded: onEnd,
    onError: () => {
      stopBuffering()
      onError?.()
    },
    style: [
      { display: "block", objectFit: resizeMode },
      style,
      blurRadius ? { filter: `blur(${blurRadius}px)` } : null,
    ],
  })
}
