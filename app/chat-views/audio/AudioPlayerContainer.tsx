import { type ComponentType, type RefObject, useEffect } from "react"
import { formatDuration } from "@/foundation"
import type { StyleOverride } from "@/ui"
import { AudioPlayer } from "./AudioPlayer"
import { useClip } from "./useClip"
import { usePlayer } from "./usePlayer"

/** Plays a voice message. Of those within one `AudioPlayerProvider`, one plays at a time. */
export const AudioPlayerContainer = ({
  messageId,
  url,
  localUrl,
  playerRef,
  ViewComponent = AudioPlayer,
  onFinish,
  containerStyle,
}: AudioPlayerContainerProps) => {
  const clip = useClip({ url, localUrl })
  const player = usePlayer({ key: messageId ?? localUrl ?? url, url, clip, onFinish })
  const { playOrPause, seek, duration, position } = player

  useEffect(() => {
    if (!playerRef) return
    playerRef.current = { onPlayPause: playOrPause }
    return () => {
      playerRef.current = null
    }
  }, [playerRef, playOrPause])

  return (
    <ViewComponent
      loading={player.loading}
      isError={player.hasFailed}
      duration={duration}
      isPaused={player.isPaused}
      sliderValue={position}
      currentTime={formatDuration(position)}
      formattedDuration={formatDuration(duration)}
      handleSeek={(seconds, onDone) => {
        seek(seconds)
        onDone?.()
      }}
      onPlayPause={playOrPause}
      containerStyle={containerStyle}
    />
  )
}

export type AudioPlayerContainerProps = {
  /** It plays on while the row of its message is out of the page. */
  messageId?: string
  /** Where everybody finds the clip. */
  url?: string | null
  /** A file on this device to play in its place. It belongs to the caller. */
  localUrl?: string | null
  /** Filled while the clip can be played through it. */
  playerRef?: RefObject<{ onPlayPause: () => void } | null>
  /** How it is drawn, unless as `AudioPlayer`. */
  ViewComponent?: ComponentType<AudioPlayerViewProps>
  /** The clip has played to its end. */
  onFinish?: () => void
  containerStyle?: StyleOverride
}

export type AudioPlayerViewProps = {
  loading: boolean
  /** The clip can't be played. */
  isError: boolean
  /** In whole seconds; absent until it is known. */
  duration?: number
  isPaused: boolean
  /** Where it stands, in whole seconds. */
  sliderValue: number
  /** The same as text; absent at the start. */
  currentTime?: string
  /** The duration as text. */
  formattedDuration?: string
  /** Goes to that second of a clip that was started. */
  handleSeek: (seconds: number, onDone?: () => void) => void
  onPlayPause: () => void
  containerStyle?: StyleOverride
}
