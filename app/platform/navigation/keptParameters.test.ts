import { expect, test, vi } from "vitest"

test("after a reload, the screen gets its parameters back once", async () => {
  const stored = new Map<string, string>()
  vi.stubGlobal("sessionStorage", {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
  })
  const { keepParameters } = await import("./keptParameters")
  keepParameters({ routeName: "RoomAdd", parameters: { name: "Chess", opened: false } })

  vi.resetModules()
  const { takeKeptParameters } = await import("./keptParameters")
  expect(takeKeptParameters("RoomChat")).toBeUndefined()
  expect(takeKeptParameters("RoomAdd")).toEqual({ name: "Chess", opened: false })
  expect(takeKeptParameters("RoomAdd")).toBeUndefined()
})
