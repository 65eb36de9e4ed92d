/*
 * Draws the scene in a space of 390 by 464 units, in which later shapes cover earlier ones. The
 * legs, the cone and the toolbox all end at 464, and `xMidYMax` aligns that edge with the bottom
 * of the view, so they stand on whatever lies below. Spare height stays empty above the board.
 */
import { Svg } from "@/platform/drawing"
import { icons } from "../../icons"

/**
 * A board behind a barrier. The sign on the board shows whether the client or the service has
 * failed.
 */
export const MaintenancePicture = ({ isOwnFault }: { isOwnFault: boolean }) => (
  <Svg width="100%" height="100%" viewBox="0 0 390 464" preserveAspectRatio="xMidYMax meet">
    <circle cx="195" cy="230" r="186" fill="#f2e9f7" />
    <path d="M112 250V464M278 250V464" stroke="#4f3752" strokeWidth="14" />
    <rect x="56" y="40" width="278" height="220" rx="18" fill="#d81b5d" />
    {isOwnFault ? (
      <>
        <circle cx="195" cy="150" r="70" fill="rgb(173, 21, 74)" />
        <Sign size={70} color="#d81b5d" drawing={icons.logo} />
      </>
    ) : (
      <Sign size={65} color="#fff" drawing={icons.repair} />
    )}

    <rect x="40" y="330" width="310" height="40" rx="8" fill="#ffc800" />
    <path
      fill="#4f3752"
      d="M72 330H104L80 370H48ZM136 330H168L144 370H112ZM200 330H232L208 370H176ZM264 330H296L272 370H240ZM328 330H342A8 8 0 0 1 350 338V346L336 370H304Z"
    />

    <path fill="#ff573b" d="M52 390H68L92 452H28Z" />
    <path fill="#fff" d="M45 408H75L81 424H39Z" />
    <rect x="18" y="452" width="84" height="12" rx="4" fill="#ff573b" />

    <path
      d="M318 416V406A8 8 0 0 1 326 398H346A8 8 0 0 1 354 406V416"
      fill="none"
      stroke="#3f3d56"
      strokeWidth="8"
    />
    <rect x="294" y="416" width="84" height="48" rx="8" fill="#8e8e93" />
    <path fill="#3f3d56" d="M294 432H378V440H294ZM326 428H346V446H326Z" />
  </Svg>
)

/**
 * Centres a drawing of 256 by 256 units on the board at (195, 150). The transforms apply from
 * right to left: the middle moves to the origin, is scaled there, then moves to its place. A size
 * of 70 covers 160 to 230 across and 115 to 185 down. `color` serves shapes that use
 * `currentColor`.
 */
const Sign = ({ size, color, drawing }: { size: number; color: string; drawing: Drawing }) => (
  <g
    fill={color}
    color={color}
    transform={`translate(195 150) scale(${size / 256}) translate(-128 -128)`}
  >
    {drawing}
  </g>
)

type Drawing = (typeof icons)[keyof typeof icons]
