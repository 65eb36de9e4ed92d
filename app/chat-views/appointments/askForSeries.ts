import { common } from "@/foundation"
import { showAlert } from "@/platform/dialogs"
import { messages } from "./messages"

/**
 * Asks whether an action applies to a single appointment or also to the later ones of the series.
 */
export const askForSeries = (title: string, act: (isForAll: boolean) => unknown): void =>
  showAlert({
    title,
    buttons: [
      { label: common.cancel(), role: "cancel" },
      { label: messages.acceptAll(), onPress: () => act(true) },
      { label: messages.acceptOnlyCurrent(), onPress: () => act(false) },
    ],
  })
