import { createRoot } from "react-dom/client"
import { returnFromSignIn } from "@/platform/links"

const page = document.getElementById("root")!

/** The page shows a picture of the first screen until the client's code is there. */
const start = () =>
  Promise.all([import("./shell"), import("@/foundation/localization")])
    .then(async ([{ App }, { Localization }]) => {
      // Where no language can be had, the first screen shows its English defaults.
      await Localization.setLocale().catch(console.warn)
      createRoot(page).render(<App />)
    })
    .catch((failure: Error) => {
      page.textContent = failure.message
    })

if (!returnFromSignIn()) start()
