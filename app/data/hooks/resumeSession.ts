import { type Api, findObstacle } from "@/data/services"
import { noop, REFERRAL_LINK, SharedStorage, STORAGE_KEY_AUTH, Storage, text } from "@/foundation"
import { DatabaseOpeningError } from "@/platform/database"
import { showAlert } from "@/platform/dialogs"
import { getCurrentLink } from "@/platform/links"
import { Navigation } from "@/platform/navigation"
import { onConnectionChange } from "@/platform/network"

/**
 * Starts the session of the stored token. Who can't have it is asked to sign in. While something
 * passing is in the way, such as a lost network or a full device, the start is tried again whenever the
 * greeting is open. Gives the function that ends the attempts.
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
        const obstacle = (await isSignedIn()) ? findObstacle(error) : undefined
        if (await isGreetingShown()) await Navigation.setParams({ obstacle })
        if (!obstacle) return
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
          // The address still names the place where the user was.
          const place = getCurrentLink()
          if (place) await Storage.setItem(REFERRAL_LINK, place).catch(noop)
          await Navigation.reset("AppLoading")
          resumeSession(api, true)
        },
      },
    ],
  })

const messages = {
  otherTabTitle: text("shared.other-tab.title", "Open in another tab"),
  otherTabText: text("shared.other-tab.text", "Your account can be open in one tab at a time."),
  openHere: text("shared.other-tab.button", "Use here"),
}

const BETWEEN_ATTEMPTS = 10_000

/** A device that is full may not even read; then somebody may well be signed in. */
const isSignedIn = async (): Promise<boolean> => {
  const token = SharedStorage.getItem(STORAGE_KEY_AUTH)
  return token.then(Boolean, () => true)
}

const isGreetingShown = () => Navigation.isCurrentRoute(["AuthGreeting"])
