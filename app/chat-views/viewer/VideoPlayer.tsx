import { memo, useCallback, useEffect, useRef, useState } from "react"
import { View } from "react-native"
import { common } from "@/foundation"
import { useFileAddress } from "@/platform/files"
import { type VideoHandle, VideoView, type VideoViewProps } from "@/platform/media"
import { useFocusEffect } from "@/platform/navigation"
import { Loader, type StyleBlocks, type StyleOverride, TouchableOpacity, useStyles } from "@/ui"
import { useUpdateEffect } from "@/ui/hooks"
import { VideoThumbnail } from "../attachments/VideoThumbnail"
import { Controls } from "./Controls"
import { fadingBlocks } from "./fading"
import { PlaybackButton } from "./PlaybackButton"

/**
 * Plays a video over a blurred copy. A tap shows or hides the controls. The video pauses when another
 * screen covers it.
 */
export const VideoPlayer = memo(
  ({
    source,
    thumbnailUrl,
    paused = false,
    blurred = true,
    controls = true,
    showControlsMs = 5000,
    loading = false,
    resizeMode = "contain",
    onError,
    onChangeControlsVisibility,
    style,
    stylePlayback,
  }: VideoPlayerProps) => {
    const [styles] = useStyles([blocks, { style, stylePlayback }])
    const address = useFileAddress(source?.uri)
    const video = useRef<VideoHandle>(null)
    const [isPaused, setIsPaused] = useState(paused)
    const [hasControls, setHasControls] = useState(paused)
    const [isBuffering, setIsBuffering] = useState(false)
    const [isMuted, setIsMuted] = useState(false)
    const [time, setTime] = useState(0)
    const [duration, setDuration] = useState(0)

    useUpdateEffect(() => {
      setIsPaused(paused)
      setHasControls(paused)
    }, [paused])
    useUpdateEffect(() => {
      onChangeControlsVisibility?.({ visible: hasControls })
    }, [hasControls])

    useFocusEffect(useCallback(() => () => setIsPaused(true), []))

    /** Counts how often the controls are used. Each use restarts the timer that hides them. */
    const [uses, setUses] = useState(0)
    const keepControls = () => setUses((count) => count + 1)
    // biome-ignore lint/correctness/useExhaustiveDependencies: each use restarts the timer
    useEffect(() => {
      if (!hasControls || isPaused) return
      const timer = setTimeout(() => setHasControls(false), showControlsMs)
      return () => clearTimeout(timer)
    }, [hasControls, isPaused, showControlsMs, uses])

    const seek = (seconds: number) => {
      video.current?.seek(seconds)
      setTime(seconds)
      keepControls()
    }
    const fading = hasControls ? styles.shown : styles.hidden
    return (
      <View style={[styles.box, styles.style]}>
        {blurred && (
          <VideoThumbnail
            uri={source?.uri}
            thumbnailUrl={thumbnailUrl}
            blurred
            style={styles.backdrop}
          />
        )}
        {address && !loading && (
          <VideoView
            ref={video}
            address={address}
            paused={isPaused}
            muted={isMuted}
            resizeMode={resizeMode}
            onLoad={setDuration}
            onProgress={setTime}
            onBuffering={setIsBuffering}
            onPausedChange={(isPausedNow) => {
              setIsPaused(isPausedNow)
              if (isPausedNow) setHasControls(true)
            }}
            onEnd={() => seek(0)}
            onError={onError}
            style={styles.cover}
          />
        )}
        <TouchableOpacity
          activeOpacity={1}
          onPress={() => setHasControls(!hasControls)}
          accessibilityLabel={common.videoMessage()}
          aria-expanded={hasControls}
          style={styles.cover}
        />
        {isBuffering ? (
          <View pointerEvents="none" style={styles.cover}>
            <Loader color="#fff" />
          </View>
        ) : (
          <View pointerEvents="box-none" style={[styles.playback, fading, styles.stylePlayback]}>
            <PlaybackButton
              paused={isPaused}
              onToggle={() => {
                setIsPaused(!isPaused)
                setHasControls(true)
                keepControls()
              }}
            />
          </View>
        )}
        {controls && (
          <View pointerEvents="box-none" style={[styles.controls, fading]}>
            <Controls
              duration={duration}
              currentTime={time}
              muted={isMuted}
              onToggleMute={() => {
                setIsMuted(!isMuted)
                keepControls()
              }}
              onSeek={seek}
            />
          </View>
        )}
      </View>
    )
  },
)

export type VideoPlayerProps = Pick<VideoViewProps, "resizeMode" | "onError"> & {
  source?: { uri?: string | null }
  /** A still image of the video, for the blurred background. */
  thumbnailUrl?: string | null
  paused?: boolean
  /** Fills the space around the video with a blurred picture. */
  blurred?: boolean
  /** Shows the time, the sound button and the slider. */
  controls?: boolean
  /** Time in ms until the controls of a playing video are hidden. */
  showControlsMs?: number
  /** Hides the video. */
  loading?: boolean
  onChangeControlsVisibility?: (event: { visible: boolean }) => void
  style?: StyleOverride
  /** The style of the layer with the play button. */
  stylePlayback?: StyleOverride
}

const cover = { position: "absolute", top: 0, left: 0, width: "100%", height: "100%" } as const

const blocks = {
  ...fadingBlocks,
  box: { flex: 1, width: "100%", height: "100%", overflow: "hidden", backgroundColor: "#000" },
  cover,
  // Scaled up, so that the frame cuts off the soft edges of the blur.
  backdrop: { ...cover, transform: [{ scale: 1.15 }], opacity: 0.6 },
  playback: { ...cover, alignItems: "center", justifyContent: "center" },
  controls: { position: "absolute", right: 0, bottom: 0, left: 0 },
} satisfies StyleBlocks
