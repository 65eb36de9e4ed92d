/*
 * Checks how `useStyles` resolves, merges and reuses styles, and how `ThemeProvider` stores and
 * restores the theme. `drawn` collects one result per use, so the tests can compare both content
 * and identity.
 */
import { StrictMode } from "react"
import { Text } from "react-native"
import { expect, test } from "vitest"
import { page } from "vitest/browser"
import { SCALE, STORAGE_KEY_THEME } from "@/foundation"
import { Storage } from "@/platform/storage"
import { render } from "@/testing/render"
import { type StyleBlocks, type StyleOverride, ThemeProvider, useStyles, useTheme } from "."

const blocks = {
  container: { padding: 4, margin: 1 },
  title: { color: "$primaryColor", fontSize: "$smallFontSize", width: "4%" },
} satisfies StyleBlocks

type Use = Parameters<typeof useStyles>

const Sample = ({ use, results }: { use: Use; results: ReturnType<typeof useStyles>[] }) => {
  results.push(useStyles(...use))
  return null
}

/** Renders a component for each use of `useStyles` and returns the results. */
const drawn = (...uses: Use[]) => {
  const results: ReturnType<typeof useStyles>[] = []
  // Later uses update the same mounted `Sample`, whose `useMemo` keeps the first blocks while the
  // dependencies are equal.
  for (const use of uses) render(<Sample use={use} results={results} />)
  // Unmounts it, so that the next call starts without remembered blocks.
  render(null)
  return results
}

test("variables are replaced with their values, and texts are scaled once", () => {
  const [[styles] = []] = drawn([[blocks]])
  const title = { color: "#d81b5d", fontSize: `${13 * SCALE}px`, width: "4%" }
  expect(styles?.title).toEqual(title)
  // The font size is already a string such as "26px", which isn't multiplied by `SCALE` again.
  const [[passedOn] = []] = drawn([[blocks, { title: styles?.title }]])
  expect(passedOn?.title).toEqual(title)
})

test("overrides are applied to blocks in order, and can add new blocks", async () => {
  const container: StyleOverride = [
    { padding: 5, margin: 5 },
    [undefined, { margin: 6, top: "$smallFontSize" }],
  ]
  const [[styles] = []] = drawn([[blocks, { container, title: undefined, other: { top: 1 } }]])
  // The later margin wins, and `top` stays 13 because only text sizes are scaled.
  expect(styles?.container).toEqual({ padding: 5, margin: 6, top: 13 })
  expect(styles?.title).toMatchObject({ color: "#d81b5d" })
  expect(styles?.other).toEqual({ top: 1 })
})

test("a result stays the same until a dependency or the content of the overrides changes", () => {
  const blocksOfWidth = (size: number) => () => ({ box: { width: size } })
  const [first, same, ignored, overridden] = drawn(
    [[blocksOfWidth(1), { a: { top: 1 } }]],
    [[blocksOfWidth(1), { a: { top: 1 } }]],
    [[blocksOfWidth(2), { a: { top: 1 } }]],
    [[blocksOfWidth(2), { a: { top: 2 } }]],
  )
  // The override objects differ, but equal content leads to the same created style and so to the
  // first result.
  expect(same).toBe(first)
  expect(ignored).toBe(first)
  // The new override applies, while the width is still 1 because no dependency was listed.
  expect(overridden?.[0]).toEqual({ box: { width: 1 }, a: { top: 2 } })

  const [one, two] = drawn([[blocksOfWidth(1)], [1]], [[blocksOfWidth(2)], [2]])
  expect([one?.[0].box, two?.[0].box]).toEqual([{ width: 1 }, { width: 2 }])
})

let theme: ReturnType<typeof useTheme>

const ShownTheme = () => {
  // Kept outside so that the test calls `changeTheme` from the latest render.
  theme = useTheme()
  return <Text testID="theme">{theme.name}</Text>
}

test("the chosen theme is stored, and an unknown name selects the default", async () => {
  const shown = page.getByTestId("theme")
  const start = () =>
    render(
      <StrictMode>
        <ThemeProvider>
          <ShownTheme />
        </ThemeProvider>
      </StrictMode>,
    )
  // Every object inherits "constructor", so only a check for own keys rejects this name.
  await Storage.setItem(STORAGE_KEY_THEME, "constructor")
  start()
  await expect.element(shown).toHaveTextContent("LIGHT")
  await theme.changeTheme("DARK")
  await expect.element(shown).toHaveTextContent("DARK")
  // Unmounting drops the state, so the next start has to read the storage.
  render(null)
  start()
  await expect.element(shown).toHaveTextContent("DARK")
  await Storage.removeItem(STORAGE_KEY_THEME)
})
