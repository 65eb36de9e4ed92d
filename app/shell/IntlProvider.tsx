import { type PropsWithChildren, useEffect } from "react"
import { useLocale } from "@/data/hooks"
import { Navigation } from "@/platform/navigation"

/** Returns to the first screen when the language changes. */
export const IntlProvider = ({ children }: PropsWithChildren) => {
  const locale = useLocale()
  // biome-ignore lint/correctness/useExhaustiveDependencies: run after a change of the language
  useEffect(() => void Navigation.popToTop(), [locale])
  return children
}
