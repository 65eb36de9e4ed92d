import {
  createContext,
  type Dispatch,
  type ReactNode,
  type SetStateAction,
  useContext,
  useEffect,
  useState,
} from "react"
import type { SoundPlayer } from "@/platform/media"
import { useAppState } from "@/ui/hooks"

type AudioPlayerState = {
  /** The id of the player that was started last, or -1 if it has ended. */
  id: number
  clip?: StartedClip
}

/** A voice message that was started. It continues to play when its row is scrolled out of view. */
export type StartedClip = {
  /** The id of the message, or the address of a clip that doesn't belong to a message. */
  key: string
  player: SoundPlayer
  /** In whole seconds. Absent until it is known. */
  duration?: number
  /** Deletes the temporary file that is played. */
  release: () => void
}

const State = createContext<AudioPlayerState | undefined>(undefined)
const SetState = createContext<Dispatch<SetStateAction<AudioPlayerState>> | undefined>(undefined)

/**
 * Plays one voice message at a time among those inside the provider. It goes on while other screens
 * cover the chat, and ends when the provider is unmounted.
 */
export const AudioPlayerProvider = ({ children }: { children?: ReactNode }) => {
  const [state, setState] = useState<AudioPlayerState>({ id: -1 })
  const { clip } = state
  useEffect(
    () => () => {
      clip?.player.destroy()
      clip?.release()
    },
    [clip],
  )
  const isActive = useAppState() === "active"
  useEffect(() => {
    if (!isActive) clip?.player.pause()
  }, [isActive, clip])
  return (
    <SetState value={setState}>
      <State value={state}>{children}</State>
    </SetState>
  )
}

export const useAudioPlayerState = () => useProvided(State, "useAudioPlayerState")

export const useAudioPlayerDispatch = () => useProvided(SetState, "useAudioPlayerDispatch")

const useProvided = <Value,>(context: React.Context<Value | undefined>, name: string): Value => {
  const value = useContext(context)
  if (value === undefined) throw new Error(`${name} must be used within a AudioPlayerProvider`)
  return value
}
