/*
 * Loads the stored theme through `useEffectTheme` and shares its name and `changeTheme` by
 * context.
 */
import "./page.css"
import { type PropsWithChildren, useCallback, useMemo } from "react"
import { STORAGE_KEY_THEME } from "@/foundation"
import { Storage } from "@/platform/storage"
import { setThemeVariables } from "./styles"
import { ThemeContext } from "./ThemeContext"
import { type ThemeName, themes } from "./themes"
import { useEffectTheme } from "./useEffectTheme"

/**
 * Provides the theme to all components. It renders nothing until the stored theme has been read.
 */
export const ThemeProvider = ({ children }: PropsWithChildren) => {
  const [{ name: current, loaded }, setState] = useEffectTheme()
  const changeTheme = useCallback(
    async (name: ThemeName) => {
      if (name === current) return
      // Stored first: if this rejects, the shown theme stays as it was.
      await Storage.setItem(STORAGE_KEY_THEME, name)
      // Clears the cached styles, so it must run before the state change renders the components
      // again.
      setThemeVariables(themes[name].variables)
      setState({ name, loaded: true })
    },
    [current, setState],
  )
  // Consumers render again only when the theme changes.
  const context = useMemo(() => ({ name: current, changeTheme }), [current, changeTheme])
  return loaded && <ThemeContext value={context}>{children}</ThemeContext>
}
