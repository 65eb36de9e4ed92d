import type { ComponentType, ReactNode, RefObject } from "react"
import type { StyleOverride } from "@/ui"

/** Plays a voice message. Of those within one `AudioPlayerProvider`, one plays at a time. */
export const AudioPlayerContainer = (_: AudioPlayerContainerProps): ReactNode => null

export type AudioPlayerContainerProps = {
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
  /** Goes to that second. */
  handleSeek: (seconds: number, onDone?: () => void) => void
  onPlayPause: () => void
  containerStyle?: StyleOverride
}
