import { createContext, useContext } from "react"
import { DEFAULT_THEME, type ThemeName, themes } from "./themes"

export type ThemeContextValue = {
  /** Undefined outside of a provider. */
  name?: ThemeName
  /** Applies the theme and stores it on the device. */
  changeTheme: (name: ThemeName) => Promise<void>
}

export const ThemeContext = createContext<ThemeContextValue>({ changeTheme: async () => {} })

export const useTheme = (): ThemeContextValue => useContext(ThemeContext)

/** The default styles of the basic components in the current theme. */
export const useKitTheme = () => themes[useTheme().name ?? DEFAULT_THEME].kitTheme
