import handWithHeart from "@phosphor-icons/core/duotone/hand-heart-duotone.svg?raw"
import sparkle from "@phosphor-icons/core/duotone/sparkle-duotone.svg?raw"
import people from "@phosphor-icons/core/duotone/users-three-duotone.svg?raw"
import { getThemeValue } from "@/foundation"
import { Svg } from "@/platform/drawing"

/** The two-tone drawings of the icon set consist of a pale background and the lines above it. */
const drawing = (file: string) => {
  const [background, lines] = [...file.matchAll(/ d="([^"]+)"/g)].map(([, d]) => d)
  return () => (
    <Svg
      width={100}
      height={100}
      viewBox="0 0 256 256"
      fill={String(getThemeValue("$primaryColor"))}
    >
      <path d={background} opacity={0.2} />
      <path d={lines} />
    </Svg>
  )
}

export const Community = drawing(people)
export const Followers = drawing(handWithHeart)
export const Uniqueness = drawing(sparkle)
