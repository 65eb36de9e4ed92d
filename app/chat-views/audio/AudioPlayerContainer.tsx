import { type ComponentType, type RefObject, useEffect } from "react"
import { formatDuration } from "@/foundation"
import type { StyleOverride } from "@/ui"
import { AudioPlayer } from "./AudioPlayer"
import { useClip } from "./useClip"
import { usePlayer } from "./usePlayer"

/** Plays a voice message. Only one plays at a time within an `AudioPlayerProvider`. */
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
  /** With it, the message continues to play when its row is scrolled out of view. */
  messageId?: string
  /** The address on the server. */
  url?: string | null
  /** A local file to play instead. The caller is responsible for deleting it. */
  localUrl?: string | null
  /** Lets the caller play and pause the clip. */
  playerRef?: Player
  /** By default, `AudioPlayer`. */
  ViewComponent?: ComponentType<AudioPlayerViewProps>
  /** Called when the clip has ended. */
  onFinish?: () => void
  containerStyle?: StyleOverride
}

/** Set while the clip is shown. */
export type Player = RefObject<{ onPlayPause: () => void } | null>

export type AudioPlayerViewProps = {
  loading: boolean
  /** Whether the clip can't be played. */
  isError: boolean
  /** In whole seconds. Undefined until it is known. */
  duration?: number
  isPaused: boolean
  /** The position in whole seconds. */
  sliderValue: number
  /** The position as text. Undefined at the start. */
  currentTime?: string
  /** The duration as text. */
  formattedDuration?: string
  /** Changes the position, also before the clip is started. */
  handleSeek: (seconds: number, onDone?: () => void) => void
  onPlayPause: () => void
  containerStyle?: StyleOverride
}
