import { StrictMode } from "react"
import { createRoot } from "react-dom/client"
// Before the screens, so that they measure the page after it has made space for the keyboard.
import "@/platform/keyboard"
import { returnFromSignIn } from "@/platform/links"
import { onConnectionChange } from "@/platform/network"
import { restart, restartForNewVersion } from "@/platform/updates"
import { StartFailure } from "./StartFailure"

const page = document.getElementById("root")!

const start = () =>
  Promise.all([loadShell(), import("@/platform/analytics"), loadLanguage()])
    .then(([{ App }, { Logger }]) => {
      const Root = Logger.wrapApp(App)
      createRoot(page).render(
        <StrictMode>
          <Root />
        </StrictMode>,
      )
    })
    .catch((failure: Error) => {
      // A newer version can take over while this one starts.
      if (restartForNewVersion()) return
      console.error(failure)
      createRoot(page).render(<StartFailure />)
      onConnectionChange((isConnected) => isConnected && restart())
    })

const loadShell = async () => {
  const shell = await import("./shell")
  shell.preloadFirstScreen().catch(console.warn)
  return shell
}

const loadLanguage = async () => {
  const { Localization } = await import("@/foundation/localization")
  // Where no language can be had, the first screen shows its English defaults.
  await Localization.setLocale().catch(console.warn)
}

if (!returnFromSignIn()) start()
