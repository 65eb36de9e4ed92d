import { StrictMode } from "react"
import { createRoot } from "react-dom/client"
import { returnFromSignIn } from "@/platform/links"
import { restartForMissingFile } from "@/platform/updates"

const page = document.getElementById("root")!

const start = () =>
  Promise.all([import("./shell"), import("@/platform/analytics"), import("@/foundation")])
    .then(async ([{ App }, { Logger }, { Localization }]) => {
      // Where no language can be had, the first screen shows its English defaults.
      await Localization.setLocale().catch(console.warn)
      const Root = Logger.wrapApp(App)
      createRoot(page).render(
        <StrictMode>
          <Root />
        </StrictMode>,
      )
    })
    .catch((failure: Error) => {
      // A newer version can take over while this one starts.
      if (!restartForMissingFile()) page.textContent = failure.message
    })

if (!returnFromSignIn()) start()
