import type { Api } from "@/data/services"
import { noop, SharedStorage, STORAGE_KEY_AUTH } from "@/foundation"
import { DatabaseOpeningError } from "@/platform/database"
import { showAlert } from "@/platform/dialogs"
import { Navigation } from "@/platform/navigation"
import { onConnectionChange } from "@/platform/network"
import { isOutOfReach } from "../signIn/refusal"
import { messages } from "./messages"

/**
 * Starts the session of the stored token. Who can't have it is asked to sign in; while only the
 * service is out of reach, the start is tried again whenever the greeting is open. Gives the function
 * that ends the attempts.
 */
export const resumeSession = (api: Api, takeOver = false): (() => void) => {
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
        return await api.initSession({ isGuestEnabled: false, takeOver })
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

/** An account can be open in one tab only. */
export const isOpenElsewhere = (error: unknown): boolean =>
  error instanceof DatabaseOpeningError && error.code === "busy"

export const askToTakeOver = (api: Api): void =>
  showAlert({
    title: messages.otherTabTitle(),
    message: messages.otherTabText(),
    buttons: [
      {
        label: messages.openHere(),
        onPress: async () => {
          await Navigation.reset("AppLoading")
          resumeSession(api, true)
        },
      },
    ],
  })

const BETWEEN_ATTEMPTS = 10_000

const isGreetingShown = () => Navigation.isCurrentRoute(["AuthGreeting"])
