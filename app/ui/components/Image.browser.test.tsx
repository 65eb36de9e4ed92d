/*
 * Follows one `Image` through loading, success, failure and a new attempt, with real files instead
 * of mocked events. The order matters, because each `draw` continues from the state before it.
 */
import { expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { render } from "@/testing/render"
import { Image } from "./Image"

test("shows a loader until the picture has loaded or failed", async () => {
  const [onLoad, onError] = [vi.fn(), vi.fn()]
  // The loader sits in an `aria-hidden` view, where a query by role finds it only with
  // `includeHidden`.
  const loader = page.getByRole("progressbar", { includeHidden: true })
  const draw = (uri: string, loading = false) =>
    render(
      <Image
        source={{ uri }}
        loading={loading}
        style={{ width: 40, height: 40 }}
        accessibilityLabel="Room"
        onLoad={onLoad}
        onError={onError}
      />,
    )
  draw("/icon-192.png", true)
  expect([loader.query(), page.getByRole("img").query()]).toEqual([null, null])
  draw("/icon-192.png")
  // Half a picture isn't shown.
  const picture = page.getByRole("img", { name: "Room" })
  // Has to run before the first `await`, while the picture can't have loaded yet.
  expect(getComputedStyle(picture.element()).opacity).toBe("0")
  await expect.element(loader).toBeInTheDocument()
  await expect.poll(() => onLoad).toHaveBeenCalledWith({ width: 192, height: 192 })
  await expect.element(loader).not.toBeInTheDocument()
  expect(getComputedStyle(picture.element()).opacity).toBe("1")

  // The result is stored per address, so a new address starts with the loader again.
  draw("/missing.png")
  await expect.poll(() => onError).toHaveBeenCalledOnce()
  await expect.element(loader).not.toBeInTheDocument()
  expect(page.getByRole("img").query()).toBeNull()

  // The network is available again. The picture follows it a moment after it has failed.
  const retry = () => {
    // Sent again on each poll, because an event that comes before the component listens would be
    // lost.
    globalThis.dispatchEvent(new Event("online"))
    return onError.mock.calls.length
  }
  await expect.poll(retry).toBeGreaterThan(1)
})
