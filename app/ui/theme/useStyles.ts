import { useMemo } from "react"
import { flattenStyles, getThemeValue, separateStyles } from "@/foundation"
import { nextPlace, type Place } from "@/platform/elements/place"
import {
  type CreatedStyle,
  createStyle,
  type Style,
  type StyleBlocks,
  type StyleOverride,
  type StylesResult,
  styleResults,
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
 * - Another component takes a block as it is: `<Button titleStyle={blocks.title} />`. Elements of
 *   React Native need the created style: `<View style={styles.title} />`.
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
): StylesResult<Block | Override> => {
  // Renders again when the theme changes.
  useTheme()
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller provides the dependencies
  const currentBlocks = useMemo(() => blocks, dependencies)
  return findStyles(currentBlocks, overrides) as StylesResult<Block | Override>
}

export type StyleFactory<Block extends string = string> = (context: {
  theme: { loaded: true; name: "LIGHT" }
  themeValue: typeof getThemeValue
}) => StyleBlocks<Block>

const NONE: readonly unknown[] = []
const NO_OVERRIDES: Overrides = {}

type Source = Readonly<Record<string, Style>> | StyleFactory
type Overrides = Readonly<Record<string, StyleOverride>>

/**
 * Returns the same result for equal overrides. Most callers pass the same objects in each render,
 * which are found by their identity without creating the styles again.
 */
const findStyles = (source: Source, overrides: Overrides = NO_OVERRIDES): StylesResult => {
  const start = nextPlace(styleResults, source)
  let place = start
  for (const name in overrides) place = passStyles(nextPlace(place, name), overrides[name])
  if (!place.value) {
    const styles = createStyles(source, overrides)
    let equal = start
    for (const name in overrides) equal = nextPlace(nextPlace(equal, name), styles[name]!)
    equal.value ??= [styles, getThemeValue]
    place.value = equal.value
  }
  return place.value
}

const passStyles = <Value>(place: Place<Value>, override: StyleOverride): Place<Value> => {
  if (!override) return place
  if (!Array.isArray(override)) return nextPlace(place, override as Style)
  let last = place
  for (const part of override as readonly StyleOverride[]) last = passStyles(last, part)
  return last
}

const createStyles = (source: Source, overrides: Overrides): Record<string, CreatedStyle> => {
  const isComputed = typeof source === "function"
  const blocks: Record<string, Style> = isComputed
    ? source({ theme: { loaded: true, name: themeName.light }, themeValue: getThemeValue })
    : source
  const names = new Set([...Object.keys(blocks), ...Object.keys(overrides)])
  return Object.fromEntries(
    [...names].map((name) => {
      const [block, override] = [blocks[name], overrides[name]]
      const isPlain = block && !override && !isComputed
      return [name, createStyle(isPlain ? block : merge(block, override))]
    }),
  )
}

/** Equal styles share one object across components, so each style is created only once. */
const merge = (block: Style | undefined, override: StyleOverride): Style =>
  separateStyles(block, override && flattenStyles(override as Style))
