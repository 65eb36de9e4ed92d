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
import { useAppState } from "./useAppState"

type AudioPlayerState = {
  /** Of the player that was started last; -1 when it has ended. */
  id: number
  clip?: StartedClip
}

/** A voice message that was started. It plays on when its row scrolls out of the page. */
export type StartedClip = {
  /** Of its message, or the address of a clip that belongs to none. */
  key: string
  player: SoundPlayer
  /** In whole seconds, as far as it is known. */
  duration?: number
  /** Gives up the copy that is played. */
  release: () => void
}

const State = createContext<AudioPlayerState | undefined>(undefined)
const SetState = createContext<Dispatch<SetStateAction<AudioPlayerState>> | undefined>(undefined)

/** Of the voice messages inside, one plays at a time, and none when the provider has gone. */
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
