import { buildKitTheme, type KitTheme } from "./kitTheme"
import { setThemeVariables } from "./styles"
import { type ThemeVariables, themeVariables } from "./variables"

export const themeName = { dark: "DARK", light: "LIGHT" } as const
export type ThemeName = (typeof themeName)[keyof typeof themeName]

export const DEFAULT_THEME = themeName.light

export type Theme = {
  id: ThemeName
  variables: ThemeVariables
  kitTheme: KitTheme
}

const buildTheme = (id: ThemeName): Theme => ({
  id,
  variables: themeVariables,
  kitTheme: buildKitTheme(themeVariables),
})

/** Both look the same, because there is no dark palette yet. */
export const themes: Record<ThemeName, Theme> = {
  LIGHT: buildTheme(themeName.light),
  DARK: buildTheme(themeName.dark),
}

// Components outside of the provider, such as the crash screen, need the variables too.
setThemeVariables(themeVariables)
