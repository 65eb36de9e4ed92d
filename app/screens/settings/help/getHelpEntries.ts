import { APP, AppProvider, FAQ_URL, UserType } from "@/foundation"

export type HelpEntry = "onboarding" | "faq" | "terms" | "privacy" | "baa" | "chat"

/** In the medical edition, only doctors have an onboarding, and everybody can reach the support. */
export const getHelpEntries = (
  viewerType: UserType | undefined,
  edition = APP,
  hasFaq = Boolean(FAQ_URL),
): HelpEntry[] => {
  const isMedical = edition === AppProvider.YULP
  const hasOnboarding =
    edition === AppProvider.PELNO || (isMedical && viewerType === UserType.DOCTOR)
  return [
    ...(hasOnboarding ? (["onboarding"] as const) : []),
    ...(hasFaq ? (["faq"] as const) : []),
    "terms",
    "privacy",
    ...(isMedical ? (["baa", "chat"] as const) : []),
  ]
}
