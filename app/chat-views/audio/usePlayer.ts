import { useEffect, useMemo, useRef, useState } from "react"
import {
  useAppState,
  useAudioPlayerDispatch,
  useAudioPlayerState,
  useInterval,
  useLatest,
} from "@/data/hooks"
import { AudioPlayer } from "@/platform/media"

/**
 * Plays what lies at an address, and makes way for the next one within the same provider. Whoever
 * uses it calls `release` in the end.
 */
export const usePlayer = (address: string | undefined, onFinish?: () => void) => {
  const player = useRef<AudioPlayer>(undefined)
  const [isPaused, setIsPaused] = useState(true)
  const [hasFailed, setHasFailed] = useState(false)
  /** In whole seconds. */
  const [position, setPosition] = useState(0)
  const { id: playingId } = useAudioPlayerState()
  const setPlaying = useAudioPlayerDispatch()
  const latest = useLatest({ address, onFinish, hasFailed })

  const actions = useMemo(() => {
    const release = () => {
      player.current?.destroy()
      player.current = undefined
      setIsPaused(true)
      setPosition(0)
      setHasFailed(false)
    }
    const create = (address: string) => {
      const created = new AudioPlayer(address, {
        onChange: (isPlaying) => setIsPaused(!isPlaying),
        onError: () => {
          release()
          setHasFailed(true)
        },
        onEnd: () => {
          release()
          latest.current.onFinish?.()
          // Unless the next one has started meanwhile.
          setPlaying((playing) => (playing.id === created.id ? { id: -1 } : playing))
        },
      })
      return created
    }
    return {
      release,
      playOrPause: () => {
        const { address, hasFailed } = latest.current
        if (!address || hasFailed) return
        player.current ??= create(address)
        if (player.current.isPlaying) {
          player.current.pause()
          return
        }
        player.current.play()
        setPlaying({ id: player.current.id })
      },
      seek: (seconds: number) => {
        if (!player.current) return
        player.current.seek(seconds)
        setPosition(seconds)
      },
    }
  }, [latest, setPlaying])

  useEffect(() => {
    if (player.current && player.current.id !== playingId) actions.release()
  }, [playingId, actions])

  const isActive = useAppState() === "active"
  useEffect(() => {
    if (!isActive) player.current?.pause()
  }, [isActive])

  const follow = () => setPosition(Math.ceil(player.current?.currentTime ?? 0))
  useInterval(follow, 500, { enable: !isPaused })

  return { ...actions, isPaused, hasFailed, position }
}
