/** The user's system setting for less transparency, which makes texts easier to read. */
export const isTransparencyReduced: boolean =
  globalThis.matchMedia?.("(prefers-reduced-transparency: reduce)").matches ?? false
