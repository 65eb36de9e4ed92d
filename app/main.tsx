import { StrictMode } from "react"
import { createRoot } from "react-dom/client"
// Not from its index, which would load more than this page needs to start.
import { ignoreSecondTaps } from "@/platform/inputs/ignoreSecondTaps"
// Before the screens, so that they measure the page after it has made space for the keyboard.
import { keepFocus, markKeyboardUse } from "@/platform/keyboard"
import { returnFromSignIn } from "@/platform/links"
import { findBestAvailableLanguage } from "@/platform/locale"
import { onConnectionChange } from "@/platform/network"
import { restart, restartForNewVersion } from "@/platform/updates"
import { catalogs } from "./i18n"
import { StartFailure } from "./StartFailure"

keepFocus()
markKeyboardUse()
ignoreSecondTaps()
const root = createRoot(document.getElementById("root")!)

const start = () =>
  Promise.all([loadShell(), loadLanguage()])
    .then(([{ Root, firstScreen }]) =>
      root.render(
        <StrictMode>
          <Root firstScreen={firstScreen} onLoadingFailure={fail} />
        </StrictMode>,
      ),
    )
    .catch(fail)

const fail = async (failure: unknown) => {
  // A newer version can take over while this one starts.
  if (await restartForNewVersion()) return
  console.error(failure)
  root.render(<StartFailure />)
  onConnectionChange((isConnected) => isConnected && restart())
}

const loadShell = async () => {
  const { App, Logger, findFirstScreen } = await import("./shell")
  return { Root: Logger.wrapApp(App), firstScreen: await findFirstScreen() }
}

const loadLanguage = async () => {
  // Fetch the texts together with the code. The user may have chosen another language, though.
  const device = findBestAvailableLanguage(Object.keys(catalogs))
  catalogs[device?.languageTag ?? "en"]?.().catch(() => {})
  const { Localization } = await import("@/foundation/localization")
  await Localization.setLocale()
}

if (!returnFromSignIn()) start()
