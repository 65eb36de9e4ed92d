/**
 * Defines the colours and font sizes that styles refer to by their `$` names.
 */
export const palette = {
  $primaryColor: "#d81b5d",
  $highlightColor: "#F2E9F7",
  $secondaryColor: "#4f3752",
  $tertiaryColor: "#1a47ff",
  $darkColor: "#001221",
  $darkColor2: "#1D031E",
  $lightColor: "#f2F9ff",
  $neutralColor: "#8e8e93",
  $neutralColor2: "#929297",
  $neutralColor3: "#E2DCE6",
  $neutralLighterColor: "#c5c2c7",
  $neutralLightestColor: "#f4f2f5",
  $successColor: "#01bf55",
  $errorColor: "#ff573b",
  $warningColor: "#ffc800",
  $headerColor: "#fff",
  $vividBlueColor: "#1a47ff",
  $toolbarColor: "#001221",
}

/**
 * Font sizes are unscaled here. With a `SCALE` of 2, `createStyle` turns 13 into "26px".
 */
export const themeVariables = {
  ...palette,
  $epicTinyFontSize: 10,
  $tinyFontSize: 12,
  $smallFontSize: 13,
  $smallUpFontSize: 14,
  $middleDownFontSize: 15,
  $middleFontSize: 16,
  $bigFontSize: 17,
  $largeFontSize: 18,
  $extraLargeFontSize: 24,
  $epicLargeFontSize: 32,
}

/**
 * `Style` accepts these keys as values, so renaming one breaks the types of styles that use it.
 */
export type ThemeVariables = typeof themeVariables
