import type { Api } from "@/data/services"
import { noop, SharedStorage, STORAGE_KEY_AUTH } from "@/foundation"
import { HttpError } from "@/platform/http"
import { Navigation } from "@/platform/navigation"
import { onConnectionChange } from "@/platform/network"
import { askToTakeOver, isOpenElsewhere } from "./otherTab"

/**
 * Starts the session of the stored token. Who can't have it is asked to sign in; as long as the
 * greeting is open and only the service is out of reach, the start is tried again. Gives the
 * function that ends the attempts.
 */
export const resumeSession = (api: Api): (() => void) => {
  let isWanted = true
  const pauses = new Set<() => void>()

  const pause = () =>
    new Promise<void>((resolve) => {
      const finish = () => {
        pauses.delete(finish)
        clearTimeout(timer)
        network.remove()
        resolve()
      }
      const timer = setTimeout(finish, BETWEEN_ATTEMPTS)
      const network = onConnectionChange(finish)
      pauses.add(finish)
    })

  const start = async () => {
    while (isWanted) {
      try {
        return await api.initSession({ isGuestEnabled: false })
      } catch (error) {
        if (!isWanted) return
        if (isOpenElsewhere(error)) return askToTakeOver(api)
        if (!(await isShown("AuthGreeting"))) await Navigation.reset("Auth")
        if (!isOutOfReach(error) || !(await SharedStorage.getItem(STORAGE_KEY_AUTH))) return
      }
      await pause()
      if (!(await isShown("AuthGreeting"))) return
    }
  }
  start().catch(noop)

  return () => {
    isWanted = false
    for (const finish of pauses) finish()
  }
}

const BETWEEN_ATTEMPTS = 10_000

const isShown = (name: string) => Navigation.isCurrentRoute([name])

/** Another attempt may succeed: nobody answered, or the service itself has failed. */
const isOutOfReach = (error: unknown): boolean =>
  error instanceof HttpError && (error.response?.status ?? 500) >= 500
