import { type PropsWithChildren, useEffect } from "react"
import { Navigation } from "@/platform/navigation"
import { useLocale } from "@/ui/hooks"

/** Returns to the first screen when the language changes. */
export const IntlProvider = ({ children }: PropsWithChildren) => {
  const locale = useLocale()
  // biome-ignore lint/correctness/useExhaustiveDependencies: run after a change of the language
  useEffect(() => void Navigation.popToTop(), [locale])
  return children
}
