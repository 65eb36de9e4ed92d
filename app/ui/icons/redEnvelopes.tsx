/*
 * Draws the envelope both as plain icons, stroked or filled, and as coloured pictures in which
 * `paper` lays a print over a sheet of fixed colour.
 */
import { BOLD, type Drawing, line } from "./drawing"

// Gifts of money come in a red envelope with a golden seal.

const OUTLINE =
  "M72 24 H184 A16 16 0 0 1 200 40 V216 A16 16 0 0 1 184 232 H72 A16 16 0 0 1 56 216 V40 A16 16 0 0 1 72 24Z"
/**
 * The circle consists of two half arcs, since SVG omits an arc that ends where it starts.
 */
const SEALED = `${OUTLINE} M56 76 Q76 96 100 104 M156 104 Q180 96 200 76 M156 112 A28 28 0 1 1 100 112 A28 28 0 1 1 156 112Z`

export const redEnvelope = line(SEALED)
export const redEnvelopeBold = line(SEALED, BOLD)
export const redEnvelopeFilled = (
  <path
    fillRule="evenodd"
    d="M68 16 H188 A20 20 0 0 1 208 36 V220 A20 20 0 0 1 188 240 H68 A20 20 0 0 1 48 220 V36 A20 20 0 0 1 68 16Z M48 68 Q68 92 93 101 L90 116 Q68 109 48 90Z M208 68 Q188 92 163 101 L166 116 Q188 109 208 90Z M168 112 A40 40 0 1 0 88 112 A40 40 0 1 0 168 112Z M152 112 A24 24 0 1 1 104 112 A24 24 0 1 1 152 112Z"
  />
)

const RED = "#e23b41"
const DARK_RED = "#b9242f"
const GOLD = "#ffc800"

const paper = (color: string, print: Drawing): Drawing => (
  <>
    <rect x="48" y="16" width="160" height="224" rx="20" fill={color} />
    {print}
  </>
)

/**
 * The flap repeats the paper's rounded top corners. Its curve is lowest at y 106 (half of 72 plus
 * half of 140), where the seal has its centre.
 */
const seal = (
  <>
    <path
      fill={DARK_RED}
      d="M68 16 H188 A20 20 0 0 1 208 36 V72 Q128 140 48 72 V36 A20 20 0 0 1 68 16Z"
    />
    <circle cx="128" cy="106" r="30" fill={GOLD} />
  </>
)

export const envelopeFront = paper(
  RED,
  <>
    {seal}
    {line("M120 98 H136 V114 H120Z", 8, DARK_RED)}
  </>,
)
/**
 * The colours are swapped here: the folds are lighter than the paper.
 */
export const envelopeBack = paper(
  DARK_RED,
  line("M56 28 L118 94 A14 14 0 0 0 138 94 L200 28 M56 228 L104 164 M200 228 L152 164", 10, RED),
)
export const envelopeCover = paper(
  RED,
  <>
    <circle cx="128" cy="104" r="44" fill={GOLD} />
    {line("M72 200 Q92 172 112 200 T152 200 T184 200", 12, GOLD)}
  </>,
)
export const envelopePreview = paper(RED, seal)
