import { useEffect } from "react"

// What a restart would lose: half-filled forms, picked files, a voice recording. Messages don't
// count, because drafts are stored and interrupted uploads go on after the restart.

/** Call this when unsaved work begins, and the returned function when it is saved or discarded. */
export const holdUnsavedWork = (): (() => void) => {
  const hold = {}
  holds.add(hold)
  clearTimeout(settling)
  return () => {
    if (!holds.delete(hold) || holds.size) return
    clearTimeout(settling)
    settling = setTimeout(() => {
      for (const action of [...waiting]) action()
    }, SETTLING_TIME)
  }
}

/** The same for a component, for as long as the value is true. */
export const useUnsavedWork = (isUnsaved: boolean): void => {
  useEffect(() => (isUnsaved ? holdUnsavedWork() : undefined), [isUnsaved])
}

export const hasUnsavedWork = (): boolean => holds.size > 0

/** Runs the action once there is no unsaved work, unless the returned function is called before. */
export const whenSaved = (action: () => void): (() => void) => {
  const run = () => {
    waiting.delete(run)
    action()
  }
  if (hasUnsavedWork()) waiting.add(run)
  else run()
  return () => void waiting.delete(run)
}

const holds = new Set<object>()
const waiting = new Set<() => void>()

/** In ms. The user may only be on the way to the next field or step of the form. */
const SETTLING_TIME = 1000
let settling: ReturnType<typeof setTimeout> | undefined
