/*
 * Nests two fading views, because `visibility` is inherited and an animation of it on the inner
 * view would override what the outer one says.
 */
import { expect, test } from "vitest"
import { page } from "vitest/browser"
import { render } from "@/testing/render"
import { FadeInView } from "./FadeInView"
import { Text } from "./Text"

test("a view that has faded in inside another one is visible, and hidden together with it", async () => {
  const draw = (visibility?: "hidden") =>
    render(
      <FadeInView duration={80} style={{ visibility } as object}>
        <FadeInView duration={80} testID="row">
          <Text>Row</Text>
        </FadeInView>
      </FadeInView>,
    )
  draw()
  const row = page.getByTestId("row")
  // Asks the browser for the keyframes that act on the row now. An empty list passes the check
  // too.
  const animated = () =>
    row
      .element()
      .getAnimations()
      .flatMap(({ effect }) => (effect as KeyframeEffect).getKeyframes())
  // Firefox would keep the visibility that the outer view had at the start.
  await expect.poll(() => animated().some((frame) => "visibility" in frame)).toBe(false)
  await expect.element(row).toBeVisible()
  // Only the outer view changes, so the row must inherit the value.
  draw("hidden")
  await expect.element(row).not.toBeVisible()
})
