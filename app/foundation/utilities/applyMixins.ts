type Class = new () => object

/**
 * Gives the target the methods and accessors of each group. If two groups have a member of the same
 * name, the last group wins. Static members, fields and constructors are not copied.
 */
export const applyMixins = (target: Class, groups: readonly Class[]): void => {
  for (const { prototype } of groups) {
    const { constructor: _, ...members } = Object.getOwnPropertyDescriptors(prototype)
    Object.defineProperties(target.prototype, members)
  }
}

/** A new class with the methods and accessors of all groups, see `applyMixins`. */
export const combineClasses = <const Groups extends readonly Class[]>(
  groups: Groups & Distinct<Groups>,
): (new () => Members<Groups>) => {
  class Combined {}
  applyMixins(Combined, groups)
  return Combined as new () => Members<Groups>
}

type Members<Groups> = Groups extends readonly [new () => infer First, ...infer Others]
  ? First & Members<Others>
  : unknown

/** The compiler names the members that would replace one of another group. */
type Distinct<Groups> = [Repeated<Groups>] extends [never]
  ? unknown
  : `${Repeated<Groups>} is in two groups`

type Repeated<Groups> = Groups extends readonly [new () => infer First, ...infer Others]
  ? (keyof First & keyof Members<Others> & string) | Repeated<Others>
  : never
