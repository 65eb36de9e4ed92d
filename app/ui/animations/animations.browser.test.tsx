/*
 * Checks in a real browser how animated components look and behave before, during and after their
 * animations. Most tests define a `draw` function and call it repeatedly. Since `render` keeps its
 * root during a test, a second call updates the mounted component instead of creating a new one,
 * which is what starts the next animation. States that take time to arrive are polled, while plain
 * `expect` calls check what must hold at that moment.
 */
import { expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { render } from "@/testing/render"
import { Accordion, ButtonScrollTo, CollapseView, FadeInView, Text } from "../components"
import { Animatable, SlideView } from "../unused"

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
  // The whole panel lies beyond the left edge of the page, so nothing of the exit can be seen.
  expect(box("panel").right).toBeLessThan(0)
  // Shorter than the duration of 80 ms, yet `onEnd` has to be called by then.
  await wait(60)
  expect(onEnd).toHaveBeenCalledOnce()
  // Queries by role skip elements that are hidden from assistive technology, so the field has to
  // be out of reach, not just transparent.
  expect(page.getByRole("textbox").query()).toBeNull()

  draw("slideInUp")
  // The entrance begins 100 px higher up, so right after the render the panel hasn't reached its
  // place.
  expect(box("panel").bottom).toBeLessThan(10)
  await expect.poll(() => onEnd).toHaveBeenCalledTimes(2)
  // The values of the last frame, `shown(300)`, have to stay after the animation has ended.
  expect(style("panel")).toMatchObject({ opacity: "1", translate: "0px", maxHeight: "300px" })
  await expect.element(page.getByRole("textbox")).toBeVisible()

  draw("slideOutDown")
  await expect.poll(() => onEnd).toHaveBeenCalledTimes(3)
  // Despite its name, `slideOutDown` ends above, at `hidden(-100)`.
  expect(style("panel")).toMatchObject({ opacity: "0", translate: "0px -100px", maxHeight: "0px" })
})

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
  const animated = () =>
    row
      .element()
      .getAnimations()
      .flatMap(({ effect }) => (effect as KeyframeEffect).getKeyframes())
  // Firefox would keep the visibility that the outer view had at the start.
  await expect.poll(() => animated().some((frame) => "visibility" in frame)).toBe(false)
  await expect.element(row).toBeVisible()
  // A `visible` that the row kept from its own fade would override the inherited value, and the
  // row would stay on the page without its parent.
  draw("hidden")
  await expect.element(row).not.toBeVisible()
})

test("a section collapses, and its content can't be reached while it is closed", async () => {
  render(
    <Accordion title="People">
      <input aria-label="Name" />
    </Accordion>,
  )
  const header = page.getByRole("button", { name: "People" })
  await expect.element(header).toHaveAttribute("aria-expanded", "true")
  await header.click()
  await expect.poll(() => page.getByRole("textbox").query()).toBeNull()
  await header.click()
  await expect.element(page.getByRole("textbox")).toBeVisible()
})

test("with `isExpanded`, a press only calls `onToggle`", async () => {
  const onToggle = vi.fn()
  const draw = (isExpanded?: boolean) =>
    render(
      <CollapseView parent={<Text>Rooms</Text>} isExpanded={isExpanded} onToggle={onToggle}>
        <input />
      </CollapseView>,
    )
  const header = page.getByRole("button")
  draw(true)
  await header.click()
  // The callback gets the state that the press asks for, here the opposite of `true`.
  expect(onToggle).toHaveBeenLastCalledWith(false)
  // The press alone must not close the section. Only the changed prop below does.
  await expect.element(header).toHaveAttribute("aria-expanded", "true")
  draw(false)
  await expect.element(header).toHaveAttribute("aria-expanded", "false")
})

test("content that unfolds can't be scrolled, so that a click hits the row below the pointer", async () => {
  const draw = (isExpanded: boolean) =>
    render(
      <CollapseView parent={<Text>Rooms</Text>} isExpanded={isExpanded}>
        <Text style={{ paddingTop: 200 }}>Allotment</Text>
      </CollapseView>,
    )
  const room = page.getByText("Allotment")
  const topOf = () => room.element().getBoundingClientRect().top
  draw(false)
  // Measured while collapsed, as the position that the text has to keep.
  const top = topOf()
  draw(true)
  // Would scroll any ancestor that can scroll, even one with hidden overflow. The padding of 200
  // px makes the text taller than the part that is unfolded at first.
  room.element().scrollIntoView({ block: "end" })
  expect(topOf()).toBe(top)
})

test("with `forceStart`, a view slides to its final position without being started", async () => {
  const draw = (visible: boolean) =>
    render(<SlideView testID="sheet" forceStart visible={visible} value={200} toValue={10} />)
  // Nothing but the props changes here: `toValue` is the position when visible, `value` the one
  // when hidden.
  draw(true)
  await expect.poll(() => style("sheet").translate).toBe("0px 10px")
  expect(style("sheet").opacity).toBe("1")
  draw(false)
  await expect.poll(() => style("sheet").opacity).toBe("0")
  expect(style("sheet").translate).toBe("0px 200px")
})

test("the button to the end of a list isn't rendered before it is needed", async () => {
  const button = page.getByRole("button")
  render(<ButtonScrollTo />)
  expect(button.query()).toBeNull()
  render(<ButtonScrollTo isVisible title="3" />)
  await expect.element(button).toHaveTextContent("3")
  // Polled, because the button may stay for a moment after `isVisible` is gone.
  render(<ButtonScrollTo />)
  await expect.poll(() => button.query()).toBeNull()
})
