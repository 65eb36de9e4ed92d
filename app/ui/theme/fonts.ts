import "./fonts.css"
import type { Style } from "./styles"

const fontFamily = "Lato, System"

/**
 * The typeface of names in pickers. It is fetched when first drawn, while the device's own font
 * stands in; so it does for scripts that it lacks.
 */
export const lato = {
  regular: { fontFamily, fontWeight: "400" },
  medium: { fontFamily, fontWeight: "500" },
  heavy: { fontFamily, fontWeight: "800" },
} satisfies Record<string, Style>
