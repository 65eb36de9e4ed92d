/*
 * Counts how often switchAccount reaches the service while unsaved work is held. The service
 * method is replaced by a spy that resolves at once, so no account really opens.
 */
import { expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { Api } from "@/data/services"
import { AlertHost } from "@/platform/dialogs"
import { holdUnsavedWork } from "@/platform/updates"
import { render } from "@/testing/render"
import { switchAccount } from "./switchAccount"

test("another account doesn't open before the user has agreed to lose unsaved work", async () => {
  const open = vi.spyOn(Api.getInstance(), "switchAccount").mockResolvedValue()
  render(<AlertHost />)
  const endWork = holdUnsavedWork()
  const answer = async (name: string) => {
    // Not awaited yet, since the button has to be pressed while the switch is pending.
    const switching = switchAccount("2")
    await page.getByRole("button", { name }).click()
    await switching
  }
  await answer("No")
  expect(open).not.toHaveBeenCalled()
  await answer("Yes")
  expect(open).toHaveBeenCalledOnce()
  endWork()

  // A message that the user is writing is stored as a draft.
  const endTyping = holdUnsavedWork({ isStored: true })
  await switchAccount("2")
  // Includes the call after "Yes".
  expect(open).toHaveBeenCalledTimes(2)
  endTyping()
})
