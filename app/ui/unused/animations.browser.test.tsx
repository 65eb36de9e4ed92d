/*
 * Checks in a browser that the two animated components hide, appear and come to rest where their
 * props say, by reading computed styles and boxes.
 */
import { expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { render } from "@/testing/render"
import { Animatable, SlideView } from "."

const box = (testID: string) => page.getByTestId(testID).element().getBoundingClientRect()
const style = (testID: string) => getComputedStyle(page.getByTestId(testID).element())
const wait = (duration: number) => new Promise((resolve) => setTimeout(resolve, duration))

test("a view that starts hidden doesn't show its exit animation, and plays its entrance later", async () => {
  const onEnd = vi.fn()
  const draw = (animation: "slideOutDown" | "slideInUp") =>
    render(
      <Animatable.View
        testID="panel"
        animation={animation}
        duration={80}
        onAnimationEnd={onEnd}
        style={{ height: 100 }}
      >
        <input aria-label="Amount" />
      </Animatable.View>,
    )
  draw("slideOutDown")
  expect(box("panel").right).toBeLessThan(0)
  // Longer than the 40 ms in which the first animation is hidden, so the next `draw` plays
  // visibly. The hidden one takes 1 ms and has ended by now.
  await wait(60)
  expect(onEnd).toHaveBeenCalledOnce()
  // A role query leaves out inaccessible elements, so the input must be really hidden, not just
  // moved off the screen.
  expect(page.getByRole("textbox").query()).toBeNull()

  draw("slideInUp")
  // Read straight after the change, when the entrance must not have reached its final place yet.
  expect(box("panel").bottom).toBeLessThan(10)
  await expect.poll(() => onEnd).toHaveBeenCalledTimes(2)
  expect(style("panel")).toMatchObject({ opacity: "1", translate: "0px", maxHeight: "300px" })
  await expect.element(page.getByRole("textbox")).toBeVisible()

  draw("slideOutDown")
  await expect.poll(() => onEnd).toHaveBeenCalledTimes(3)
  expect(style("panel")).toMatchObject({ opacity: "0", translate: "0px -100px", maxHeight: "0px" })
})

test("with `forceStart`, a view slides to its final position without being started", async () => {
  const draw = (visible: boolean) =>
    render(<SlideView testID="sheet" forceStart visible={visible} value={200} toValue={10} />)
  // The slide begins at the opposite end, so it goes from 200 to 10 here.
  draw(true)
  await expect.poll(() => style("sheet").translate).toBe("0px 10px")
  expect(style("sheet").opacity).toBe("1")
  draw(false)
  // The offset reaches its target at 0.999 of the animation and the opacity falls after that, so
  // the offset is final once this passes.
  await expect.poll(() => style("sheet").opacity).toBe("0")
  expect(style("sheet").translate).toBe("0px 200px")
})
