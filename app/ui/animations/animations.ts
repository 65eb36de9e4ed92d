import { Dimensions } from "react-native"
import type { Frame } from "@/platform/animations"

const HEIGHT = Math.round(Dimensions.get("window").height)

const hidden = (translateY: number): Frame => ({
  scale: 0,
  zIndex: -1,
  opacity: 0,
  maxHeight: 0,
  translateY,
})
const shown = (maxHeight: number): Frame => ({
  scale: 1,
  zIndex: 1,
  opacity: 1,
  maxHeight,
  translateY: 0,
})

/**
 * For panels and banners that push their neighbours aside, by animating `maxHeight`. An exit is
 * named after the entrance that it reverses: `slideOutDown` moves up, to where `slideInUp` came
 * from.
 */
export const AnimationPresets = {
  slideInUp: [hidden(-100), { at: 0.01, scale: 1 }, shown(300)],
  slideOutUp: [shown(300), { at: 0.99, scale: 1 }, hidden(100)],
  fadeOutDown: [
    { zIndex: 1, opacity: 1, translateY: 0 },
    { zIndex: -1, opacity: 0, translateY: 100 },
  ],
  slideInDown: [hidden(100), { at: 0.1, zIndex: -1 }, { at: 0.75, scale: 1 }, shown(300)],
  slideOutDown: [shown(300), { at: 0.99, scale: 1 }, hidden(-100)],
  slideInDownBig: [hidden(100), { at: 0.01, scale: 1 }, shown(500)],
  slideInUpBig: [hidden(-100), { at: 0.01, scale: 1 }, shown(500)],
  slideInUpFull: [hidden(-100), { at: 0.01, scale: 1 }, shown(HEIGHT)],
  slideInDownFull: [hidden(100), { at: 0.01, scale: 1 }, shown(HEIGHT)],
  slideOutDownBig: [shown(500), { at: 0.1, zIndex: -1 }, { at: 0.75, scale: 1 }, hidden(-100)],
} satisfies Record<string, readonly Frame[]>

const fade = (from: Frame, to: Frame) => [
  { opacity: 0, ...from },
  { opacity: 1, ...to },
]

export const animations = {
  fadeIn: fade({}, {}),
  fadeOut: fade({}, {}).reverse(),
  fadeInUp: fade({ translateY: 100 }, { translateY: 0 }),
  /** The opacity starts above 0. Otherwise, a field that takes the focus would lose it. */
  fadeInUpFocused: fade({ opacity: 0.01, translateY: 100 }, { translateY: 0 }),
  fadeInDown: fade({ translateY: -100 }, { translateY: 0 }),
  fadeOutUp: fade({ translateY: -100 }, { translateY: 0 }).reverse(),
  bounceIn: [
    { opacity: 0, scale: 0.3 },
    { at: 0.2, scale: 1.1 },
    { at: 0.4, scale: 0.9 },
    { at: 0.6, opacity: 1, scale: 1.03 },
    { at: 0.8, scale: 0.97 },
    { opacity: 1, scale: 1 },
  ],
  fadeOutDownBig: fade({ translateY: 500 }, { translateY: 0 }).reverse(),
  ...AnimationPresets,
} satisfies Record<string, readonly Frame[]>

export type AnimationName = keyof typeof animations
