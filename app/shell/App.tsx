import { useEffect, useState } from "react"
import { Localization } from "@/foundation"
import { AlertHost } from "@/platform/dialogs"
import { LoadingScreen } from "./LoadingScreen"

export const App = () => {
  const [, setLanguage] = useState(Localization.getLocale())
  useEffect(() => {
    const subscription = Localization.onLocalizationChanged(setLanguage)
    return () => subscription.remove()
  }, [])
  return (
    <>
      <LoadingScreen />
      <AlertHost />
    </>
  )
}
