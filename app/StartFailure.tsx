import { findBestAvailableLanguage } from "@/platform/locale"
import { useIsConnected } from "@/platform/network"
import { firstTexts } from "./i18n/firstTexts"

/** Shown while the client itself can't be fetched, and with it all that draws its screens. */
export const StartFailure = () => {
  const isConnected = useIsConnected()
  const { languageTag } = findBestAvailableLanguage(Object.keys(firstTexts)) ?? FALLBACK
  const texts = firstTexts[languageTag]!
  return (
    <p role="alert" lang={languageTag} style={style}>
      {isConnected ? texts["general.error"] : `${texts["shared.waiting-for-network.title"]}…`}
    </p>
  )
}

const FALLBACK = { languageTag: "en" }

const style = { margin: "auto", padding: 24, font: "17px system-ui", textAlign: "center" } as const
