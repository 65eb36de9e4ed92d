/*
 * Recognises the error of a database that is in use elsewhere, and holds the step that starts the
 * session here with `takeOver` set.
 */
import type { Api } from "@/data/services"
import { DatabaseOpeningError } from "@/platform/database"
import { showAlert } from "@/platform/dialogs"
import { Navigation } from "@/platform/navigation"
import { messages } from "./messages"

/** An account can be open in one tab only. */
export const isOpenElsewhere = (error: unknown): boolean =>
  error instanceof DatabaseOpeningError && error.code === "busy"

export const askToTakeOver = (api: Api): void =>
  showAlert({
    title: messages.otherTabTitle(),
    message: messages.otherTabText(),
    buttons: [{ label: messages.useHere(), onPress: () => takeOver(api) }],
  })

const takeOver = async (api: Api): Promise<void> => {
  await Navigation.reset("AppLoading")
  // If the start fails, the sign-in opens, or the user would be left at the loading screen set
  // above.
  await api.initSession({ takeOver: true }).catch(() => Navigation.reset("Auth"))
}
