import { isIOS } from "./device"

/** The size of text that the user has set for the device or the browser; 1 is the normal size. */
export const getFontScale = (): number => {
  if (typeof document === "undefined") return 1
  const sample = document.createElement("span")
  // Apple's browsers give the device's setting only to its own text styles.
  sample.style.font = isIOS ? "-apple-system-body" : "medium sans-serif"
  document.documentElement.append(sample)
  const size = Number.parseFloat(getComputedStyle(sample).fontSize)
  sample.remove()
  return size / (isIOS ? 17 : 16) || 1
}
