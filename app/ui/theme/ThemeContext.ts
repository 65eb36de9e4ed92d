import { createContext, useContext } from "react"
import { DEFAULT_THEME, type ThemeName, themes } from "./themes"

export type ThemeContextValue = {
  /** Absent outside a provider. */
  name?: ThemeName
  /** Resolves when the theme is in force, and is remembered on this device. */
  changeTheme: (name: ThemeName) => Promise<void>
}

export const ThemeContext = createContext<ThemeContextValue>({ changeTheme: async () => {} })

export const useTheme = (): ThemeContextValue => useContext(ThemeContext)

/** How the kit's own elements look in the theme in force. */
export const useKitTheme = () => themes[useTheme().name ?? DEFAULT_THEME].kitTheme
