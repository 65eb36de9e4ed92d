import { isIOS, pushStatusBarColor } from "@/platform/device"
import { noop } from "./asynchronous"

/** Adds `amount` to each channel of a colour ("#rrggbb"). Negative amounts make it darker. */
export const lightenDarkenColor = (color: string, amount: number): string => {
  const channels = channelsOf(color).map((channel) =>
    Math.min(255, Math.max(0, channel + amount))
      .toString(16)
      .padStart(2, "0"),
  )
  return (color.startsWith("#") ? "#" : "") + channels.join("")
}

/** Whether text on the colour ("#rrggbb" or "#rgb") should be light. */
export const isColorDark = (color: string): boolean => {
  const [red = 0, green = 0, blue = 0] = channelsOf(color).map((channel) => {
    const part = channel / 255
    return part <= 0.03928 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4
  })
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue <= 0.4
}

/**
 * Colours the status bar until the returned function is called. Only iOS shows the page below the
 * bar.
 */
export const setStatusBarColor = (color?: string): (() => void) =>
  isIOS && color ? pushStatusBarColor(color) : noop

const channelsOf = (color: string): number[] => {
  const digits = color.replace("#", "")
  const size = digits.length === 3 ? 1 : 2
  return [0, 1, 2].map((index) => {
    const channel = digits.slice(index * size, (index + 1) * size)
    return Number.parseInt(size === 1 ? channel + channel : channel, 16)
  })
}
