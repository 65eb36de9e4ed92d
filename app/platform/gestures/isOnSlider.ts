/** A finger that begins on a slider moves only that. */
export const isOnSlider = ({ target }: Event): boolean =>
  target instanceof Element && Boolean(target.closest("input[type=range]"))
