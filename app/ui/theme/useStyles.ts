import { useMemo } from "react"
import { flattenStyles, getThemeValue, safeJSONStringify, separateStyles } from "@/foundation"
import {
  type CreatedStyle,
  createStyle,
  type Style,
  type StyleBlocks,
  type StyleOverride,
} from "./styles"
import { useTheme } from "./ThemeContext"
import { themeName } from "./themes"

/**
 * The styles of a component. This is how one is written:
 *
 * ```tsx
 * export const Price = memo(({ amount, isOld = false, containerStyle, ...rest }: PriceProps) => {
 *   const [styles] = useStyles([blocks, { containerStyle }])
 *   return (
 *     <View style={styles.containerStyle} {...rest}>
 *       <Text style={[styles.amount, isOld && styles.oldAmount]}>{amount}</Text>
 *     </View>
 *   )
 * })
 *
 * export type PriceProps = ViewProps & {
 *   amount: string
 *   isOld?: boolean
 *   containerStyle?: StyleOverride
 * }
 *
 * const blocks = {
 *   containerStyle: { flexDirection: "row", minHeight: 40 * SCALE },
 *   amount: { color: "$darkColor", fontSize: "$middleFontSize" },
 *   oldAmount: { textDecorationLine: "line-through" },
 * } satisfies StyleBlocks
 * ```
 *
 * - Font sizes and line heights follow the user's text size by themselves; other sizes that have to
 *   grow with it are written as a number times `SCALE`.
 * - A look that depends on a property is a block of its own, as above. Only where blocks have to be
 *   computed give a function, and all that it reads as `dependencies`: without them the blocks of
 *   the first drawing are kept.
 * - What changes with every frame (a drag, a measured place) goes into `style` beside the block.
 * - The second element of the result reads a single value: `themeValue("$primaryColor")`.
 */
export const useStyles = <Block extends string, Override extends string = never>(
  [blocks, overrides]: readonly [
    Readonly<Record<Block, Style>> | StyleFactory<Block>,
    { readonly [Name in Override]?: StyleOverride }?,
  ],
  dependencies: readonly unknown[] = NONE,
): readonly [Record<Block | Override, CreatedStyle>, typeof getThemeValue] => {
  const { name } = useTheme()
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names them
  const held = useMemo(() => blocks, dependencies)
  const overridesText = overrides && safeJSONStringify(overrides)
  // biome-ignore lint/correctness/useExhaustiveDependencies: overrides count by what they say
  return useMemo(
    () => [createStyles(held, overrides), getThemeValue] as const,
    [held, overridesText, name],
  )
}

export type StyleFactory<Block extends string = string> = (context: {
  theme: { loaded: true; name: "LIGHT" }
  themeValue: typeof getThemeValue
}) => StyleBlocks<Block>

const NONE: readonly unknown[] = []

const createStyles = <Block extends string, Override extends string>(
  given: Readonly<Record<Block, Style>> | StyleFactory<Block>,
  overrides: { readonly [Name in Override]?: StyleOverride } = {},
) => {
  const isComputed = typeof given === "function"
  const blocks: Record<string, Style> = isComputed
    ? given({ theme: { loaded: true, name: themeName.light }, themeValue: getThemeValue })
    : given
  const laidOver: Record<string, StyleOverride> = overrides
  const names = new Set([...Object.keys(blocks), ...Object.keys(laidOver)])
  return Object.fromEntries(
    [...names].map((name) => {
      const [block, override] = [blocks[name], laidOver[name]]
      const isPlain = block && !override && !isComputed
      return [name, createStyle(isPlain ? block : merge(block, override))]
    }),
  ) as Record<Block | Override, CreatedStyle>
}

/** Equal styles become one object, whichever component they come from, and are created once. */
const merge = (block: Style | undefined, override: StyleOverride): Style =>
  separateStyles(block, override && flattenStyles(override as Style))
