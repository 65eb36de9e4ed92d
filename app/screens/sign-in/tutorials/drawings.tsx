import handWithHeart from "@phosphor-icons/core/duotone/hand-heart-duotone.svg?raw"
import sparkle from "@phosphor-icons/core/duotone/sparkle-duotone.svg?raw"
import people from "@phosphor-icons/core/duotone/users-three-duotone.svg?raw"
import { getThemeValue } from "@/foundation"
import { Svg } from "@/platform/drawing"

/** A pale ground and the lines over it, as the files of the icon set's two-tone drawings hold them. */
const drawing = (file: string) => {
  const [ground, lines] = [...file.matchAll(/ d="([^"]+)"/g)].map(([, d]) => d)
  return () => (
    <Svg
      width={100}
      height={100}
      viewBox="0 0 256 256"
      fill={String(getThemeValue("$primaryColor"))}
    >
      <path d={ground} opacity={0.2} />
      <path d={lines} />
    </Svg>
  )
}

export const Community = drawing(people)
export const Followers = drawing(handWithHeart)
export const Uniqueness = drawing(sparkle)
