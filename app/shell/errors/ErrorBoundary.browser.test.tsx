/*
 * Checks both outcomes of a failed render: the standard crash screen with a report, and a custom
 * fallback without one.
 */
import { expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { connectErrorTracker, type ErrorProvider } from "@/platform/analytics"
import { render } from "@/testing/render"
import { ErrorBoundary } from "."

const Broken = ({ failure }: { failure: unknown }) => {
  throw failure
}

test("a screen that fails to render is replaced with the crash screen, and the error is reported", async () => {
  // React logs caught errors to the console, which would clutter the test output.
  vi.spyOn(console, "error").mockReturnValue()
  const create = vi.fn()
  connectErrorTracker({ create } as Partial<ErrorProvider> as ErrorProvider)
  render(
    <ErrorBoundary shouldNotify>
      <Broken failure={undefined} />
    </ErrorBoundary>,
  )
  await expect.element(page.getByText("Something’s not right.")).toBeVisible()
  await expect.element(page.getByText("Reload App")).toBeVisible()
  // `undefined` was thrown, so the boundary has to report an error of its own.
  expect(create.mock.calls).toEqual([[new Error("Error was disappeared during propagation.")]])

  // The new key mounts a fresh boundary, since the first would keep its failure.
  render(
    <ErrorBoundary key="own" fallbackComponent={({ error }) => <p>{String(error)}</p>}>
      <Broken failure="torn" />
    </ErrorBoundary>,
  )
  await expect.element(page.getByText("torn")).toBeVisible()
  // Still one call: without `shouldNotify`, "torn" isn't reported.
  expect(create).toHaveBeenCalledOnce()
  connectErrorTracker(undefined)
})
