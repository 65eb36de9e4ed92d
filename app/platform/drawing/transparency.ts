/** The user finds it hard to read what lies over blurred or half-transparent grounds. */
export const isTransparencyReduced: boolean =
  globalThis.matchMedia?.("(prefers-reduced-transparency: reduce)").matches ?? false
