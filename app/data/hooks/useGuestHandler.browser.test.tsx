/*
 * Tests the guest handler in one session, first as an ordinary user and then as a guest, by
 * changing the viewer's type in the database. The handler and the test share the modal's state, so
 * its timer is stopped after each test.
 */
import { afterEach, expect, test, vi } from "vitest"
import { UserType } from "@/foundation"
import { drawHook } from "@/testing/drawHook"
import { render } from "@/testing/render"
import { modalSlice } from "./guestModal"
import { api, signInForAll } from "./testSession"
import { useGuestHandler } from "./useGuestHandler"

signInForAll()
afterEach(modalSlice.stopTimer)

const soon = (check: () => void) => vi.waitFor(check, { interval: 5 })

test("users act immediately, and guests after closing the dialog", async () => {
  const act = vi.fn()
  drawHook(useGuestHandler)[0]!.guestHandler(act, true)("tip")
  expect(act.mock.calls).toEqual([["tip"]])
  expect(modalSlice.getState().modalVisible).toBe(false)

  const viewer = api.getCurrentUser()!
  api.db.save("User", { id: viewer.id, type: UserType.GUEST })
  render(null)
  const [{ guestHandler }] = drawHook(useGuestHandler) as [ReturnType<typeof useGuestHandler>]
  act.mockClear()
  guestHandler(act, true)("tip")
  await soon(() => expect(modalSlice.getState().modalVisible).toBe(true))
  expect(act).not.toHaveBeenCalled()
  modalSlice.hideWithNextFireTimeout()
  await soon(() => expect(act.mock.calls).toEqual([["tip"]]))

  // If the guest registers, the action is dropped.
  guestHandler(act, true)("tip")
  modalSlice.stopTimer()
  await new Promise((resolve) => setTimeout(resolve, 20))
  // The one call is the replay from above, counted since `mockClear()`. A second would mean that
  // the remembered action ran although no timer was left.
  expect(act).toHaveBeenCalledOnce()
  api.db.save("User", { id: viewer.id, type: UserType.USER })
})
