import { common } from "@/foundation"
import { showAlert } from "@/platform/dialogs"
import { messages } from "./messages"

/** One of a series: asks whether the later ones are meant too. */
export const askForSeries = (title: string, act: (isForAll: boolean) => unknown): void =>
  showAlert({
    title,
    buttons: [
      { label: common.cancel(), role: "cancel" },
      { label: messages.acceptAll(), onPress: () => act(true) },
      { label: messages.acceptOnlyCurrent(), onPress: () => act(false) },
    ],
  })
