/*
 * Turns theme variables into plain default styles for the basic components. `themes.ts` calls the
 * builder once for each theme, and `useKitTheme` returns the result for the current one. The
 * values are read during that call, so a later `setThemeVariables` doesn't change them. The two
 * largest headings get a string from `fitting`: if `SCALE` is 1, `min(32px, 12vw)` gives 32px in a
 * window of 400px, but 28.8px in one of 240px. `createStyle` scales only numbers, so it leaves
 * such a string alone.
 */
import { SCALE } from "@/foundation"
import type { Style } from "./styles"
import type { ThemeVariables } from "./variables"

/** Default styles of the basic components. Callers can override them. */
export const buildKitTheme = (variables: ThemeVariables) => ({
  colors: {
    primary: variables.$primaryColor,
    secondary: variables.$secondaryColor,
    success: variables.$successColor,
    error: variables.$errorColor,
    warning: variables.$warningColor,
  },
  Avatar: {
    containerStyle: { borderRadius: 4 } satisfies Style,
    overlayContainerStyle: {
      borderRadius: 4,
      backgroundColor: variables.$primaryColor,
      overflow: "hidden",
    } satisfies Style,
    titleStyle: { color: "#fff" } satisfies Style,
  },
  Button: {
    buttonStyle: { borderRadius: 0 } satisfies Style,
  },
  ButtonGroup: {
    containerBorderRadius: 0,
    containerStyle: {
      marginTop: 0,
      marginRight: 0,
      marginBottom: 0,
      marginLeft: 0,
      borderWidth: 0,
      shadowColor: "rgba(26, 43, 62, 0.18)",
      shadowOffset: { width: 0, height: -1 },
      shadowRadius: 1,
      shadowOpacity: 1,
      overflow: "visible",
    } satisfies Style,
    textStyle: { color: variables.$primaryColor } satisfies Style,
  },
  Overlay: {
    borderRadius: 6,
    windowBackgroundColor: "rgba(0, 0, 0, 0.2)",
  },
  Input: {
    fontSize: variables.$middleFontSize,
    placeholderTextColor: variables.$neutralLighterColor,
    inputContainerStyle: {
      borderBottomWidth: 1,
      borderBottomColor: variables.$neutralLighterColor,
    } satisfies Style,
  },
  Text: {
    h1Style: {
      fontSize: fitting(variables.$epicLargeFontSize, 12),
      letterSpacing: -0.72,
    } satisfies Style,
    h3Style: {
      fontSize: fitting(variables.$extraLargeFontSize, 9),
      letterSpacing: -0.48,
    } satisfies Style,
    h4Style: {
      fontSize: variables.$largeFontSize,
      letterSpacing: -0.36,
      fontWeight: "normal",
    } satisfies Style,
  },
})

/** Limits the growth with the text size, so that a long word fits in a line. */
const fitting = (size: number, widest: number) => `min(${size * SCALE}px, ${widest}vw)` as const

/**
 * Follows the builder, so a new entry there needs no change here. `satisfies` checks the styles
 * but keeps their exact properties.
 */
export type KitTheme = ReturnType<typeof buildKitTheme>
