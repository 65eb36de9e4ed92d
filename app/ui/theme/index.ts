export { lato } from "./fonts"
export { filled, outlined } from "./forcedColors"
export type { KitTheme } from "./kitTheme"
export type {
  CreatedStyle,
  Style,
  StyleBlocks,
  StyleOverride,
} from "./styles"
export { ThemeContext, type ThemeContextValue, useKitTheme, useTheme } from "./ThemeContext"
export { ThemeProvider } from "./ThemeProvider"
export { DEFAULT_THEME, type Theme, type ThemeName, themeName, themes } from "./themes"
export { type ThemeState, useEffectTheme } from "./useEffectTheme"
export { type StyleFactory, useStyles } from "./useStyles"
export { palette, type ThemeVariables } from "./variables"
