/*
 * Tests how layers work together with the focus and the browser's history, where an open layer
 * takes part so that back closes it before the screen. Each test starts with two new history
 * entries, "rooms" and "room", and a menu whose layer can open a second one inside. Some tests
 * call `interceptBack` directly, without rendering a layer for it. Going back is asynchronous, so
 * the tests wait or poll before they rely on `history.state`.
 */
import { useState } from "react"
import { beforeEach, expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { interceptBack } from "@/platform/navigation"
import { CoverableScreen, coverScreen } from "@/testing/coverScreen"
import { render } from "@/testing/render"
import { Layer } from "."

const press = (name: string) => page.getByRole("button", { name }).click()
const layer = (name: string) => page.getByRole("dialog", { name })
const pressBeside = () => userEvent.click(document.body, { position: { x: 5, y: 700 } })
const wait = (duration: number) => new Promise((resolve) => setTimeout(resolve, duration))
/** Adds a history entry, as the router does for a screen. */
const showScreen = (screen: string) => history.pushState({ screen }, "")

/**
 * Clicks bubble from a layer to the element around it in the component tree. This spy shows
 * whether a press meant for a layer also reaches the row that contains it.
 */
const onRowPress = vi.fn()

const Menu = ({ name, next }: { name: string; next?: string }) => {
  const [isOpen, setIsOpen] = useState(false)
  const [opener, profile] = [`Open ${name}`, `Profile of ${name}`]
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions lint/a11y/useKeyWithClickEvents: as rows do
    <div onClick={onRowPress}>
      <button
        type="button"
        onClick={(event) => {
          // The opener is inside the row as well. Without this, opening a menu would already count
          // as a press on the row.
          event.stopPropagation()
          setIsOpen(true)
        }}
      >
        {opener}
      </button>
      <Layer isOpen={isOpen} onDismiss={() => setIsOpen(false)} aria-label={name}>
        <p style={{ margin: 50 }}>{name}</p>
        {next && <Menu name={next} />}
        <button
          type="button"
          onClick={() => {
            // React renders the closed layer only after this handler, so the new screen's entry is
            // added while the layer still counts as open. Closing it afterwards must not take the
            // user back from the new screen.
            setIsOpen(false)
            showScreen("profile")
          }}
        >
          {profile}
        </button>
      </Layer>
    </div>
  )
}

// The history isn't reset between tests. Two new entries give each test a known screen to be on
// and another to go back to.
beforeEach(() => {
  showScreen("rooms")
  showScreen("room")
  render(<Menu name="first" next="second" />)
})

test.each([
  ["Escape", () => userEvent.keyboard("{Escape}")],
  ["The browser's back", () => history.back()],
  ["A press beside the content", pressBeside],
])("%s closes the uppermost layer only, and the focus returns", async (_, dismiss) => {
  await press("Open first")
  await press("Open second")
  await expect.element(layer("second")).toHaveFocus()
  await dismiss()
  await expect.element(layer("second")).not.toBeInTheDocument()
  await expect.element(page.getByRole("button", { name: "Open second" })).toHaveFocus()
  await dismiss()
  await expect.element(layer("first")).not.toBeInTheDocument()
  await expect.element(page.getByRole("button", { name: "Open first" })).toHaveFocus()
  expect(onRowPress).not.toHaveBeenCalled()

  await wait(150)
  // Neither layer may leave an entry behind: the current one is the room's, and a single step back
  // leads to the rooms.
  expect(history.state.screen).toBe("room")
  history.back()
  await expect.poll(() => history.state.screen).toBe("rooms")
})

test("back closes a layer before the screen that it was opened with", async () => {
  await press("Open first")
  const leaveScreen = vi.fn()
  // Registered after the layer has opened, so by order alone it would be the first to receive
  // back. The layer still has to come first.
  const release = interceptBack(leaveScreen, "screen")
  history.back()
  await expect.element(layer("first")).not.toBeInTheDocument()
  expect(leaveScreen).not.toHaveBeenCalled()
  await wait(150)
  history.back()
  await expect.poll(() => leaveScreen).toHaveBeenCalledOnce()
  release()
  await wait(150)
})

test("a screen that opens while the layer closes stays open, and back skips no screen", async () => {
  await press("Open first")
  await press("Profile of first")
  await wait(150)
  expect(history.state).toEqual({ screen: "profile" })
  // One step must be enough to get from the profile to the room, although a layer was open in
  // between.
  history.back()
  await expect.poll(() => history.state).toEqual({ screen: "room" })
  history.back()
  await expect.poll(() => history.state).toEqual({ screen: "rooms" })
})

test("when the browser is slow to go back, only the entries of closed layers are removed", async () => {
  const leaveScreen = vi.fn()
  const release = interceptBack(leaveScreen, "screen")
  // Taken before the spy replaces the method, and bound because `go` only works on its `history`.
  const go = history.go.bind(history)
  const slow = vi.spyOn(history, "go").mockImplementation((steps) => {
    setTimeout(() => go(steps), 250)
  })
  for (const _ of ["menu", "another menu"]) {
    // Opens and closes at once. The pause of 150 ms is shorter than the browser's simulated delay
    // of 250 ms, so the second menu comes before the first removal is done. Together they must not
    // go back past the screen's own entry.
    interceptBack(vi.fn(), "screen")()
    await wait(150)
  }
  await wait(500)
  expect(leaveScreen).not.toHaveBeenCalled()
  slow.mockRestore()
  release()
  await wait(150)
})

test("a screen that opens while the browser removes entries closes if the user goes back at once", async () => {
  const leaveScreen = vi.fn()
  let release = () => {}
  const remove = history.go.bind(history)
  // `history.go` only requests the move and returns, so the screen opens here before the browser
  // has gone back.
  const go = vi.spyOn(history, "go").mockImplementationOnce((steps) => {
    remove(steps)
    release = interceptBack(leaveScreen, "screen")
  })
  // Listens before the removal starts, so that the event can't be missed. It tells when the
  // browser has really moved.
  const removed = new Promise((resolve) => addEventListener("popstate", resolve, { once: true }))
  interceptBack(vi.fn(), "screen")()
  await removed
  history.back()
  await expect.poll(() => leaveScreen).toHaveBeenCalledOnce()
  expect(history.state).toEqual({ screen: "room" })
  release()
  await wait(150)
  go.mockRestore()
})

test("a layer that closes while the page reloads doesn't cancel the reload", async () => {
  const go = vi.spyOn(history, "go")
  const release = interceptBack(vi.fn(), "screen")
  // Simulates the start of a reload: a dispatched event calls the listeners but doesn't unload the
  // page.
  dispatchEvent(new Event("beforeunload"))
  release()
  await wait(150)
  expect(go).not.toHaveBeenCalled()
  // The page has stayed, so the next layer removes both entries.
  interceptBack(vi.fn(), "screen")()
  await expect.poll(() => history.state).toEqual({ screen: "room" })
  go.mockRestore()
})

test("a layer that closes after the user has called off a reload leaves no entry", async () => {
  const release = interceptBack(vi.fn(), "screen")
  addEventListener("beforeunload", (event) => event.preventDefault(), { once: true })
  // Without `cancelable`, `preventDefault` would have no effect, and the reload would look as if
  // it went ahead.
  dispatchEvent(new Event("beforeunload", { cancelable: true }))
  release()
  await expect.poll(() => history.state).toEqual({ screen: "room" })
})

test("after a visit to another screen, the inner layer covers the outer one again", async () => {
  render(
    <CoverableScreen>
      <Menu name="first" next="second" />
    </CoverableScreen>,
  )
  await press("Open first")
  await press("Open second")
  coverScreen(true)
  await expect.element(layer("second")).not.toBeInTheDocument()
  coverScreen(false)
  // This press only gets through if the inner layer is above the outer one again.
  await press("Profile of second")
})

test("after closing, the caret of the field below is where it was", async () => {
  const draw = (isOpen: boolean) =>
    render(
      <>
        <input defaultValue="abef" aria-label="field" />
        <Layer isOpen={isOpen} />
      </>,
    )
  draw(false)
  const field = page.getByLabelText("field")
  await field.click()
  // The caret goes from the end of "abef" to between "b" and "e", and typing gives "abcef". The
  // later "d" makes "abcdef" only if the caret is still behind the "c"; at the end of the field it
  // would make "abcefd".
  await userEvent.keyboard("{End}{ArrowLeft}{ArrowLeft}c")
  draw(true)
  draw(false)
  await userEvent.keyboard("d")
  await expect.element(field).toHaveValue("abcdef")
})
