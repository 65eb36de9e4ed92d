import { useCallback } from "react"
import { type StartedClip, useAudioPlayerDispatch } from "@/data/hooks"
import { noop } from "@/foundation"
import { SoundPlayer } from "@/platform/media"

/**
 * Plays a clip in place of the one that plays within the same provider. That keeps the player:
 * whoever shows the clip finds it as it is by then.
 */
export const useStartClip = () => {
  const setPlaying = useAudioPlayerDispatch()
  return useCallback(
    ({ key, address, duration, release = noop, onFinish, onError }: ClipToStart) => {
      /** Unless the next one has started meanwhile. */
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
      player.play()
      setPlaying({ id: player.id, clip: { key, player, duration, release } })
    },
    [setPlaying],
  )
}

type ClipToStart = Pick<StartedClip, "key" | "duration"> &
  Partial<Pick<StartedClip, "release">> & {
    /** Where the browser plays it from. */
    address: string
    /** It has played to its end. */
    onFinish?: () => void
    onError?: () => void
  }
