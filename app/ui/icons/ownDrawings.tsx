/*
 * Builds constant SVG drawings once, when the module loads. Some wrap the raw source of Phosphor
 * icons, and the others are drawn by hand as strokes or filled paths, in coordinates for the same
 * square of 256 units with its centre at 128. The plus circle and the dollar sign are private
 * pieces shared by several icons, so changing one changes all of its users, and each must be
 * declared before them.
 */
import prohibit from "@phosphor-icons/core/bold/prohibit-bold.svg?raw"
import warning from "@phosphor-icons/core/fill/warning-circle-fill.svg?raw"
import arrowsIn from "@phosphor-icons/core/regular/arrows-in-simple.svg?raw"
import arrowsOut from "@phosphor-icons/core/regular/arrows-out-simple.svg?raw"
import calendar from "@phosphor-icons/core/regular/calendar-blank.svg?raw"
import { inColor, line, picture, scaled } from "./drawing"

// Icons that the icon set doesn't have, drawn in the same style.

export const collapse = inColor("#8E8E93", picture(arrowsIn))
export const expand = inColor("#8E8E93", picture(arrowsOut))
export const banRed = inColor("#ff573b", picture(prohibit))
export const errorOrange = inColor("#ff573b", picture(warning))

/**
 * The walls start at y 98 because the roof's slope passes there: from 24,120 to 117,33 it has
 * reached about 97.5 at x 48.
 */
export const home = line(
  "M24 120 L117 33 A16 16 0 0 1 139 33 L232 120 M48 98 V208 A8 8 0 0 0 56 216 H200 A8 8 0 0 0 208 208 V98 M104 216 V168 A24 24 0 0 1 152 168 V216",
)
/**
 * The path itself runs around the door, from 96 to 160 along the bottom edge, so the door stays
 * open without a fill rule.
 */
export const homeFilled = (
  <path d="M219 109 L139 29 A16 16 0 0 0 117 29 L37 109 A16 16 0 0 0 32 120 V208 A16 16 0 0 0 48 224 H96 V168 A32 32 0 0 1 160 168 V224 H208 A16 16 0 0 0 224 208 V120 A16 16 0 0 0 219 109Z" />
)

/**
 * The arc of radius 96 leaves out the upper right of the circle, which makes room for the plus
 * centred on 208,48.
 */
const circleWithPlus = line("M152.8 35.3 A96 96 0 1 0 220.7 103.2 M208 20 V76 M180 48 H236")
export const emojiPlus = (
  <>
    {circleWithPlus}
    <circle cx="92" cy="108" r="12" />
    <circle cx="164" cy="108" r="12" />
    {line("M88 152 C98 170 113 176 128 176 C143 176 158 170 168 152")}
  </>
)

/**
 * A filled shape that already has its thickness, so it isn't passed through `line`. It reaches
 * from y 64 to 192, centred on 128.
 */
const dollar = (
  <path d="M168,148a28,28,0,0,1-28,28h-4v8a8,8,0,0,1-16,0v-8H104a8,8,0,0,1,0-16h36a12,12,0,0,0,0-24H116a28,28,0,0,1,0-56h4V72a8,8,0,0,1,16,0v8h16a8,8,0,0,1,0,16H116a12,12,0,0,0,0,24h24A28,28,0,0,1,168,148Z" />
)
export const moneyPlus = (
  <>
    {circleWithPlus}
    {dollar}
  </>
)
export const moneyBag = (
  <>
    {line(
      "M96 72 L79 39 A8 8 0 0 1 86 28 H170 A8 8 0 0 1 177 39 L160 72 M96 72 H160 C200 100 224 142 224 176 A48 48 0 0 1 176 224 H80 A48 48 0 0 1 32 176 C32 142 56 100 96 72Z",
    )}
    {scaled(dollar, 0.8, 148)}
  </>
)
export const calendarDollar = (
  <>
    {picture(calendar)}
    {scaled(dollar, 0.7, 152)}
  </>
)

export const hashtagSquare = line(
  "M48 40 H208 A8 8 0 0 1 216 48 V208 A8 8 0 0 1 208 216 H48 A8 8 0 0 1 40 208 V48 A8 8 0 0 1 48 40Z M112 76 L98 180 M158 76 L144 180 M80 106 H180 M76 150 H176",
)
/**
 * With the even-odd rule, the sign inside the square becomes a hole, and the cell in the middle of
 * the sign, lying within three outlines, is filled again.
 */
export const hashtagSquareFilled = (
  <path
    fillRule="evenodd"
    d="M48 32 H208 A16 16 0 0 1 224 48 V208 A16 16 0 0 1 208 224 H48 A16 16 0 0 1 32 208 V48 A16 16 0 0 1 48 32ZM103,72 121,72 118,97 146,97 149,72 167,72 164,97 188,97 186,115 162,115 158,141 182,141 180,159 156,159 153,184 135,184 138,159 110,159 107,184 89,184 92,159 68,159 70,141 94,141 98,115 74,115 76,97 100,97ZM116,115 144,115 140,141 112,141Z"
  />
)

/** An identity card with text on the left and a portrait on the right. */
export const patient = (
  <>
    {line(
      "M32 48 H224 A8 8 0 0 1 232 56 V200 A8 8 0 0 1 224 208 H32 A8 8 0 0 1 24 200 V56 A8 8 0 0 1 32 48Z M56 96 H104 M56 128 H104 M56 160 H104",
    )}
    <circle cx="168" cy="108" r="24" />
    <path d="M168 140 C190 140 206 154 208 172 A4 4 0 0 1 204 176 H132 A4 4 0 0 1 128 172 C130 154 146 140 168 140Z" />
  </>
)

/**
 * The heights of the dots must match those of the lines in the path below.
 */
export const suggestedMessages = (
  <>
    {[50, 102, 154, 206].map((y) => (
      <circle key={y} cx="32" cy={y} r="12" />
    ))}
    {line("M72 50 H152 M72 102 H232 M72 154 H152 M72 206 H232")}
  </>
)

/** The client's logo: a white speech bubble with a letter in the icon's colour. */
export const logo = (
  <g transform="matrix(0.75 0 0 0.75 -64 -67)">
    <path
      fill="#fff"
      d="M256 112c-91 0-160 58-160 132 0 42 22 79 57 103-1 20-10 42-25 58 32-2 61-14 82-33 15 3 30 4 46 4 91 0 160-58 160-132s-69-132-160-132z"
    />
    {line("M216 304V186h48a41 41 0 0 1 0 82h-48", 30)}
  </g>
)
