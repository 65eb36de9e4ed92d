/*
 * Draws two round flags as SVG shapes on the icon grid of 256 by 256, centred on 128, 128. One is
 * built from stripes whose ends follow the circle, so no clip path is needed, and the other from
 * stars joined into a single path. Every shape sets its own fill, so the colour given to an icon
 * doesn't change the flags. Both are built once when the module loads and are then shared by all
 * places that show them.
 */
import type { Drawing } from "./drawing"

/**
 * The disc spans 24 to 232 on the grid, which leaves a margin of 24 on each side. The discs and
 * the ends of the stripes share this radius. If they differed, stripes would stick out of the disc
 * or stop short of its edge.
 */
const RADIUS = 104

/** A stripe through the centre of a round flag. `half` is half its width, `turn` is in degrees. */
const stripe = (half: number, turn: number, color: string): Drawing => {
  // The height at which the stripe's edge meets the circle, by Pythagoras. For a half width of 32
  // the distance from the centre is √(10816 - 1024) ≈ 98.95, so `top` is about 29.05. A half width
  // above the radius would give NaN and an invalid path.
  const top = 128 - Math.sqrt(RADIUS ** 2 - half ** 2)
  // The bottom is the top mirrored at the centre line: 256 - 29.05 = 226.95 in the same example.
  const [left, right, bottom] = [128 - half, 128 + half, 256 - top]
  // The flags after the radii and the rotation choose the short arc, drawn clockwise. The path
  // runs left to right over the top and right to left along the bottom, so the same flags make
  // both ends bulge outwards.
  const arc = `A${RADIUS} ${RADIUS} 0 0 1`
  return (
    <path
      fill={color}
      transform={`rotate(${turn} 128 128)`}
      d={`M${left} ${top} ${arc} ${right} ${top} V${bottom} ${arc} ${left} ${bottom}Z`}
    />
  )
}

/**
 * Later shapes cover earlier ones, so the order matters: the diagonals come first, the upright
 * cross lies over them, and each red stripe follows the wider white one that forms its border. On
 * the diagonals, half widths of 18 and 7 leave 11 of white on each side of the red. On the cross,
 * 32 and 19 leave 13.
 */
export const english = (
  <>
    <circle cx="128" cy="128" r={RADIUS} fill="#012169" />
    {stripe(18, 45, "#fff")}
    {stripe(18, -45, "#fff")}
    {stripe(7, 45, "#c8102e")}
    {stripe(7, -45, "#c8102e")}
    {stripe(32, 0, "#fff")}
    {stripe(32, 90, "#fff")}
    {stripe(19, 0, "#c8102e")}
    {stripe(19, 90, "#c8102e")}
  </>
)

/**
 * Returns the path data of a five-pointed star around x, y with one tip pointing straight up.
 * `radius` reaches to the tips.
 */
const star = (x: number, y: number, radius: number): string => {
  // Ten points, 36 degrees apart, alternate between the five tips and the five notches.
  const points = Array.from({ length: 10 }, (_, index) => {
    // Even indexes are tips at the full radius, odd ones are notches at 0.38 of it. That is close
    // to the ratio at which the edges of a regular star lie in straight lines.
    const [angle, distance] = [(index * Math.PI) / 5, index % 2 ? radius * 0.38 : radius]
    // The angle starts at the top and runs clockwise, so sine gives x and cosine gives y,
    // subtracted because y grows downwards in SVG. For a star at 96, 116 with radius 42, the first
    // point is 96.0 74.0 and the second, at a distance of 15.96, is 105.4 103.1.
    return `${(x + distance * Math.sin(angle)).toFixed(1)} ${(y - distance * Math.cos(angle)).toFixed(1)}`
  })
  // Each star starts with its own move command and closes itself. Several stars can therefore be
  // joined into one path without lines between them.
  return `M${points.join("L")}Z`
}

/**
 * One large star and four small ones to its right, all upright. Their strings are joined without a
 * separator, which works because each begins with a move command, and one path element then fills
 * all five.
 */
export const chinese = (
  <>
    <circle cx="128" cy="128" r={RADIUS} fill="#ee1c25" />
    <path
      fill="#ffde00"
      d={[
        star(96, 116, 42),
        star(150, 66, 14),
        star(176, 92, 14),
        star(176, 128, 14),
        star(150, 156, 14),
      ].join("")}
    />
  </>
)
