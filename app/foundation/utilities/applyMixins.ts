type Class = { prototype: object }

/**
 * Gives the target the methods and accessors of each group; of two with the same name the last wins.
 * Only what stands on a class's prototype is taken: no static members, no fields, no constructors.
 */
export const applyMixins = (target: Class, groups: readonly Class[]): void => {
  for (const { prototype } of groups) {
    const { constructor: _, ...members } = Object.getOwnPropertyDescriptors(prototype)
    Object.defineProperties(target.prototype, members)
  }
}
