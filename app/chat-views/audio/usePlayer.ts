import { useMemo, useState } from "react"
import { useAudioPlayerState } from "@/data/hooks"
import { useForceUpdate, useInterval, useLatest } from "@/ui/hooks"
import type { Clip } from "./useClip"
import { useStartClip } from "./useStartClip"

/** Plays a clip, or shows the state of one that was started before the component was mounted. */
export const usePlayer = ({ key, url, clip, onFinish }: PlayerOptions) => {
  const { clip: started } = useAudioPlayerState()
  const own = started && started.key === key ? started : undefined
  // The list can start the clip before its local copy is ready.
  const address = clip.address ?? url
  const [failed, setFailed] = useState<string>()
  const hasFailed = clip.hasFailed || (failed !== undefined && failed === address)
  /** Where the user wants to begin, in seconds. */
  const [chosen, choose] = useState(0)
  const start = useStartClip()
  const redraw = useForceUpdate()
  const latest = useLatest({ key, address, clip, own, hasFailed, chosen, onFinish })

  const actions = useMemo(
    () => ({
      playOrPause: () => {
        const { key, address, clip, own, hasFailed, chosen } = latest.current
        if (!key || !address || hasFailed) return
        if (own?.player.isPlaying) own.player.pause()
        else if (own) own.player.play()
        else {
          choose(0)
          start({
            key,
            address,
            position: chosen,
            duration: clip.duration,
            release: clip.keep(),
            onFinish: () => latest.current.onFinish?.(),
            onError: () => setFailed(address),
          })
        }
      },
      seek: (seconds: number) => {
        const { own } = latest.current
        if (!own) return choose(seconds)
        own.player.seek(seconds)
        redraw()
      },
    }),
    [latest, start, redraw],
  )

  const isPaused = !own?.player.isPlaying
  useInterval(redraw, 500, { enable: !isPaused })
  return {
    ...actions,
    isPaused,
    hasFailed,
    loading: clip.loading && !own,
    duration: clip.duration ?? own?.duration,
    /** In whole seconds. */
    position: Math.ceil(own ? own.player.currentTime : chosen),
  }
}

type PlayerOptions = {
  /** Identifies the clip. */
  key?: string | null
  /** The address on the server. */
  url?: string | null
  clip: Clip
  onFinish?: () => void
}
