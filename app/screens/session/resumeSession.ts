import { type Api, findObstacle } from "@/data/services"
import { SharedStorage, STORAGE_KEY_AUTH } from "@/foundation"
import { reporting } from "@/platform/analytics"
import { DatabaseOpeningError } from "@/platform/database"
import { showAlert } from "@/platform/dialogs"
import { Navigation } from "@/platform/navigation"
import { onConnectionChange } from "@/platform/network"
import { restartForNewVersion } from "@/platform/updates"
import { texts } from "./texts"

/**
 * Starts a session with the stored token. If there is none or the service refuses it, the user is
 * asked to sign in. After a temporary failure, such as a lost network or a full device, the
 * greeting is shown and the start is tried again while it is open. Returns a function that stops
 * the attempts.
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
        if (isStoredByNewVersion(error) && (await restartForNewVersion())) return
        // Only replace the loading screen. The user may have started to sign in meanwhile.
        if (await Navigation.isCurrentRoute(["AppLoading"])) await Navigation.reset("Auth")
        const obstacle = (await isSignedIn()) ? findObstacle(error) : undefined
        if (await isGreetingShown()) await Navigation.setParams({ obstacle })
        if (!obstacle) return
      }
      do await pause()
      while (isWanted && !api.authenticated && !(await isGreetingShown()))
    }
  }
  start().catch(reporting("resume the session"))

  return () => {
    isWanted = false
    for (const finish of pauses) finish()
  }
}

/** An account can be open in one tab only. */
export const isOpenElsewhere = (error: unknown): boolean =>
  error instanceof DatabaseOpeningError && error.code === "busy"

/** For instance when another tab runs a newer version, and the user returns to this one. */
const isStoredByNewVersion = (error: unknown): boolean =>
  error instanceof DatabaseOpeningError && error.code === "newer"

export const askToTakeOver = (api: Api): void =>
  showAlert({
    title: texts.otherTabTitle(),
    message: texts.otherTabText(),
    buttons: [
      {
        label: texts.openHere(),
        onPress: async () => {
          if (!(await Navigation.isCurrentRoute(["AppLoading"])))
            await Navigation.reset("AppLoading")
          resumeSession(api, true)
        },
      },
    ],
  })

const BETWEEN_ATTEMPTS = 10_000

/**
 * If the storage can't be read, for instance because the device is full, assume that a user is
 * signed in.
 */
const isSignedIn = async (): Promise<boolean> => {
  const token = SharedStorage.getItem(STORAGE_KEY_AUTH)
  return token.then(Boolean, () => true)
}

const isGreetingShown = () => Navigation.isCurrentRoute(["AuthGreeting"])
