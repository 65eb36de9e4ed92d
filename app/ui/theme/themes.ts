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

/** Both look the same: there is no dark palette yet. */
export const themes: Record<ThemeName, Theme> = {
  LIGHT: buildTheme(themeName.light),
  DARK: buildTheme(themeName.dark),
}

// What is drawn outside a provider, such as the screen that tells of a crash, has a look too.
setThemeVariables(themeVariables)
