import { View, type ViewProps } from "react-native"

/** Fills its background with a gradient, by default from top to bottom. */
export const LinearGradient = ({
  colors,
  start = { x: 0, y: 0 },
  end = { x: 0, y: 1 },
  style,
  ...rest
}: LinearGradientProps) => {
  const across = sideOf(end.x - start.x, "left", "right")
  const along = sideOf(end.y - start.y, "top", "bottom")
  const backgroundImage = `linear-gradient(to ${along} ${across}, ${colors.join(", ")})`
  return <View {...rest} style={[{ backgroundImage } as ViewProps["style"], style]} />
}

export type LinearGradientProps = ViewProps & {
  colors: readonly string[]
  /**
   * The side or corner where the gradient starts and ends: 0 is left or top, 1 is right or bottom.
   */
  start?: Point
  end?: Point
}

type Point = { x: number; y: number }

const sideOf = (distance: number, back: string, forth: string) =>
  distance === 0 ? "" : distance < 0 ? back : forth
