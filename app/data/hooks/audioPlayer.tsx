/*
 * Shares the id of one player among the components inside a provider. The state and its setter
 * have separate contexts, so a component that only takes the setter doesn't render again when the
 * id changes.
 */
import {
  createContext,
  type Dispatch,
  type ReactNode,
  type SetStateAction,
  useContext,
  useState,
} from "react"

/** The player that plays; -1 when none does. */
export type AudioPlayerState = { id: number }

const State = createContext<AudioPlayerState | undefined>(undefined)
const SetState = createContext<Dispatch<SetStateAction<AudioPlayerState>> | undefined>(undefined)

/** Of the voice messages inside, one plays at a time. */
export const AudioPlayerProvider = ({ children }: { children?: ReactNode }) => {
  const [state, setState] = useState<AudioPlayerState>({ id: -1 })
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
  // Both contexts default to `undefined`, so this value means that no provider is above. The state
  // for "none plays" is still an object and passes.
  if (value === undefined) throw new Error(`${name} must be used within a AudioPlayerProvider`)
  return value
}
