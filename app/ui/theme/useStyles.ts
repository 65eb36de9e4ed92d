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
 * Creates the styles of a component. Write a component like this:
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
 * - Font sizes and line heights scale with the user's text size. Multiply other sizes by `SCALE` if
 *   they have to grow as well.
 * - For styles that depend on a prop, add a block, as above. If blocks have to be computed, pass a
 *   function and list everything it reads in `dependencies`. Otherwise the blocks of the first
 *   render are kept.
 * - Pass values that change with every frame (a drag, a measured position) in `style` beside the
 *   block.
 * - The second element of the result returns a single value: `themeValue("$primaryColor")`.
 */
export const useStyles = <Block extends string, Override extends string = never>(
  [blocks, overrides]: readonly [
    Readonly<Record<Block, Style>> | StyleFactory<Block>,
    { readonly [Name in Override]?: StyleOverride }?,
  ],
  dependencies: readonly unknown[] = NONE,
): readonly [Record<Block | Override, CreatedStyle>, typeof getThemeValue] => {
  const { name } = useTheme()
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller provides the dependencies
  const currentBlocks = useMemo(() => blocks, dependencies)
  const overridesText = overrides && safeJSONStringify(overrides)
  // biome-ignore lint/correctness/useExhaustiveDependencies: overrides are compared by value
  return useMemo(
    () => [createStyles(currentBlocks, overrides), getThemeValue] as const,
    [currentBlocks, overridesText, name],
  )
}

export type StyleFactory<Block extends string = string> = (context: {
  theme: { loaded: true; name: "LIGHT" }
  themeValue: typeof getThemeValue
}) => StyleBlocks<Block>

const NONE: readonly unknown[] = []

const createStyles = <Block extends string, Override extends string>(
  source: Readonly<Record<Block, Style>> | StyleFactory<Block>,
  overrides: { readonly [Name in Override]?: StyleOverride } = {},
) => {
  const isComputed = typeof source === "function"
  const blocks: Record<string, Style> = isComputed
    ? source({ theme: { loaded: true, name: themeName.light }, themeValue: getThemeValue })
    : source
  const namedOverrides: Record<string, StyleOverride> = overrides
  const names = new Set([...Object.keys(blocks), ...Object.keys(namedOverrides)])
  return Object.fromEntries(
    [...names].map((name) => {
      const [block, override] = [blocks[name], namedOverrides[name]]
      const isPlain = block && !override && !isComputed
      return [name, createStyle(isPlain ? block : merge(block, override))]
    }),
  ) as Record<Block | Override, CreatedStyle>
}

/** Equal styles share one object across components, so each style is created only once. */
const merge = (block: Style | undefined, override: StyleOverride): Style =>
  separateStyles(block, override && flattenStyles(override as Style))
