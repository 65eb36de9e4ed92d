import { type PropsWithChildren, useEffect } from "react"
import { useLocale } from "@/data/hooks"
import { Navigation } from "@/platform/navigation"

/** Leads back to the first screen when the language changes. */
export const IntlProvider = ({ children }: PropsWithChildren) => {
  const locale = useLocale()
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new language is what matters
  useEffect(() => void Navigation.popToTop(), [locale])
  return children
}
