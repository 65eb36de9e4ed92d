import { isIOS } from "./device"

/** The text size that the user has set for the device or the browser; 1 is the normal size. */
export const getFontScale = (): number => {
  if (typeof document === "undefined") return 1
  const sample = document.createElement("span")
  // On iOS only the system's own text styles follow the device's setting.
  sample.style.font = isIOS ? "-apple-system-body" : "medium sans-serif"
  document.documentElement.append(sample)
  const size = Number.parseFloat(getComputedStyle(sample).fontSize)
  sample.remove()
  return size / (isIOS ? 17 : 16) || 1
}
