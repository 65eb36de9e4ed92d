import { useCallback } from "react"
import { type StartedClip, useAudioPlayerDispatch } from "@/data/hooks"
import { noop } from "@/foundation"
import { SoundPlayer } from "@/platform/media"

/**
 * Plays a clip and stops the previous one within the same provider. The provider keeps the player,
 * so that components mounted later can show its current state.
 */
export const useStartClip = () => {
  const setPlaying = useAudioPlayerDispatch()
  return useCallback(
    ({ key, address, position = 0, duration, release = noop, onFinish, onError }: ClipToStart) => {
      /** Do nothing if the next clip has already started. */
      const leave = () => setPlaying((playing) => (playing.id === player.id ? { id: -1 } : playing))
      const player = new SoundPlayer(address, {
        onChange: () => setPlaying((playing) => ({ ...playing })),
        onError: () => {
          onError?.()
          leave()
        },
        onEnd: () => {
          onFinish?.()
          leave()
        },
      })
      if (position) player.seek(position)
      player.play()
      setPlaying({ id: player.id, clip: { key, player, duration, release } })
    },
    [setPlaying],
  )
}

type ClipToStart = Pick<StartedClip, "key" | "duration"> &
  Partial<Pick<StartedClip, "release">> & {
    /** The address from which the browser plays the clip. */
    address: string
    /** Where to begin, in seconds. */
    position?: number
    /** Called when the clip has ended. */
    onFinish?: () => void
    onError?: () => void
  }
