import type { Api } from "@/data/services"
import { noop, SharedStorage, STORAGE_KEY_AUTH } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { onConnectionChange } from "@/platform/network"
import { isOutOfReach } from "../signIn/refusal"
import { askToTakeOver, isOpenElsewhere } from "./otherTab"

/**
 * Starts the session of the stored token. Who can't have it is asked to sign in; while only the
 * service is out of reach, the start is tried again whenever the greeting is open. Gives the function
 * that ends the attempts.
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
        // Whoever has begun to sign in anew meanwhile is not taken back.
        if (await Navigation.isCurrentRoute(["AppLoading"])) await Navigation.reset("Auth")
        const isWaiting =
          isOutOfReach(error) && Boolean(await SharedStorage.getItem(STORAGE_KEY_AUTH))
        if (await isGreetingShown()) await Navigation.setParams({ isWaiting })
        if (!isWaiting) return
      }
      do await pause()
      while (isWanted && !api.authenticated && !(await isGreetingShown()))
    }
  }
  start().catch(noop)

  return () => {
    isWanted = false
    for (const finish of pauses) finish()
  }
}

const BETWEEN_ATTEMPTS = 10_000

const isGreetingShown = () => Navigation.isCurrentRoute(["AuthGreeting"])
