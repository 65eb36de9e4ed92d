import type { StyleBlocks } from "@/ui"

const fading = { transitionProperty: "opacity, visibility", transitionDuration: "300ms" }

/** For what a tap shows and hides. With `opacity` alone, hidden buttons could still be pressed. */
export const fadingBlocks = {
  shown: { ...fading, opacity: 1 },
  hidden: { ...fading, opacity: 0, visibility: "hidden" },
} satisfies StyleBlocks
