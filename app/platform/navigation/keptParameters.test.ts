/*
 * Simulates a page reload by importing the module twice over one fake session storage, which
 * outlives the module's own variables.
 */
import { expect, test, vi } from "vitest"

test("after a reload, the screen gets its parameters back once, but not in another account", async () => {
  const stored = new Map<string, string>()
  vi.stubGlobal("sessionStorage", {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
  })
  // Imported only after the stub, because the module reads the storage while it loads.
  const { keepParameters, keepParametersFor } = await import("./keptParameters")
  keepParametersFor("ann")
  keepParameters({ routeName: "RoomAdd", parameters: { name: "Chess", opened: false } })

  vi.resetModules()
  const { takeKeptParameters, ...reloaded } = await import("./keptParameters")
  reloaded.keepParametersFor("ben")
  expect(takeKeptParameters("RoomAdd")).toBeUndefined()
  reloaded.keepParametersFor("ann")
  // A mismatch of account or route leaves the entry in place, so the matching call below still
  // finds it.
  expect(takeKeptParameters("RoomChat")).toBeUndefined()
  expect(takeKeptParameters("RoomAdd")).toEqual({ name: "Chess", opened: false })
  expect(takeKeptParameters("RoomAdd")).toBeUndefined()
})
