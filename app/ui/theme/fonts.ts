import "./fonts.css"
import type { Style } from "./styles"

const fontFamily = "Lato, System"

/**
 * The font for names in pickers. Browsers load it on first use. Until then, and for scripts that it
 * doesn't support, they show the system font.
 */
export const lato = {
  regular: { fontFamily, fontWeight: "400" },
  medium: { fontFamily, fontWeight: "500" },
  heavy: { fontFamily, fontWeight: "800" },
} satisfies Record<string, Style>
