/** A touch that begins on a slider must only move the slider. */
export const isOnSlider = ({ target }: Event): boolean =>
  target instanceof Element && Boolean(target.closest("input[type=range]"))
