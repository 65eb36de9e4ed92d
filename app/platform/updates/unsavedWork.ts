import { createContext, useCallback, useContext, useEffect, useRef } from "react"
import { onPageExit, useScreenKey } from "@/platform/navigation"

// What a restart would lose or disturb: half-filled forms, picked files, a voice recording, and the
// message that the user is writing, although it is stored as a draft. Uploads of messages don't
// count, because they go on after the restart.

type Work = {
  /** The key of the screen that would lose it. The router never closes that screen unasked. */
  screen?: string
  /** The same for the sheet in that screen which contains the work. */
  sheet?: string
  /** The title of the question. */
  title?: string
  /** It is being saved, and only lost if that fails. The question says so. */
  isSaving?: boolean
  /** Called when the user has answered that they don't need it any more. */
  onDiscard?: () => void
  /** Called when the work was saved or discarded. */
  onEnd?: () => void
}

/** Call this when unsaved work begins, and the returned function when it is saved or discarded. */
export const holdUnsavedWork = (work: Work = {}): (() => void) => {
  holds.add(work)
  clearTimeout(settling)
  return () => end(work)
}

const end = (work: Work) => {
  if (!holds.delete(work)) return
  work.onEnd?.()
  if (holds.size) return
  clearTimeout(settling)
  settling = setTimeout(() => {
    for (const action of [...waiting]) action()
  }, SETTLING_TIME)
}

/** The same for a component, for as long as the value is true. Closing its screen loses nothing. */
export const useUnsavedWork = (isUnsaved: boolean): void => {
  useEffect(() => (isUnsaved ? holdUnsavedWork() : undefined), [isUnsaved])
}

/** Set by each sheet for its content. */
export const SheetId = createContext<string | undefined>(undefined)

/**
 * While there is unsaved work, the screen isn't closed without asking the user, whatever closes it. In
 * a sheet, they are also asked before they close the sheet. The returned function ends that at once.
 * Call it when the work is saved, before you open or close screens.
 *
 * @param unsaved "saving" while the work is being saved. If the user leaves, that goes on, so tell them
 * if it fails.
 * @param title of the question
 * @param onDiscard deletes what is stored of the work. Called if the user leaves all the same. Only pass
 * it if the screen continues with what is stored: after another tab has used the account, it opens anew.
 */
export const useAskBeforeLeaving = (
  unsaved: boolean | "saving",
  title?: string,
  onDiscard?: () => void,
): (() => void) => {
  const screen = useScreenKey()
  const sheet = useContext(SheetId)
  const end = useRef<() => void>(undefined)
  useEffect(() => {
    if (!unsaved) return
    const isSaving = unsaved === "saving"
    end.current = holdUnsavedWork({ screen, sheet, title, isSaving, onDiscard })
    return end.current
  }, [unsaved, screen, sheet, title, onDiscard])
  return useCallback(() => end.current?.(), [])
}

/** Whether this is a bad moment for a restart. */
export const hasUnsavedWork = (): boolean => holds.size > 0

/** Call this if the user wants to restart all the same. Otherwise, the browser asks them again. */
export const forgetUnsavedWork = (): void => holds.clear()

/** Returns what the user would lose if this screen or sheet closed. */
export const findWork = (place: string | undefined): Work | undefined =>
  [...holds].find(({ screen, sheet }) => place && (screen === place || sheet === place))

export const discardWork = (place: string | undefined): void => {
  for (let work = findWork(place); work; work = findWork(place)) end(work)
}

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

const holds = new Set<Work>()
const waiting = new Set<() => void>()

/** In ms. The user may only be on the way to the next field or step of the form. */
const SETTLING_TIME = 1000
let settling: ReturnType<typeof setTimeout> | undefined

// The browser asks its own question before it closes the page.
onPageExit((event) => {
  if ([...holds].some(({ screen }) => screen)) event.preventDefault()
})
